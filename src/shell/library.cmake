house_library(shell USES contracts)  # navigation, boot, composition
