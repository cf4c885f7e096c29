house_library(lucky_spin USES shell contracts TEST_USES server users ui)
