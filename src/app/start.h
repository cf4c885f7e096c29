#pragma once

#include "engine/object.h"

// Once there is a program: the server answers, features are joined, texts are there.
void StartGame();
// The first screen: the opening, which then calls Shell::Boot::Start.
void BeginGame();

void Open(const std::string& path);  // a template as a screen of its own

void JoinFeatures();  // also for commands that need the game's classes but not the game
Vandrel::Ref<Vandrel::SceneObject> MakeCanvas(const std::string& name, int order);
void AddTourCommands();     // all of these:
void AddAskCommand();       // for tours: ask geography 3
void AddRequestCommands();  // request 2, answered, refuse token
void AddWheelCommand();     // wheel history
void AddWitnessCommands();  // speaks es: nothing on screen is still English; told braze nav_view_home: that service heard it
void WatchTheTour();        // from now on it fails on a control that is clicked in silence
void AddPlayOnCommands();   // play "Level 4", home
