#include "device/device_information.h"

#include <sys/utsname.h>

#include "engine/application.h"
#include "engine/http.h"

namespace Vandrel::Device {

std::string DeviceInformation::Locale() { return Language() + "_" + RegionModifier(); }
std::string DeviceInformation::Language() { return Application::Language(); }
std::string DeviceInformation::RegionModifier() { return Application::Region(); }
std::string DeviceInformation::Platform() { return Application::Platform(); }
std::string DeviceInformation::DeviceModel() { return Application::DeviceModel(); }

std::string DeviceInformation::OsVersion() {
    utsname system{};
    ::uname(&system);
    return std::string(system.sysname) + " " + system.release;
}

// Any network counts as a local one; there is no telling who pays for it.
std::string DeviceInformation::ConnectionType() { return Http::Reachable("https://anywhere.example") ? "WiFi" : "None"; }

std::string DeviceInformation::Carrier() { return "Unknown"; }

}  // namespace Vandrel::Device
