house_library(missions USES shell contracts TEST_USES server users)
