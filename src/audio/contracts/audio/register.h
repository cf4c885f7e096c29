#pragma once

namespace Vandrel {

void RegisterAudio();  // what templates may name of sounds; doing it again does no harm

}  // namespace Vandrel
