#pragma once
#include "engine/cameras/virtual_camera.h"
#include "framework/cinematics/base_camera.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

class GameBoardView;

// Looks down on the whole board and its goal.
class ExplorationScoutModeCamera final : public BaseCamera {
 public:
  static void Describe(TypeBuilder<ExplorationScoutModeCamera>& type);

  void FollowGameBoard(const GameBoardView& gameBoardView);
  void SetLookTargetsForBoard(const GameBoardView& gameBoardView);

  void SetFollowTarget(SceneObject* target) override { VirtualCamera_->Follow = target; }
  void SetLookTarget(SceneObject* target) override;  // also destroys the former target
  void AdjustFOV(float desiredFov, float duration) override;

  std::vector<ICinematicParticipant*> AdditionalParticipants() const override { return {}; }
  void CinematicStateChanged(const CinematicContext&) override {}
  void StartCinematicBindingControl(CinematicBindingTarget&) override { VirtualCamera_->SetEnabled(false); }
  void StopCinematicBindingControl(CinematicBindingTarget&) override { VirtualCamera_->SetEnabled(true); }

 private:
  Ref<VirtualCamera> VirtualCamera_;
};

}  // namespace Vantor::ExplorationScoutMode
