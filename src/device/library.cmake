house_library(device USES contracts)
