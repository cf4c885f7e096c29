house_library(collectibles USES shell contracts TEST_USES logged_in_player ui device)
