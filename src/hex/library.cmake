house_library(hex USES contracts TEST_USES server users)
