#pragma once

namespace Vandrel::Idols {

void RegisterIdols();  // what RegisterEconomy does about them

}  // namespace Vandrel::Idols
