#pragma once
#include <cstdint>

namespace Vantor {

// Lets developers see one part of the lighting alone.
class RenderingMode {
 public:
  enum class Mode : std::uint8_t {
    RENDER_MODE_NORMAL,
    RENDER_MODE_UNLIT,
    RENDER_MODE_UV,  // this mode and the next two change nothing, because meshes have no textures
    RENDER_MODE_U,
    RENDER_MODE_V,
    RENDER_MODE_DIRECT_LIGHTING,  // only the light of the sun
    RENDER_MODE_VERTEX_LIGHTING  // only the baked shade
  };
  static Mode CurrentMode();
  static void SetCurrentMode(Mode mode);  // sets the global shader keyword of the same name
};

}  // namespace Vantor
