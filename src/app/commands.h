#pragma once

#include "engine/program.h"

// What the program does, by the first word of its command line. Each takes the words after it and returns the exit code.
using Arguments = std::vector<std::string>;

int Play(Arguments arguments);      // the game, in a window or with --headless
int Preview(Arguments arguments);   // draws one template to a picture
int Tours(Arguments arguments);     // plays files of steps as a person would
int Check(Arguments arguments);     // reads all assets and tells what is wrong
int Frames(Arguments arguments);    // measures how long a screen takes to appear and to be painted
int HomeTime(Arguments arguments);  // measures how long it takes to come back to the home screen

// Takes "--name VALUE" out of the arguments; the default if it isn't there. Throws if its value is missing.
std::string TakeOption(Arguments& arguments, const std::string& name, const std::string& byDefault = "");
bool TakeFlag(Arguments& arguments, const std::string& name);
void RefuseRest(const Arguments& arguments);  // throws if anything is left

// The options that all commands share: --data, --assets, --baked, --seed, --size WxH, and
// --development, with what is there for developers only.
Vandrel::Program::Options TakeProgramOptions(Arguments& arguments);

// For wiring files, so that tours, monkeys and kills get through a feature's screens. Each is asked a few times a second
// whether it has something to tap, and answers true once it has tapped. A way on leads to the next level (never pays for
// it, and never presses the back key); a way out to the home screen, where the back key doesn't do.
void AddWayOn(std::function<bool()> tap);   // for `play`
void AddWayOut(std::function<bool()> tap);  // for `home`
