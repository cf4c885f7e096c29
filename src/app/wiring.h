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

// For still_to_come/, what features answer that aren't built yet: a row each, which whoever builds the feature deletes. One
// neutral item and the end, never an empty stream, or a turn would wait for ever. It runs after all wiring, so that whoever
// builds the feature wins.
class Neutral : public Wiring {
public:
    explicit Neutral(void (*join)()) : Wiring("~", join) {}
};
