#pragma once

#include "engine/animator.h"
#include "engine/graphics.h"
#include "temple_trial/rules/code.h"

namespace Vandrel::Modes::TempleTrial {

// Without a picture the object is gone.
void ShowPicture(const Ref<Image>& image, const std::string& picture);

// One socket, with what lies in it: a gem, the outline of one that is known, or nothing; and what is known of it.
class CategorySlotView final : public Component {
public:
    enum class Ground { Rest, Row, Now, Right };  // of an open socket: the one that takes the next gem is Now
    void Clear();
    void SetSlot(QuestionCategory gem);
    void Remove();  // the gem hops out
    void SetPlaceHolder(QuestionCategory hint) { _hint = hint, Paint(); }
    void SetGround(Ground ground) { _ground = ground, Paint(); }
    void SetResult(Maybe<GemResult> result) { _result = result, Paint(); }
    Observable<Unit> Play(const char* clip) const { return _clips->Play(clip); }

private:
    void Paint();
    Ref<Image> _hole = Field("hole", &_hole);
    Ref<Image> _gemImage = Field("gem", &_gemImage);
    Ref<Image> _mark = Field("mark", &_mark);
    Ref<ClipPlayer> _clips = Field("clips", &_clips);
    QuestionCategory _gem = QuestionCategory::None, _hint = QuestionCategory::None;
    Ground _ground = Ground::Rest;
    Maybe<GemResult> _result;
    Disposer _leaving;  // of the gem that was taken back
};

// As many sockets as the code is long.
class RowView final : public Component {
public:
    void Init(int codeLength);      // all empty
    void ShowRow(const Row& gems);  // a whole one, at once
    void SetRowSelected(int next);  // the one that is being filled; its next socket, if there is one
    void Unselected();
    void SetSlotAt(int index, QuestionCategory gem);
    void ClearSlotAt(int index);
    void RevealCategory(int index, QuestionCategory gem);
    void Shake();
    // One gem after the other. Whoever stops listening has them all shown at once.
    Observable<Unit> ShowCodeResult(const std::vector<GemResult>& result, std::function<void(GemResult)> onGem);
    Observable<Unit> MarkAsAway(const std::vector<int>& slots);
    Observable<Unit> MarkAsWin();

private:
    Observable<Unit> PlayAll(const std::vector<int>& slots, const char* clip, double each);
    std::vector<Ref<CategorySlotView>> _slots = Field("slots", &_slots);
    float _step = Field("step", &_step, 150.0f);   // from socket to socket, of the shorter codes
    bool _right = Field("right", &_right, false);  // whole rows are shown as found
    int _length = 0;
    Disposer _playing;
};

}  // namespace Vandrel::Modes::TempleTrial
