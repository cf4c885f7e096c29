house_library(devtools USES contracts)
