#pragma once

#include "backend/region.h"

namespace Vandrel {

// A player at home in Brazil who sits in Argentina.
struct FixedRegion final : IRegionService {
    Observable<Unit> InitializeRegion() override { return Observable<Unit>::Return(Unit()); }
    std::string GetRegion() const override { return "br"; }
    std::string GetIpRegion() const override { return "ar"; }
    std::vector<std::string> GetAllRegions() const override { return {}; }
    void SetRegion(const std::string&) override {}
};

}  // namespace Vandrel
