#pragma once
#include "framework/effects/fx.h"
#include "game/runner_pawn_collidable.h"
#include "game/track/obstacles/ethereal/ethereal_manager.h"
#include "game/track/parts/part_template.h"

namespace Ostrel::Nembra::RunnerMode {

// An ethereal bridge over a hole, or a ramp. Its look brings its own colliders, so none are made for it.
class EtherealPartTemplate final : public PartTemplate {
 public:
  void LookInstanceComplete(SceneObject&, PartInstance&, const std::vector<PartColliderCreator*>*,
                            TrackSegment&) const override {}
};

// A bridge or ramp that is an outline until a power shows it. It carries a runner who lands on it and lets him through
// from below and, depending on PhaseThreshold, from the side.
class EtherealSurface final : public Component, public IEtherealSurface, public IRunnerPawnCollidable {
 public:
  static void Describe(TypeBuilder<EtherealSurface>& type);
  void CheckContent(const Reader& reader) const;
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

  Ref<SceneObject> Body_;  // solid; active while the surface is shown
  Ref<SceneObject> Outline_;  // active while the surface is hidden
  Ref<GameCore::FX> FX_;  // plays while the surface is shown. For ramps its name must contain "Ramp"
  float PhaseThreshold_ = -1;  // -1: lets the runner through from the front; 0: from all sides
};

}  // namespace Ostrel::Nembra::RunnerMode
