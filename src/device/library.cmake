house_library(device USES shell contracts TEST_USES logged_in_player)
