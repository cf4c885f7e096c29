#pragma once

namespace Vandrel::Ads {

void RegisterAds();  // what templates name, and the provider that everybody asks; called by its wiring

}  // namespace Vandrel::Ads
