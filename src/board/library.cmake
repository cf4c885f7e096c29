house_library(board USES contracts TEST_USES hex server ui users)
