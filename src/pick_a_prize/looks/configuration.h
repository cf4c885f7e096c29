#pragma once

#include "engine/asset.h"
#include "streams/maybe.h"

// How stages and prizes look, by the names that the platform gives them.
namespace Vandrel::PickAPrize {

// "coins:art/coin"
struct ResourceItem {
    std::string Name;
    Sprite BoardSprite;
};
void ReadField(ResourceItem& to, const std::string& word, const FieldSource& source);

class PickAPrizeRewardSpriteConfiguration final : public Asset {
public:
    std::vector<ResourceItem> rewardsSprites = Field("rewardsSprites", &rewardsSprites);  // in the order of the row of sums
    Sprite defaultBoardRewardSprite = Field("defaultBoardRewardSprite", &defaultBoardRewardSprite);

    Sprite GetBoardSprite(const std::string& item) const;
};

// "JACKPOT:art/prize-stage-jackpot:gold:0:TID_NOW:TID_AHEAD". With its two texts a stage is special: it is announced from afar,
// and nobody goes home from it.
struct StageTypeRepresentation {
    std::string StageType;
    Vandrel::Sprite Sprite;
    std::string Ring;        // colour around its number
    float NumberHeight = 0;  // above the picture's middle
    std::string CurrentStageLabelTID, IncomingStageLabelTID;
    int StageNumber = 0;  // where it comes in a game; 0: nobody asked

    bool IsSpecial() const { return !CurrentStageLabelTID.empty() && !IncomingStageLabelTID.empty(); }
};
void ReadField(StageTypeRepresentation& to, const std::string& word, const FieldSource& source);

class StageTypeConfiguration final : public Asset {
public:
    StageTypeRepresentation defaultStageTypeRepresentation = Field("defaultStageTypeRepresentation", &defaultStageTypeRepresentation);
    std::vector<StageTypeRepresentation> stageTypeRepresentations = Field("stageTypeRepresentations", &stageTypeRepresentations);

    const StageTypeRepresentation& Get(const std::string& stageType) const;
    bool IsSpecialStage(const std::string& stageType) const { return Get(stageType).IsSpecial(); }
    // At that stage or after it, with its number.
    Maybe<StageTypeRepresentation> GetNextSpecialStage(const std::vector<std::string>& stageTypes, int fromStageNumber) const;
};

// What stall, title and plate wear at a stage of that type: those that aren't known wear the plain look.
std::string LookOf(const std::string& stageType);

// "JACKPOT:PickAPrize/CardJackpot"
struct CardContainerByStageConfiguration {
    std::string stageType;
    TemplateRef container;
};
void ReadField(CardContainerByStageConfiguration& to, const std::string& word, const FieldSource& source);

class CardContainerConfiguration final : public Asset {
public:
    std::vector<CardContainerByStageConfiguration> stageConfigurations = Field("stageConfigurations", &stageConfigurations);
    TemplateRef defaultConfiguration = Field("defaultConfiguration", &defaultConfiguration);

    TemplateRef Get(const std::string& stageType) const;
};

}  // namespace Vandrel::PickAPrize
