house_library(lucky_spin USES shell contracts TEST_USES logged_in_player ui)
