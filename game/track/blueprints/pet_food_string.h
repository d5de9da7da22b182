#pragma once
#include "game/track/blueprints/track_blueprint_template.h"

namespace Ostrel::Nembra::RunnerMode {

// A line of berries. They lie there only for who runs with a pet.
class PetFoodStringInfo final : public CoinStringInfo {
 public:
  using CoinStringInfo::CoinStringInfo;
  std::string CreateCoinGroup(const SceneObject& parent) const override;  // empty as long as nobody wants berries
};

// Lays a line of berries on one copy of a stretch, and takes away what is left with it.
class TrackBlueprintPetFoodString final : public Component {
 public:
  void Lay(const PetFoodStringInfo& line) { PetFoodString_ = &line; }  // of the stretch, which outlives its copies
  void OnStart() override { StartRoutine(LayWhenWanted()); }
  void OnDestroy() override;

 private:
  Routine LayWhenWanted();

  const PetFoodStringInfo* PetFoodString_ = nullptr;
  std::string InstancedPetFoodStringID_;
};

// The berries of a stretch.
class PetFoodStrings final : public IExtension {
 public:
  void OnSegmentInstantiated(TrackBlueprintInstance& instance) override;

  std::vector<PetFoodStringInfo> Lines;
};

}  // namespace Ostrel::Nembra::RunnerMode
