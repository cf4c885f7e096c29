house_library(leagues USES shell contracts TEST_USES server users)
