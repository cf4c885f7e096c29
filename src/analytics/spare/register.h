#pragma once

namespace Vandrel::Analytics {

void RegisterSpare();  // what no journey of a player needs

}  // namespace Vandrel::Analytics
