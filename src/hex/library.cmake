house_library(hex USES shell contracts TEST_USES logged_in_player)
