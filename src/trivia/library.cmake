house_library(trivia USES contracts TEST_USES server users)
