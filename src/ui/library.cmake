house_library(ui USES contracts TEST_USES shell users)
