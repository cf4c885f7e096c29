/*
 * Holds the steps that bring the game up, and the canvas that a screen stands on; StartGame has to
 * come before BeginGame.
 */
#include "start.h"

#include "engine/graphics.h"
#include "engine/template.h"
#include "own_server.h"
#include "shell/canvases.h"
#include "texts/translator.h"
#include "wiring.h"

using Vandrel::Canvas;
using Vandrel::Ref;
using Vandrel::SceneObject;

void JoinFeatures() { Wiring::JoinAll(); }

Ref<SceneObject> MakeCanvas(const std::string& name, int order) {
    Ref<SceneObject> canvas = SceneObject::Create(name);
    canvas->StretchOverParent();
    canvas->Add<Canvas>()->SetOrder(order);
    return canvas;
}

void Open(const std::string& path) { Vandrel::Instantiate(path, MakeCanvas(path, 0))->SetActive(true); }

void StartGame() {
    // Goes first, for it writes the server's address into the settings, which should be there
    // before features are joined.
    StartOwnServer();
    JoinFeatures();
    Vandrel::ServiceProvider::TranslatorService()->Initialize();
}

void BeginGame() { Vandrel::Instantiate(Vandrel::Template<"Views/PreLoading">, Vandrel::Shell::CanvasUtilities::GetOrInstantiateLoaderCanvas()); }
