#pragma once

#include "engine/button.h"
#include "engine/scroll_view.h"
#include "screen/row.h"

namespace Vandrel::Leagues {

// The league's name and emblem, and its sailors from the first to the last. The player's own row never leaves the sight: it
// stays pinned to the edge that it scrolled out by, and a tap leads back to it.
class PlatformCurrentLeagueRankingWidget final : public Component {
public:
    void Show(const Platform::UserLeague& league, const std::string& userId);
    void ShowWaiting();  // in place of the table
    void Appear();       // the rows rise and the list glides to the player, with what is shown then
    void OnCreated() override;
    void OnLateUpdate() override;

private:
    void ShowTitle(const Platform::League& league);
    void Arrange(const Platform::UserLeague& league);
    void GlideToPlayer();
    void PinPlayer();
    Ref<CurrentLeagueUserItem> OwnRow() const { return _own < 0 ? Ref<CurrentLeagueUserItem>() : _rows[std::size_t(_own)]; }
    float OffsetOf(const Ref<SceneObject>& row) const;  // of its upper edge, from that of the content
    float Beyond() const;                               // how much of the content the viewport can't show

    Ref<Image> _ribbon = Field("ribbon", &_ribbon);
    Ref<Text> _txtLeagueTitle = Field("title", &_txtLeagueTitle);
    Ref<Image> _emblem = Field("emblem", &_emblem);
    Ref<SceneObject> _trophy = Field("trophy", &_trophy);           // while there is no league
    Ref<Image> _emblemBelow = Field("emblemBelow", &_emblemBelow);  // the leagues beside it
    Ref<Image> _emblemAbove = Field("emblemAbove", &_emblemAbove);
    Ref<SceneObject> _waiting = Field("waiting", &_waiting);
    Ref<ScrollView> _scrollRect = Field("scroll", &_scrollRect);
    TemplateRef _listItemPrefab = Field("row", &_listItemPrefab);
    TemplateRef _ascendSeparatorPrefab = Field("up", &_ascendSeparatorPrefab);
    TemplateRef _descendSeparatorPrefab = Field("down", &_descendSeparatorPrefab);
    Ref<CurrentLeagueUserItem> _pinned = Field("pinned", &_pinned);
    Ref<Button> _home = Field("home", &_home);                   // the pinned row
    Ref<Variants> _pinnedWay = Field("pinnedWay", &_pinnedWay);  // Up, Down

    std::vector<Ref<CurrentLeagueUserItem>> _rows;
    Ref<PromotionSeparator> _up, _down;
    int _own = -1;  // the player's row
    std::vector<Platform::UserPosition> _shown;
    std::string _shownAs;  // the league, in which language
    Disposer _gliding;
};

}  // namespace Vandrel::Leagues
