#include <gtest/gtest.h>

#include "engine/scene.h"
#include "spare/timer_widget.h"
#include "stand_ins/own_assets.h"
#include "texts/register.h"
#include "texts/timer.h"
#include "texts/translator.h"

namespace Vandrel {
namespace {

using Timers = OwnAssets;

TEST_F(Timers, ACountdownShowsEachSecondAndEndsOnce) {
    Write("Clock.tmpl", "object Clock\n  Text value=\"\"\n  TimerWidget timeText=Clock\n");
    Start(RegisterTexts);
    Translation::TranslatorProvider::GetTranslator()->AddKeys({{"TID_TIMER", "day"}, {"TID_TIMER_PLURAL", "days"}});
    const Ref<Timing::TimerWidget> widget = InstantiateAs<Timing::TimerWidget>("Clock");
    const Ref<Text> text = widget->Object()->Get<Text>();
    int ended = 0;
    Lifetime life;
    widget->TimeIsUp().Subscribe(life, [&] { ++ended; });

    widget->CountTo(TimeSpan::FromSeconds(90.7));
    EXPECT_EQ(text->Value(), "00:01:30");
    Pass(1.01);
    EXPECT_EQ(text->Value(), "00:01:29");
    program->Step(TimeSpan::FromSeconds(60), false);  // the program stood still
    Pass(0.1);
    EXPECT_EQ(text->Value(), "00:00:29");
    widget->CountTo(TimeSpan::FromSeconds(2));  // the first one is never heard of again
    Pass(1.9);
    EXPECT_EQ(ended, 0);
    Pass(100);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(text->Value(), "00:00:00");

    widget->CountTo(TimeSpan(48, 0, 1));
    EXPECT_EQ(text->Value(), "2 days");
    Pass(1.1);
    Pass(1);
    EXPECT_EQ(text->Value(), "1 day");
    widget->CountTo({});
    EXPECT_EQ(ended, 1);
    Pass(0.1);
    EXPECT_EQ(ended, 2);
    widget->SetTimeFormat("m\\m ss\\s");
    EXPECT_EQ(widget->FormatTime(TimeSpan(0, 5, 7)), "5m 07s");
    EXPECT_EQ(Timing::StringTimeFormatter::FormatToHoursMinutesAndSeconds(TimeSpan(0, 5, 7), true), "05:07");
}

}  // namespace
}  // namespace Vandrel
