house_library(devtools USES contracts TEST_USES shell)
