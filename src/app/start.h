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
// As another server would answer, until the next restart. ADDRESS is a part of it, perhaps with the method, "POST /lives":
//     server ADDRESS refuses 404 "{}"            without asking ours; 400 and no words unless they are given
//     server ADDRESS says "{\"lives\":5}"        in the place of ours
//     server ADDRESS writes "true" "\"true\""    ours with other words in it
//     server ADDRESS fails                       500 and no words, though ours has done it
//     server ADDRESS late 6                      ours, so many seconds of the game later; from the request's limit on, never
//     server ADDRESS as ever
// "server forgetful", before the start, makes it one that doesn't know repeated requests: each that comes counts.
bool AnswerOtherwise(const std::vector<std::string>& words);
void AddWitnessCommands();  // speaks es: nothing on screen is still English; told braze nav_view_home: that service heard it
void WatchTheTour();        // from now on it fails on a control that is clicked in silence
void AddPlayOnCommands();   // play "Level 4", home
