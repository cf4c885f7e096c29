#pragma once

#include "engine/object.h"
#include "motion/machine.h"
#include "scene/internals.h"

namespace Vandrel {

// Carries what a machine's states move onto the objects below one object, and takes it back.
class Puppet {
public:
    Puppet() = default;
    Puppet(const Puppet&) = delete;
    Puppet& operator=(const Puppet&) = delete;
    ~Puppet() { Release(); }

    void Bind(const Ref<SceneObject>& root, const Description& plan);  // releases what was held before
    // Objects may be switched on or off in here, so anything may happen to this puppet's owner too.
    void Apply(const Machine& machine);
    void Release();  // everything as the template and the code have it

private:
    struct Limb {
        Ref<SceneObject> object;
        SceneInternals::Overlay overlay;
        bool moved = false;
    };
    // One aspect of one object, with the object's own value while a motion takes its place.
    struct Channel {
        int limb;
        Aspect aspect;
        bool held = false;
        Amount own{}, written{};
        std::string ownText, writtenText;
    };

    Amount Value(const Machine& machine, const Channel& channel, const Amount& own, bool& held) const;
    void Learn(Channel& channel, SceneObject& object);
    void Replace(Channel& channel, const Amount& value);
    void Restore(Channel& channel);

    std::vector<Limb> _limbs;  // as in Description::objects
    std::vector<Channel> _channels;
};

// "1,250 points" with another number in the place of the first one.
std::string WithNumber(const std::string& text, double number);
double NumberIn(const std::string& text);  // 0 if there is none

}  // namespace Vandrel
