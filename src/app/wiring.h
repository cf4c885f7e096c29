#pragma once

#include <vector>

// Joins a feature to the others. Each file in wiring/ has one of its own, so that no list names them all:
//
//     static const Wiring economy("economy", [] { ... });
//
// The functions run once at the start, ordered by name; what they register may refer to anything, in any order.
class Wiring {
public:
    Wiring(const char* name, void (*join)());
    static void JoinAll();

private:
    const char* _name;
    void (*_join)();
};
