#pragma once
#include "framework/effects/fx.h"
#include "game/runner_pawn_collidable.h"
#include "game/track/obstacles/ethereal/ethereal_manager.h"
#include "game/track/parts/part_template.h"

namespace Ostrel::Nembra::RunnerMode {

// A sleeping bridge over a hole, or a ramp. Its look keeps the colliders that it was made with.
class EtherealPartTemplate final : public PartTemplate {
 public:
  void LookInstanceComplete(SceneObject&, PartInstance&, const std::vector<PartColliderCreator*>*,
                            TrackSegment&) const override {}
};

// What sleeps until a power wakes it. It only carries who lands on it: from below and from the side one gets through.
class EtherealSurface final : public Component, public IEtherealSurface, public IRunnerPawnCollidable {
 public:
  static void Describe(TypeBuilder<EtherealSurface>& type);
  void OnEnable() override;
  void OnDisable() override;

  Vec3 Position() const override { return Owner().Position(); }
  void Show() override;
  void Hide() override;
  bool IsRamp() const override;

  bool BlocksLaneChanging() const override { return true; }
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;
  void HandlePawnColliderExited(IRunnerPawn& pawn) override;

 private:
  Routine Register();
  void Wake(bool on);
  void SetSolid(bool on);

  Ref<SceneObject> Body_;  // carries, while it is awake
  Ref<SceneObject> Outline_;  // seen while it sleeps; may be null
  Ref<GameCore::FX> FX_;  // plays while it is awake; may be null. Of a ramp, its name says "Ramp"
  float PhaseThreshold_ = -1;  // -1: who runs against its front gets through; 0: whoever comes from any side
};

}  // namespace Ostrel::Nembra::RunnerMode
