house_library(users USES shell contracts TEST_USES server PkgConfig::HTTPLIB)
