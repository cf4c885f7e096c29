house_library(board USES contracts TEST_USES server ui users)
