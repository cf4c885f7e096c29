house_library(board USES contracts TEST_USES hex logged_in_player ui)
