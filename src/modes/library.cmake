house_library(modes USES shell contracts TEST_USES ui server users)
