house_library(trivia USES shell contracts TEST_USES logged_in_player)
