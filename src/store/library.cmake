house_library(store USES shell contracts TEST_USES logged_in_player economy ui device)
