house_library(economy USES shell contracts TEST_USES users server)
