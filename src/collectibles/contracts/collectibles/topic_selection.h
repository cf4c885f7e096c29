#pragma once

#include "streams/observable.h"

namespace Vandrel::Collectibles {

// Lets the player choose what a topic level asks about.
class ITopicSelectionView {
public:
    virtual ~ITopicSelectionView() = default;
    virtual Observable<std::string> Show() = 0;  // the topic's id
    virtual void Hide() = 0;
};

}  // namespace Vandrel::Collectibles
