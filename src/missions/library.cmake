house_library(missions USES shell contracts TEST_USES logged_in_player ui)
