#pragma once

// All controls at once. Name the one you use instead: whoever includes this is built anew with each of them.
#include "engine/back_behaviour.h"
#include "engine/button.h"
#include "engine/dropdown.h"
#include "engine/pointer_events.h"
#include "engine/recycling_list.h"
#include "engine/scroll_view.h"
#include "engine/slider.h"
#include "engine/text_input.h"
#include "engine/toggle.h"
