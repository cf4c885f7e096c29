#pragma once

#include "streams/maybe.h"

namespace Vandrel::Collectibles {

class IAlbumPage {
public:
    virtual ~IAlbumPage() = default;
    virtual void Open(const Maybe<std::string>& itemId) = 0;  // at that piece, or at the one that is worn
    virtual void Close() = 0;
};

}  // namespace Vandrel::Collectibles
