#pragma once

#include "ui/register.h"

// What RegisterUi does, folder by folder: classes that templates name, views that the navigation makes, and accessors.
namespace Vandrel::Ui {

void RegisterLoading();
void RegisterHome();
void RegisterSettings();
void RegisterLevelPopups();
void RegisterTutorials();
void RegisterNarrativeSlides();
void RegisterPopups();
void RegisterOnboarding();

namespace Roulette {
void RegisterRouletteWidget();
}

}  // namespace Vandrel::Ui
