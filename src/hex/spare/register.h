#pragma once

namespace Vandrel::Hex {

void RegisterSpare();

}  // namespace Vandrel::Hex
