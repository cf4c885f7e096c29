#pragma once

namespace Vandrel {

// Memory for pictures. The system hands out new memory page by page, as it is first written to, and that can last longer than
// reading a picture: so a part is kept that has been written to before, and is used again and again. On any thread.
class PixelMemory {
public:
    static void Prepare();  // beside everything else; until then, and beyond it, pictures take ordinary memory
    static void* Take(std::size_t bytes);
    static void Give(void* memory, std::size_t bytes);
};

// The same for containers.
template <class T>
struct PixelAllocator {
    using value_type = T;
    PixelAllocator() = default;
    template <class Other>
    PixelAllocator(const PixelAllocator<Other>&) {}
    T* allocate(std::size_t count) { return static_cast<T*>(PixelMemory::Take(count * sizeof(T))); }
    void deallocate(T* memory, std::size_t count) { PixelMemory::Give(memory, count * sizeof(T)); }
    bool operator==(const PixelAllocator&) const { return true; }
};

}  // namespace Vandrel
