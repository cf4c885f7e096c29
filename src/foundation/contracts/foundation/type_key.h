#pragma once

namespace Vandrel {

// Identity and name of a type at run time, also of one that is only declared.
class TypeKey {
public:
    template <class T>
    static TypeKey Of() {
        return {&Mark<std::remove_cv_t<T>>, Signature<std::remove_cv_t<T>>()};
    }
    std::string FullName() const;    // "Vandrel::Shop::Cart"
    std::string SimpleName() const;  // "Cart"
    const void* Id() const { return _mark; }
    bool operator==(const TypeKey& other) const { return _mark == other._mark; }

private:
    template <class T>
    static inline char Mark = 0;  // its address tells types apart
    template <class T>
    static const char* Signature() {
        return __PRETTY_FUNCTION__;
    }
    TypeKey(const void* mark, const char* signature) : _mark(mark), _signature(signature) {}

    const void* _mark;
    const char* _signature;
};

}  // namespace Vandrel
