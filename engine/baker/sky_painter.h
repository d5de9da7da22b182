#pragma once
#include <string>

#include "engine/rendering/picture.h"

namespace engine {
class Theme;
}

namespace engine::baker {

// The sky all around, see SkyPicture: its colours from top to horizon, the sun in the north; in its alpha the clouds,
// heaps of discs.
Picture PaintSky(const Theme& theme);
std::string KeyOfSky(const Theme& theme);  // changes with everything that it is painted from

}  // namespace engine::baker
