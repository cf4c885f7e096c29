/*
 * Moves scene objects as a machine's states say and gives them back afterwards. Bind looks up the
 * plan's objects and makes one channel for each aspect of an object that some state moves. It has
 * to come before Apply, which goes through the channels and has Value work out each from the
 * machine's layers. Some aspects become an overlay, kept in a table that all puppets share, so
 * that several can add up on one object. Others are written into the object itself: Learn first
 * notes its own value, Replace writes, and Restore puts the own value back. Release undoes both
 * kinds.
 */
#include "motion/puppet.h"

#include "engine/graphics.h"
#include "engine/log.h"

namespace Vandrel {

namespace {

using Overlay = SceneInternals::Overlay;

// Several animators may move one object: each has its part, and the object gets them all. The key outlives the
// object as long as somebody who has a part holds a handle.
using Parts = std::vector<std::pair<const void*, Overlay>>;
// Made with new and never deleted, so a puppet that is destroyed while the program ends still
// finds the table.
std::unordered_map<Pulse*, Parts>& AllParts() {
    static auto& parts = *new std::unordered_map<Pulse*, Parts>;
    return parts;
}

// Puts one animator's part in place of its earlier one, then hands the object the sum of all
// parts. Positions and rotations add up, scales and alphas multiply: rotations of 10 and 5 make
// 15, alphas of 0.5 and 0.5 make 0.25.
void Lay(const void* by, const Ref<SceneObject>& on, const Overlay& overlay) {
    Parts& parts = AllParts()[on.PulseMark()];
    std::erase_if(parts, [&](auto& part) { return part.first == by; });
    // A neutral overlay isn't kept as a part; laying one is how a puppet takes its part out.
    if (overlay != Overlay()) parts.emplace_back(by, overlay);
    Overlay sum;
    for (auto& [who, part] : parts) {
        sum.position = sum.position + part.position;
        sum.scale = sum.scale * part.scale;
        sum.rotation += part.rotation;
        sum.alpha *= part.alpha;
    }
    // After this, parts may refer to an erased entry, so only the sum is used below. Without parts
    // the sum is the neutral overlay, which clears the object.
    if (parts.empty()) AllParts().erase(on.PulseMark());
    if (on) SceneInternals::SetOverlay(*on, sum);
}

// Takes the object's own graphics first, then those of its children, all the way down.
template <class F>
void EachGraphic(SceneObject& object, const F& f) {
    for (Component* c : SceneInternals::Components(object))
        if (auto* graphic = dynamic_cast<Graphic*>(c)) f(*graphic);
    for (SceneObject* child : SceneInternals::Children(object)) EachGraphic(*child, f);
}

// An aspect that isn't one of the first three is read as the tint, in steps from 0 to 255. Count
// and the overlay aspects must not come here.
Amount Read(SceneObject& object, Aspect aspect) {
    if (aspect == Aspect::Size) return {object.SizeDelta().x, object.SizeDelta().y};
    if (aspect == Aspect::Active) return {object.ActiveSelf() ? 1.0f : 0.0f};
    if (aspect == Aspect::Fill) {
        auto* image = SceneInternals::First<Image>(object);
        return {image ? image->Fill() : 0};
    }
    auto* graphic = SceneInternals::First<Graphic>(object);
    Colour c = graphic ? graphic->Tint() : Colour();
    return {float(c.r), float(c.g), float(c.b), float(c.a)};
}

void Write(SceneObject& object, Aspect aspect, const Amount& value) {
    if (aspect == Aspect::Size) {
        object.SetSizeDelta({value[0], value[1]});
    } else if (aspect == Aspect::Active) {
        object.SetActive(value[0] >= 0.5f);
    } else if (aspect == Aspect::Fill) {
        if (auto* image = SceneInternals::First<Image>(object)) image->SetFill(value[0]);
    } else if (auto* graphic = SceneInternals::First<Graphic>(object)) {
        // Rounds to the nearest step: 127.6 becomes 128. The clamp has to come before the cast,
        // since a float outside the byte's range has no defined result there.
        auto byte = [&](int i) { return static_cast<std::uint8_t>(std::clamp(value[i] + 0.5f, 0.0f, 255.0f)); };
        graphic->SetTint({byte(0), byte(1), byte(2), byte(3)});
    }
}

// The motion that has an aspect of an object at that time: the last one begun, before all the first.
const Track* Driving(const AnimatorState& state, int object, Aspect aspect, float time) {
    const Track* found = nullptr;
    for (const Track& track : state.tracks) {
        if (track.object != object || track.aspect != aspect) continue;
        // Relies on the tracks being sorted by start within one object and aspect, as the reader
        // leaves them. With starts at 0.2 and 0.5, times 0.1 and 0.3 both give the first track,
        // and 0.6 gives the second. Of two with the same start the later one wins.
        if (found && track.start > time) break;
        found = &track;
    }
    return found;
}

}  // namespace

void Puppet::Bind(const Ref<SceneObject>& root, const Description& plan) {
    // Has to come before the lists are cleared, for they say what to give back and to whom.
    Release();
    _limbs.clear();
    _channels.clear();
    for (const std::string& path : plan.objects) {
        // An object that isn't found gets a limb too: tracks name their object by its index in the
        // plan, and the limbs must keep that order.
        Limb& limb = _limbs.emplace_back();
        limb.object = path.empty() ? root : root->Find(path);
        if (!limb.object) Log(Severity::Error, SceneInternals::PathOf(*root) + ": " + plan.path + ".anim moves '" + path + "', which isn't there");
    }
    for (const AnimatorLayer& layer : plan.layers)
        for (const AnimatorState& state : layer.states)
            for (const Track& track : state.tracks) {
                // Layers and states share the channel. So it is still looked at when the machine
                // is in a state that doesn't move this aspect, and the own value can come back.
                auto same = [&](const Channel& c) { return c.limb == track.object && c.aspect == track.aspect; };
                if (std::any_of(_channels.begin(), _channels.end(), same)) continue;
                Channel& channel = _channels.emplace_back();
                channel.limb = track.object;
                channel.aspect = track.aspect;
            }
}

Amount Puppet::Value(const Machine& machine, const Channel& channel, const Amount& own, bool& held) const {
    const Description& plan = machine.Plan();
    Amount sum = own;
    auto at = [&](const AnimatorState& state, double time, bool& has) {
        // A loop starts over: at 2.5 s, a state of 1 s is at 0.5. Its length must not be 0, which
        // the reader sees to.
        float inside = static_cast<float>(state.loop ? std::fmod(time, state.length) : time);
        const Track* track = Driving(state, channel.limb, channel.aspect, inside);
        // A state without such a track stands for the own value and leaves the flag alone. A fade
        // between a state that moves the aspect and one that doesn't therefore begins or ends at
        // the own value.
        if (!track) return own;
        has = true;
        Amount value = track->At(inside, own);
        if (track->measure == Measure::Units) return value;
        // Shares of a size become units here: 0.5 across a stage 1920 wide is 960. This needs the
        // limb's object, so callers skip limbs without one.
        Vec2 unit = track->measure == Measure::Stage ? SceneInternals::StageSize() : _limbs[channel.limb].object->Size();
        return Amount{value[0] * unit.x, value[1] * unit.y};
    };
    for (int i = 0; i < machine.LayerCount(); ++i) {
        const Machine::Layer& layer = machine.At(i);
        const auto& states = plan.layers[i].states;
        bool has = false;
        Amount value = at(states[layer.state], layer.time, has);
        if (layer.next >= 0) {
            Amount next = at(states[layer.next], layer.nextTime, has);
            // How far the fade has come: 0.1 s of 0.4 s is 0.25, and a value on its way from 0 to
            // 100 is 25.
            float part = std::clamp(layer.mixed / layer.over, 0.0f, 1.0f);
            for (std::size_t k = 0; k < value.size(); ++k) value[k] += (next[k] - value[k]) * part;
        }
        // A layer that doesn't move the aspect leaves what the layers before it have made.
        if (!has) continue;
        // Scales of 2 and 1.5 in two layers make 3, rotations of 10 and 20 make 30. For aspects
        // that replace, the last layer that has them wins.
        bool product = channel.aspect == Aspect::Scale || channel.aspect == Aspect::Alpha;
        for (std::size_t k = 0; k < sum.size(); ++k) {
            if (Replaces(channel.aspect)) sum[k] = value[k];
            else if (product) sum[k] *= value[k];
            else sum[k] += value[k];
        }
        held = true;
    }
    return sum;
}

void Puppet::Apply(const Machine& machine) {
    for (Limb& limb : _limbs) limb.overlay = {};
    // Local and with references of its own, so that the loop at the end needs no member of a
    // puppet that may be gone by then.
    std::vector<std::pair<Ref<SceneObject>, bool>> switches;
    for (Channel& channel : _channels) {
        Limb& limb = _limbs[channel.limb];
        if (!limb.object) continue;
        bool held = false;
        if (Replaces(channel.aspect)) {
            Learn(channel, *limb.object);
            // The layers work from zero, and the own size is added afterwards: an own size of 200
            // by 50 and a value of 20 by 0 give 220 by 50.
            bool more = channel.aspect == Aspect::Size;  // told as a difference
            Amount value = Value(machine, channel, more ? Amount{} : channel.own, held);
            if (more) value = {channel.own[0] + value[0], channel.own[1] + value[1]};
            if (channel.aspect != Aspect::Active) {
                if (held) Replace(channel, value);
                else Restore(channel);
            } else if (held || channel.held) {
                // Also runs once after the last layer has let go. Value then answers the own
                // value, so the same lines switch the object back.
                channel.written = {value[0] >= 0.5f ? 1.0f : 0.0f};
                channel.held = held;
                switches.emplace_back(limb.object, value[0] >= 0.5f);
            }
            continue;
        }
        Amount value = Value(machine, channel, Rest(channel.aspect), held);
        switch (channel.aspect) {
            case Aspect::Position: limb.overlay.position = {value[0], value[1]}; break;
            case Aspect::Scale: limb.overlay.scale = {value[0], value[1]}; break;
            case Aspect::Rotation: limb.overlay.rotation = value[0]; break;
            case Aspect::Alpha: limb.overlay.alpha = std::clamp(value[0], 0.0f, 1.0f); break;
            default:
                // The walk through all graphics below is made only when the value changes. What
                // was written starts at 0, so a channel at 0 touches nothing.
                if (value == channel.written) break;
                channel.written = value;
                EachGraphic(*limb.object, [&](Graphic& graphic) {
                    if (channel.aspect == Aspect::Flash) graphic.SetFlash(value[0]);
                    else graphic.SetGrey(value[0]);
                });
        }
    }
    for (Limb& limb : _limbs) {
        // The flag says that a part of this puppet lies in the shared table. When the overlay
        // turns neutral, it lets one more call through, which removes that part.
        if (!limb.moved && limb.overlay == Overlay()) continue;
        limb.moved = limb.overlay != Overlay();
        if (limb.object) Lay(this, limb.object, limb.overlay);
    }
    for (auto& [object, on] : switches)  // last: components that wake or sleep may end this puppet
        if (object) object->SetActive(on);
}

// The own value is what was there before, or what the code has set since the last frame.
void Puppet::Learn(Channel& channel, SceneObject& object) {
    if (channel.aspect == Aspect::Count) {
        auto* text = SceneInternals::First<Text>(object);
        if (text && (!channel.held || text->Value() != channel.writtenText)) channel.ownText = text->Value();
        channel.own = {static_cast<float>(NumberIn(channel.ownText))};
        return;
    }
    Amount now = Read(object, channel.aspect);
    // With an own value of 100 and 140 written, reading 140 again keeps the 100. If 120 is there
    // instead, the code has set it, and it becomes the own value.
    if (!channel.held || now != channel.written) channel.own = now;
}

void Puppet::Replace(Channel& channel, const Amount& value) {
    SceneObject& object = *_limbs[channel.limb].object;
    channel.held = true;
    if (channel.aspect != Aspect::Count) {
        Write(object, channel.aspect, value);
        // Read back, not copied: a tint is rounded to bytes, and the unrounded value would look
        // like a change by the code in the next Learn.
        channel.written = Read(object, channel.aspect);
        return;
    }
    auto* text = SceneInternals::First<Text>(object);
    if (!text) return;
    // At the own number the own text comes back letter for letter. WithNumber would make "7" of
    // "007".
    channel.writtenText = value == channel.own ? channel.ownText : WithNumber(channel.ownText, value[0]);
    if (text->Value() != channel.writtenText) text->SetValue(channel.writtenText);
}

// What the code has set meanwhile stays.
void Puppet::Restore(Channel& channel) {
    if (!channel.held) return;
    channel.held = false;
    const Ref<SceneObject>& object = _limbs[channel.limb].object;
    if (!object) return;
    if (channel.aspect == Aspect::Count) {
        auto* text = SceneInternals::First<Text>(*object);
        if (text && text->Value() == channel.writtenText) text->SetValue(channel.ownText);
    } else if (Read(*object, channel.aspect) == channel.written) {
        Write(*object, channel.aspect, channel.own);
    }
}

void Puppet::Release() {
    for (Limb& limb : _limbs)
        if (std::exchange(limb.moved, false)) Lay(this, limb.object, {});
    for (Channel& channel : _channels) {
        const Ref<SceneObject>& object = _limbs[channel.limb].object;
        // These two are never held, so Restore would pass them over. A written value other than 0
        // tells that the graphics still show them. Resetting it makes a second Release harmless.
        bool shade = channel.aspect == Aspect::Flash || channel.aspect == Aspect::Grey;
        if (shade && object && channel.written[0] != 0)
            EachGraphic(*object, [&](Graphic& graphic) {
                if (channel.aspect == Aspect::Flash) graphic.SetFlash(0);
                else graphic.SetGrey(0);
            });
        if (shade) channel.written = {};
        else Restore(channel);
    }
}

namespace {

// The first number: digits, with single separators between groups of three.
std::pair<std::size_t, std::size_t> NumberPlace(const std::string& text) {
    auto digit = [&](std::size_t i) { return i < text.size() && text[i] >= '0' && text[i] <= '9'; };
    std::size_t from = 0;
    while (from < text.size() && !digit(from)) ++from;
    // A separator counts only before exactly three digits: "1,250 points" gives all of "1,250",
    // but "1,2500" only the "1". Without a digit both ends are the text's length.
    std::size_t to = from;
    while (digit(to)) ++to;
    while (to < text.size() && std::strchr(",. '", text[to]) && digit(to + 1) && digit(to + 2) && digit(to + 3) && !digit(to + 4)) to += 4;
    return {from, to};
}

}  // namespace

double NumberIn(const std::string& text) {
    auto [from, to] = NumberPlace(text);
    double number = 0;
    for (std::size_t i = from; i < to; ++i)
        if (text[i] >= '0' && text[i] <= '9') number = number * 10 + (text[i] - '0');
    return number;
}

std::string WithNumber(const std::string& text, double number) {
    auto [from, to] = NumberPlace(text);
    if (from == to) return text;
    char separator = 0;
    for (std::size_t i = from; i < to; ++i)
        if (text[i] < '0' || text[i] > '9') separator = text[i];
    // Rounds to a whole number and stops at 0: 1249.6 gives 1250, and -3 gives 0.
    std::string digits = std::to_string(static_cast<long long>(std::max(number, 0.0) + 0.5));
    // Groups from the right, and only if the old number had a separator: 1234567 becomes 1234,567
    // and then 1,234,567.
    for (std::size_t at = digits.size(); separator && at > 3;) digits.insert(at -= 3, 1, separator);
    return text.substr(0, from) + digits + text.substr(to);
}

}  // namespace Vandrel
