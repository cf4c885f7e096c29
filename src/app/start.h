#pragma once

#include "engine/object.h"

// The order of start-up, once there is a program: features are joined, the canvases stand, the first screen comes.
void StartGame();

void Open(const std::string& path);  // a template as a screen of its own

void JoinFeatures();  // also for commands that need the game's classes but not the game
Vandrel::Ref<Vandrel::SceneObject> MakeCanvas(const std::string& name, int order);
