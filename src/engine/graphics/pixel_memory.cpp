/*
 * Gives out the memory of pictures from one large mapping, so that it needn't be fetched from and
 * returned to the system each time. Prepare maps it once and a thread clears it step by step, each
 * step becoming free as it is done; Take and Give fall back on operator new and delete for small
 * pieces and for whatever the mapping can't provide.
 */
#include "graphics/pixel_memory.h"

#include <sys/mman.h>

#include <mutex>
#include <thread>

namespace Vandrel {
namespace {

constexpr std::size_t Page = 4096, Step = 1 << 20;
// Has to be a whole number of Steps, as Prepare clears and gives whole ones.
constexpr std::size_t All = 88 << 20;  // about what letters and the pictures of two screens take
constexpr std::size_t Small = 32 << 10;

// 33000 bytes become 9 pages, 36864.
std::size_t Rounded(std::size_t bytes) { return (bytes + Page - 1) / Page * Page; }

struct Room {
    std::mutex lock;
    // By address, with sizes; Give joins neighbours, so no two pieces in it touch.
    std::map<char*, std::size_t> free;
    char* begin = nullptr;

    static Room& The() {
        static Room& room = *new Room;  // pictures may outlive all else
        return room;
    }

    bool Holds(const void* memory) const { return begin && memory >= begin && memory < begin + All; }

    // The smallest piece that is large enough, so that large ones stay whole.
    void* Take(std::size_t size) {
        const std::lock_guard hold(lock);
        auto best = free.end();
        for (auto one = free.begin(); one != free.end(); ++one)
            if (one->second >= size && (best == free.end() || one->second < best->second)) best = one;
        if (best == free.end()) return nullptr;
        // Copies, since erase ends the entry they come from.
        const auto [piece, whole] = *best;
        free.erase(best);
        if (whole > size) free[piece + size] = whole - size;
        return piece;
    }

    void Give(char* piece, std::size_t size) {
        const std::lock_guard hold(lock);
        auto next = free.lower_bound(piece);
        // With 4096 bytes free before and behind, a piece of 4096 given back makes one of 12288.
        if (next != free.end() && piece + size == next->first) {
            size += next->second;
            next = free.erase(next);
        }
        if (next != free.begin()) {
            const auto last = std::prev(next);
            if (last->first + last->second == piece) {
                last->second += size;
                return;
            }
        }
        free[piece] = size;
    }
};

}  // namespace

void PixelMemory::Prepare() {
#ifndef __SANITIZE_ADDRESS__  // who writes beyond a picture is only found in ordinary memory
    static std::once_flag once;
    std::call_once(once, [] {
        void* const memory = ::mmap(nullptr, All, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
        if (memory == MAP_FAILED) return;
        Room& room = Room::The();
        {
            const std::lock_guard hold(room.lock);
            room.begin = static_cast<char*>(memory);
        }
        std::thread([&room, begin = room.begin] {
            for (std::size_t at = 0; at < All; at += Step) {
                // The first touch makes the system supply the pages, here instead of where a
                // picture is written.
                std::memset(begin + at, 0, Step);
                room.Give(begin + at, Step);
            }
        }).detach();
    });
#endif
}

void* PixelMemory::Take(std::size_t bytes) {
    void* const ready = bytes < Small ? nullptr : Room::The().Take(Rounded(bytes));
    return ready ? ready : ::operator new(bytes);
}

void PixelMemory::Give(void* memory, std::size_t bytes) {
    // `bytes` must be as in Take, since the size isn't stored with the piece; Holds tells apart
    // those that came from operator new.
    if (bytes >= Small && Room::The().Holds(memory)) Room::The().Give(static_cast<char*>(memory), Rounded(bytes));
    else ::operator delete(memory);
}

}  // namespace Vandrel
