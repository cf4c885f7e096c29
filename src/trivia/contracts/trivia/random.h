#pragma once

#include "foundation/accessor.h"

namespace Vandrel::Trivia {

class IRandomService {
public:
    virtual ~IRandomService() = default;
    virtual int GetRandomNumber(int minInclusive, int maxInclusive) = 0;
    virtual int GetRandomNumber() = 0;  // 0 or 1
};

class UnityRandomService final : public IRandomService {
public:
    int GetRandomNumber(int minInclusive, int maxInclusive) override;
    int GetRandomNumber() override { return GetRandomNumber(0, 1); }
};

}  // namespace Vandrel::Trivia

namespace Vandrel::ServiceProvider {
inline constexpr Accessor<Trivia::IRandomService> GetRandomService{"ServiceProvider.GetRandomService"};
}
