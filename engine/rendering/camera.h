#pragma once
#include <array>
#include <cstdint>

#include "engine/objects/component.h"
#include "engine/objects/layers.h"
#include "engine/rendering/view.h"

namespace engine {

enum class ClearMode : std::uint8_t { Sky, Colour, Depth, Nothing };

// Draws the scene from where its object stands, looking along the object's forward axis.
class Camera final : public Component {
 public:
  static void Describe(TypeBuilder<Camera>& type);
  static Camera* Main();  // the first active one tagged "MainCamera"; null when there is none

  float FieldOfView = 60;  // degrees, from the lower to the upper edge
  float Near = 0.3f, Far = 500;  // metres
  float OrthographicHeight = 0;  // metres; 0 gives perspective
  Vec2 AreaMin{0}, AreaMax{1};  // part of the screen that it fills, from the lower left corner
  Vec2 Middle{0.5f};  // where in that part the camera's forward axis appears
  int Order = -1000;  // cameras and canvases draw in rising order
  std::uint32_t Layers = ~(1u << Layer::Interface);  // one bit for each visible layer: all but the interface's
  std::array<float, 32> LayerDistances{};  // metres beyond which a layer is not drawn; 0: up to Far
  ClearMode Clear = ClearMode::Sky;
  Colour Background{0, 0, 0, 1};

  engine::View View() const;
  Vec3 ScreenPoint(Vec3 world) const;  // pixels from the lower left corner; z is the distance ahead

  void OnEnable() override;
  void OnDisable() override;
};

}  // namespace engine
