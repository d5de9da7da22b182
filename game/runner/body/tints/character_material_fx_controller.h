#pragma once
#include <array>
#include <optional>
#include <string_view>

#include "engine/objects/component.h"
#include "engine/rendering/mesh_renderer.h"
#include "game/runner/body/tints/character_material_fx_collection.h"

namespace Vantor {

// Shows the condition of a body by colouring it. Several may hold the same effect on at once.
class CharacterMaterialFXController final : public Component {
 public:
  static void Describe(TypeBuilder<CharacterMaterialFXController>& type);

  // Names that the collection lacks do nothing. Seconds replace the transition's own.
  void TransitionVFX(std::string_view transitionName, std::optional<float> durationOverride = {});
  void TransitionVFXInstant(const CharFXTransitions& transitionData);  // its end, without holding anything
  Routine PlayFXForSeconds(std::string startFXTransitionName, std::string stopFXTransitionName, float duration);
  void StopAll();

  void OnCreate() override;
  void OnEnable() override { StopAll(); }
  void OnUpdate() override;

 private:
  struct Property {  // of an effect
    float Value = 0;
    int Holders = 0;
    const CharFXTransitions* Transition = nullptr;  // the latest, while it goes on
    float Elapsed = 0, Duration = 0;  // seconds

    void Advance(float deltaTime);
  };
  using State = std::array<Property, 2>;  // by FXPropertyType

  Property* Find(const CharFXTransitions& transition);  // null for an effect that the collection lacks
  void Show(Colour tint, Colour fresnel);

  std::vector<Ref<FigureRenderer>> meshesRef_;
  float blinkingSpeed_ = 2;  // times a second
  Ref<CharacterMaterialFXCollection> settings_;
  std::vector<State> states_;  // of the collection's effects, in its order
  Colour tint_{0, 0, 0, 0}, fresnel_{0, 0, 0, 0};  // as the meshes show them
};

}  // namespace Vantor
