house_library(board USES contracts TEST_USES server users)
