house_library(leagues USES shell contracts TEST_USES logged_in_player ui)
