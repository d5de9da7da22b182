#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/particle_system.h"
#include "engine/rendering/picture_effects.h"

namespace samples {

// Shows tints, materials, particle bursts and effects over the whole picture.
class EffectsShow final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<EffectsShow>& type);
  void OnStart() override;
  void OnUpdate() override;

 private:
  void ColourCrystals();
  void FadeGlass();
  engine::Routine HitAgainAndAgain();

  engine::Ref<engine::SceneObject> Crystals_;  // each child gets its own colour and height
  engine::Ref<engine::MeshRenderer> Glass_;
  engine::Ref<engine::FigureRenderer> Figure_;  // flashes when hit, and has an outline while it recovers
  engine::Ref<engine::Material> Outline_;
  std::vector<engine::Ref<engine::ParticleSystem>> Bursts_;  // played in turn
  engine::Ref<engine::PictureEffects> Picture_;  // darkens with each hit
  float SecondsBetweenHits_ = 2.5f;
};

}  // namespace samples
