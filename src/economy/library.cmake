house_library(economy USES shell contracts TEST_USES logged_in_player)
