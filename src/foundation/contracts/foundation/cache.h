#pragma once

#include "streams/subject.h"

namespace Vandrel {

class ConcurrentOperationException : public std::runtime_error {
public:
    static constexpr const char* DefaultMsg =
        "Concurrent operations on cache not allowed by default. Use allowConcurrent = true if you need concurrent operations.";
    ConcurrentOperationException() : std::runtime_error(DefaultMsg) {}
};

enum class CacheStates { Valid, Invalid, Locked };

// When a cached value may be read: while commands that change the data run, readers wait; afterwards the value is
// stale. Shared by the streams that a cache hands out, so that they may outlive it.
class CacheLock {
public:
    explicit CacheLock(bool allowConcurrent) : _allowConcurrent(allowConcurrent) {}
    CacheStates State() const { return _state; }
    void Fetched() { _state = CacheStates::Valid; }
    void Invalidate() {
        if (_state == CacheStates::Valid) _state = CacheStates::Invalid;
    }
    void Begin();  // throws ConcurrentOperationException
    void End();
    Observable<Unit> Released() const;

private:
    bool _allowConcurrent;
    CacheStates _state = CacheStates::Invalid;
    int _trackedCommands = 0;
    Subject<Unit> _released;
};

template <class T>
class ICache {
public:
    virtual ~ICache() = default;
    // One value: the cached one, or what the data source gives; all readers share one fetch. A failed fetch fails its
    // readers, and the next one tries again.
    virtual Observable<T> Read() = 0;

    // Runs a command that changes what is cached, and gives its first result. From its start to its end readers wait;
    // then the value is fetched anew. Nothing happens until the stream is subscribed.
    template <class R>
    Observable<R> InvalidateWith(const Observable<R>& command) {
        return Observable<R>::Defer([lock = Lock(), command] {
            lock->Begin();
            return command.Take(1).Finally([lock] { lock->End(); });
        });
    }

protected:
    virtual std::shared_ptr<CacheLock> Lock() = 0;
};

template <class T>
class ConsistentCache : public ICache<T> {
public:
    explicit ConsistentCache(std::function<Observable<T>()> dataSource, bool allowConcurrent = false)
        : _inside(std::make_shared<Inside>(std::move(dataSource), allowConcurrent)) {}

    Observable<T> Read() override {
        return Observable<T>::Defer([inside = _inside] { return Read(inside); });
    }
    CacheStates State() const { return _inside->lock->State(); }

protected:
    std::shared_ptr<CacheLock> Lock() override { return _inside->lock; }

private:
    struct Inside {
        Inside(std::function<Observable<T>()> source, bool allowConcurrent)
            : dataSource(std::move(source)), lock(std::make_shared<CacheLock>(allowConcurrent)) {}
        std::function<Observable<T>()> dataSource;
        std::shared_ptr<CacheLock> lock;
        ReplaySubject<T> value{1};  // of the latest fetch; earlier ones still answer those who wait for them
        int fetches = 0;
        Disposer underway;
    };
    static Observable<T> Read(const std::shared_ptr<Inside>& inside) {
        if (inside->lock->State() == CacheStates::Locked) return inside->lock->Released().SelectMany([inside] { return Read(inside); });
        if (inside->lock->State() == CacheStates::Invalid) Fetch(inside);
        return inside->value.AsObservable().Take(1);
    }
    static void Fetch(const std::shared_ptr<Inside>& inside) {
        const ReplaySubject<T> value(1);
        inside->value = value;
        inside->lock->Fetched();
        // A fetch that brought nothing leaves nothing to read: the next reader tries again.
        auto forget = [weak = std::weak_ptr<Inside>(inside), fetch = ++inside->fetches] {
            const auto inside = weak.lock();
            if (inside && inside->fetches == fetch) inside->lock->Invalidate();
        };
        auto any = std::make_shared<bool>(false);
        Observable<T>::Defer(inside->dataSource)
            .Subscribe(
                inside->underway,
                [value, any](const T& item) {
                    *any = true;
                    value.OnNext(item);
                },
                [value, forget](std::exception_ptr error) {
                    forget();
                    value.OnError(error);
                },
                [value, forget, any] {
                    if (!*any) forget();
                    value.OnCompleted();
                });
    }
    std::shared_ptr<Inside> _inside;
};

// For whoever writes the command first: Invalidate(claim, cache).
template <class R, class T>
Observable<R> Invalidate(const Observable<R>& command, ICache<T>& cache) {
    return cache.InvalidateWith(command);
}

// One whose commands may always run side by side.
template <class T>
class ReactiveCache : public ConsistentCache<T> {
public:
    explicit ReactiveCache(std::function<Observable<T>()> dataSource) : ConsistentCache<T>(std::move(dataSource), true) {}
    template <class R>
    Observable<R> ObserveInvalidationEvent(const Observable<R>& command) {
        return this->InvalidateWith(command);
    }
};
template <class T>
using IReactiveCache = ReactiveCache<T>;

// Doesn't cache.
template <class T>
class FakeCache : public ICache<T> {
public:
    explicit FakeCache(std::function<Observable<T>()> dataSource) : _dataSource(std::move(dataSource)) {}
    Observable<T> Read() override { return Observable<T>::Defer(_dataSource); }

protected:
    std::shared_ptr<CacheLock> Lock() override { return std::make_shared<CacheLock>(true); }

private:
    std::function<Observable<T>()> _dataSource;
};

}  // namespace Vandrel
