house_library(hex USES shell contracts TEST_USES server users)
