#include "looks/configuration.h"

#include "engine/resources.h"

namespace Vandrel::PickAPrize {
namespace {

// The parts of "a:b:c", as many as there must be.
std::vector<std::string> Parts(const std::string& word, std::size_t count, const char* expected) {
    std::vector<std::string> parts(1);
    for (const char c : word) c == ':' ? parts.emplace_back() : parts.back() += c, void();
    if (parts.size() != count) throw std::invalid_argument(std::string("write ") + expected + ", not " + word);
    return parts;
}

template <class List, class Name>
auto Find(const List& list, Name name) {
    return std::find_if(list.begin(), list.end(), name);
}

}  // namespace

void ReadField(ResourceItem& to, const std::string& word, const FieldSource& source) {
    const auto parts = Parts(word, 2, "NAME:PICTURE");
    to.Name = parts[0];
    Vandrel::ReadField(to.BoardSprite, parts[1], source);
}

Sprite PickAPrizeRewardSpriteConfiguration::GetBoardSprite(const std::string& item) const {
    const auto found = Find(rewardsSprites, [&](const ResourceItem& one) { return one.Name == item; });
    return found == rewardsSprites.end() ? defaultBoardRewardSprite : found->BoardSprite;
}

void ReadField(StageTypeRepresentation& to, const std::string& word, const FieldSource& source) {
    const auto parts = Parts(word, 6, "TYPE:PICTURE:RING:HEIGHT:TID_NOW:TID_AHEAD");
    to.StageType = parts[0];
    Vandrel::ReadField(to.Sprite, parts[1], source);
    to.Ring = parts[2];
    Vandrel::ReadField(to.NumberHeight, parts[3], source);
    to.CurrentStageLabelTID = parts[4];
    to.IncomingStageLabelTID = parts[5];
}

const StageTypeRepresentation& StageTypeConfiguration::Get(const std::string& stageType) const {
    const auto found = Find(stageTypeRepresentations, [&](const StageTypeRepresentation& one) { return one.StageType == stageType; });
    return found == stageTypeRepresentations.end() ? defaultStageTypeRepresentation : *found;
}

Maybe<StageTypeRepresentation> StageTypeConfiguration::GetNextSpecialStage(const std::vector<std::string>& stageTypes, int fromStageNumber) const {
    for (int number = std::max(1, fromStageNumber); number <= int(stageTypes.size()); ++number) {
        StageTypeRepresentation stage = Get(stageTypes[number - 1]);
        stage.StageNumber = number;
        if (stage.IsSpecial()) return stage;
    }
    return Nothing;
}

std::string LookOf(const std::string& stageType) {
    return Resources::Load<StageTypeConfiguration>("Config/StageTypeConfiguration")->Get(stageType).StageType;
}

void ReadField(CardContainerByStageConfiguration& to, const std::string& word, const FieldSource& source) {
    const auto parts = Parts(word, 2, "TYPE:TEMPLATE");
    to.stageType = parts[0];
    Vandrel::ReadField(to.container, parts[1], source);
}

TemplateRef CardContainerConfiguration::Get(const std::string& stageType) const {
    const auto found = Find(stageConfigurations, [&](const CardContainerByStageConfiguration& one) { return one.stageType == stageType; });
    return found == stageConfigurations.end() ? defaultConfiguration : found->container;
}

}  // namespace Vandrel::PickAPrize
