house_library(collectibles USES shell contracts TEST_USES server users)
