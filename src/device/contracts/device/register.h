#pragma once

namespace Vandrel::Device {

void RegisterDevice();  // called by its wiring

}  // namespace Vandrel::Device
