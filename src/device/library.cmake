house_library(device USES shell contracts)
