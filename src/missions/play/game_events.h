#pragma once

#include "foundation/event.h"
#include "streams/maybe.h"
#include "trivia/question.h"

namespace Vandrel::Missions {

// What one event of the game contributes to missions; all in lower case.
struct MissionEvent {
    std::string Id;
    std::map<std::string, std::string> Parameters;
    bool operator==(const MissionEvent&) const = default;
};

// Without its language, for missions about a topic are the same in all: "dinosaurs".
std::string TopicOf(const Trivia::QuestionQuery& query);

// Nothing for events that no mission counts.
Maybe<MissionEvent> MatchEvent(const Event& event);

}  // namespace Vandrel::Missions
