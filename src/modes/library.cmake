house_library(modes USES shell contracts TEST_USES ui logged_in_player)
