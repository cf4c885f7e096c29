house_library(analytics USES contracts)
