#pragma once

#include "shell/session.h"
#include "ui/default_popup.h"
#include "ui/events.h"
#include "ui/loading_spinner.h"
#include "ui/settings.h"

// What the wiring makes of the screens and popups.
namespace Vandrel::Ui {

std::shared_ptr<IMessagePopup> MakeMessagePopup();
std::shared_ptr<ILoadingSpinner> MakeLoadingSpinner();

std::shared_ptr<Shell::INavigateToLoading> MakeNavigateToLoading();
std::shared_ptr<Shell::INavigateToHome> MakeNavigateToHome();
std::shared_ptr<IOpenSettings> MakeOpenSettings();
std::shared_ptr<Board::ICartridgeHostAudio> MakeHostAudio();
std::shared_ptr<ITempleTrialTimerGateway> MakeTempleTrialTimer();

void RegisterLoading();
void RegisterHome();
void RegisterSettings();
void RegisterWidgets();
void RegisterLevelPopups();
void RegisterTutorials();
void RegisterNarrativeSlides();
void RegisterPopups();  // the classes that templates name, and the views that the navigation makes

}  // namespace Vandrel::Ui
