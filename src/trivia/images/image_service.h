#pragma once

#include "streams/subject.h"
#include "trivia/question_service.h"

namespace Vandrel::Trivia {

// Fetches pictures from the network. What is no http address, too large or no picture at all is an error.
class TextureDownloader {
public:
    static Observable<Sprite> Get(const std::string& url);  // ends without a picture when the transfer failed
};

class HttpImageService final : public IImageService {
public:
    Observable<Sprite> LoadImage(const std::string& imageUrl) override;
};

// Loaded pictures at another size, in pixels.
class Texture2dScaler {
public:
    static void Scale(Sprite& texture, int width, int height);  // the old one is gone afterwards
    static Sprite ScaleCopy(const Sprite& source, int width, int height);
};

// The last pictures that were asked for. One that has to make room goes only once no image shows it.
class MemoryImageRepository {
public:
    explicit MemoryImageRepository(std::size_t limit = 24) : _limit(limit) {}
    bool Contains(const std::string& imageUrl) const { return Find(imageUrl) != _images.end(); }
    Sprite Get(const std::string& imageUrl);
    void Add(const std::string& imageUrl, const Sprite& image);

private:
    using Images = std::vector<std::pair<std::string, Sprite>>;
    Images::const_iterator Find(const std::string& imageUrl) const;
    Images _images;  // the last used one at the end
    std::size_t _limit;
};

// Pictures by address, each fetched once, also when several ask for it at the same time.
class ImageService final : public IImageService {
public:
    ImageService(std::shared_ptr<IImageService> remoteImageService, std::shared_ptr<MemoryImageRepository> imageRepository)
        : _remoteImageService(std::move(remoteImageService)), _imageRepository(std::move(imageRepository)) {}
    Observable<Sprite> LoadImage(const std::string& imageUrl) override;

private:
    std::shared_ptr<IImageService> _remoteImageService;
    std::shared_ptr<MemoryImageRepository> _imageRepository;
    std::map<std::string, Observable<Sprite>> _running;
    Lifetime _life;
};

}  // namespace Vandrel::Trivia
