house_library(pick_a_prize USES shell contracts TEST_USES logged_in_player ui)
