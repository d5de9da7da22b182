#pragma once
#include <string>

#include "engine/rendering/picture.h"

namespace engine {
class Theme;
}

namespace engine::baker {

// The sky all around, see SkyPicture: its colours from top to horizon, and the sun in the north. Its alpha has the
// clouds, which are heaps of discs.
Picture PaintSky(const Theme& theme);
std::string KeyOfSky(const Theme& theme);  // changes with everything that the picture depends on

}  // namespace engine::baker
