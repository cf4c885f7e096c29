house_library(ads USES contracts TEST_USES shell)
