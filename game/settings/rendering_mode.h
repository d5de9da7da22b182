#pragma once
#include <cstdint>

namespace Vantor {

// Shows developers one part of the light alone.
class RenderingMode {
 public:
  enum class Mode : std::uint8_t {
    RENDER_MODE_NORMAL,
    RENDER_MODE_UNLIT,
    RENDER_MODE_UV,  // nothing is to be seen of these three: what stands in the world has no texture
    RENDER_MODE_U,
    RENDER_MODE_V,
    RENDER_MODE_DIRECT_LIGHTING,  // the sun
    RENDER_MODE_VERTEX_LIGHTING  // the baked shade
  };
  static Mode CurrentMode();
  static void SetCurrentMode(Mode mode);  // switches the global keyword of that name
};

}  // namespace Vantor
