#pragma once
#include <array>
#include <optional>
#include <string_view>

#include "engine/objects/component.h"
#include "engine/rendering/mesh_renderer.h"
#include "game/runner/body/tints/character_material_fx_collection.h"

namespace Vantor {

// Colours the meshes of a body by its conditions. Several callers may hold the same effect at once.
class CharacterMaterialFXController final : public Component {
 public:
  static void Describe(TypeBuilder<CharacterMaterialFXController>& type);

  // Unknown names do nothing. `duration` in seconds replaces the transition's own.
  void TransitionVFX(std::string_view transitionName, std::optional<float> durationOverride = {});
  // Jumps to the transition's end value and takes no hold.
  void TransitionVFXInstant(const CharFXTransitions& transitionData);
  Routine PlayFXForSeconds(std::string startFXTransitionName, std::string stopFXTransitionName, float duration);
  void StopAll();

  void OnCreate() override;
  void OnEnable() override { StopAll(); }
  void OnUpdate() override;

 private:
  struct Property {  // the strength or the blinking of one effect
    float Value = 0;
    int Holders = 0;
    const CharFXTransitions* Transition = nullptr;  // the running transition, or null
    float Elapsed = 0, Duration = 0;  // seconds

    void Advance(float deltaTime);
  };
  using State = std::array<Property, 2>;  // one effect's strength and blinking; the index is the FXPropertyType

  Property* Find(const CharFXTransitions& transition);  // null if the collection has no such effect
  void Show(Colour tint, Colour fresnel);

  std::vector<Ref<FigureRenderer>> meshesRef_;
  float blinkingSpeed_ = 2;  // times a second
  Ref<CharacterMaterialFXCollection> settings_;
  std::vector<State> states_;  // one for each effect of the collection, in its order
  Colour tint_{0, 0, 0, 0}, fresnel_{0, 0, 0, 0};  // colours that the meshes show now
};

}  // namespace Vantor
