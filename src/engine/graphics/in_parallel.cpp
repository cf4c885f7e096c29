#include "graphics/in_parallel.h"

#include <chrono>
#include <condition_variable>
#include <exception>
#include <mutex>
#include <thread>

namespace Vandrel {
namespace {

class Crew {
public:
    explicit Crew(std::size_t size) {
        for (std::size_t i = 0; i < size; ++i) _threads.emplace_back([this] { Stay(); });
    }
    ~Crew() {
        {
            const std::lock_guard hold(_lock);
            _closing = true;
        }
        _begun.notify_all();
        for (std::thread& one : _threads) one.join();
    }

    double Do(std::size_t count, const std::function<void(std::size_t)>& f) {
        std::unique_lock hold(_lock);
        _f = &f, _next = 0, _count = count;
        for (std::size_t i = 1; i < std::min(count, _threads.size() + 1); ++i) _begun.notify_one();
        Take(hold);
        const auto alone = std::chrono::steady_clock::now();
        _ended.wait(hold, [this] { return _busy == 0; });
        if (const std::exception_ptr failed = std::exchange(_failed, nullptr)) std::rethrow_exception(failed);
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - alone).count();
    }

private:
    void Stay() {
        std::unique_lock hold(_lock);
        for (;;) {
            _begun.wait(hold, [this] { return _closing || _next < _count; });
            if (_closing) return;
            Take(hold);
            if (_busy == 0) _ended.notify_one();
        }
    }

    void Take(std::unique_lock<std::mutex>& hold) {
        while (_next < _count) {
            const std::size_t mine = _next++;
            ++_busy;
            hold.unlock();
            std::exception_ptr failed;
            try {
                (*_f)(mine);
            } catch (...) {
                failed = std::current_exception();
            }
            hold.lock();
            --_busy;
            if (failed && !_failed) _failed = failed;
        }
    }

    std::mutex _lock;
    std::condition_variable _begun, _ended;
    const std::function<void(std::size_t)>* _f = nullptr;
    std::size_t _next = 0, _count = 0, _busy = 0;
    std::exception_ptr _failed;
    bool _closing = false;
    std::vector<std::thread> _threads;
};

}  // namespace

double InParallel(std::size_t count, const std::function<void(std::size_t)>& f) {
    if (count == 1) f(0);
    if (count < 2) return 0;
    static Crew crew(std::clamp(std::thread::hardware_concurrency(), 1u, 8u) - 1);
    return crew.Do(count, f);
}

double InStripes(const PixelArea& area, const std::function<void(const PixelArea&)>& paint) {
    constexpr long Stripe = 20'000;  // pixels: fewer aren't worth waking another core
    const int height = area.y1 - area.y0, stripes = int(std::clamp(area.Count() / Stripe, 1l, 16l));
    return InParallel(std::size_t(stripes), [&](std::size_t i) {
        const auto edge = [&](int stripe) { return area.y0 + height * stripe / stripes; };
        paint({area.x0, edge(int(i)), area.x1, edge(int(i) + 1)});
    });
}

}  // namespace Vandrel
