#include "wiring.h"

#include "backend/accessors.h"
#include "backend/feature.h"
#include "board/camera.h"
#include "board/views.h"
#include "foundation/wiring.h"

namespace Vandrel {
namespace {

void JoinBoardViews() {
    using namespace Board;
    RegisterBoardViews();
    Singleton<CameraViewSlot>(ServiceProvider::CameraView, [] { return std::make_shared<CameraViewSlot>(); });
}

const Wiring boardViews("board views", JoinBoardViews);

}  // namespace
}  // namespace Vandrel
