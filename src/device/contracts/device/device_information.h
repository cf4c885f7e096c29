#pragma once

namespace Vandrel::Device {

// Facts about the machine, as texts; read anew on each call.
class DeviceInformation {
public:
    static std::string Locale();          // "en_US"
    static std::string Language();        // "en"
    static std::string RegionModifier();  // "US"
    static std::string Platform();
    static std::string OsVersion();
    static std::string DeviceModel();
    static std::string ConnectionType();
    static std::string Carrier();
};

}  // namespace Vandrel::Device
