house_library(store USES shell contracts TEST_USES server users economy ui)
