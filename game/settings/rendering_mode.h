#pragma once
#include <cstdint>

namespace Vantor {

// Lets developers see one part of the lighting alone.
class RenderingMode {
 public:
  enum class Mode : std::uint8_t {
    RENDER_MODE_NORMAL,
    RENDER_MODE_UNLIT,
    RENDER_MODE_UV,  // this and the next two change nothing: meshes have no textures
    RENDER_MODE_U,
    RENDER_MODE_V,
    RENDER_MODE_DIRECT_LIGHTING,  // the sun
    RENDER_MODE_VERTEX_LIGHTING  // the baked shade
  };
  static Mode CurrentMode();
  static void SetCurrentMode(Mode mode);  // through the global shader keyword of the same name
};

}  // namespace Vantor
