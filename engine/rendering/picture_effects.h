#pragma once
#include <optional>

#include "engine/objects/component.h"
#include "engine/rendering/material.h"

namespace engine {

struct Vignette {  // the picture's edges fade to a colour
  static void Describe(TypeBuilder<Vignette>& type);
  float Intensity = 0.3f;  // 0 to 1
  engine::Colour Colour{0, 0, 0, 1};
};
struct FilmGrain {
  static void Describe(TypeBuilder<FilmGrain>& type);
  float Intensity = 0.1f;  // 0 to 1
};
struct ColourMix {  // each shown colour as a mix: parts of red, green and blue, and a constant
  static void Describe(TypeBuilder<ColourMix>& type);
  Vec4 Red{1, 0, 0, 0}, Green{0, 1, 0, 0}, Blue{0, 0, 1, 0};
};

// Changes the finished picture of the world, below the interface. Effects without any strength cost nothing.
class PictureEffects final : public Component {
 public:
  static void Describe(TypeBuilder<PictureEffects>& type);

  std::optional<engine::Vignette> Vignette;
  std::optional<FilmGrain> Grain;
  std::optional<ColourMix> Mix;

  void OnDisable() override;
  void OnLateUpdate() override;

 private:
  Owned<Material> pass_;  // null while there is nothing to do
};

}  // namespace engine
