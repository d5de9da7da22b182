#pragma once
#include "game/track/blueprints/track_blueprint_template.h"

namespace Ostrel::Nembra::RunnerMode {

// A line of berries, which lie on the road only during runs with a pet.
class PetFoodStringInfo final : public CoinStringInfo {
 public:
  using CoinStringInfo::CoinStringInfo;
  static void Describe(TypeBuilder<PetFoodStringInfo>& type) { type.Base<CoinStringInfo>(); }
  std::string CreateCoinGroup(const SceneObject& parent) const override;  // returns an empty id while no pet runs along
};

// Lays a line of berries on one copy of a stretch, and removes the berries that are left when the copy is destroyed.
class TrackBlueprintPetFoodString final : public Component {
 public:
  static void Describe(TypeBuilder<TrackBlueprintPetFoodString>& type);
  void Lay(PetFoodStringInfo line) { PetFoodString_ = std::move(line); }
  void OnStart() override { StartRoutine(LayWhenWanted()); }
  void OnDestroy() override;

 private:
  Routine LayWhenWanted();

  Ref<SceneObject> TemplateRoot_;  // the stretch in which the line's points lie; null: this object
  PetFoodStringInfo PetFoodString_;
  std::string InstancedPetFoodStringID_;
};

// The berries of a stretch.
class PetFoodStrings final : public IExtension {
 public:
  static void Describe(TypeBuilder<PetFoodStrings>& type) { type.Field("Lines", &PetFoodStrings::Lines); }
  void OnSegmentInstantiated(TrackBlueprintInstance& instance) override;

  std::vector<PetFoodStringInfo> Lines;
};

}  // namespace Ostrel::Nembra::RunnerMode
