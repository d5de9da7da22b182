#pragma once
#include "engine/cameras/virtual_camera.h"
#include "framework/cinematics/base_camera.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

// Looks down on the board from the player's side, so that all of it can be seen between what lies on the screen.
class ExplorationScoutModeCamera final : public BaseCamera {
 public:
  static void Describe(TypeBuilder<ExplorationScoutModeCamera>& type);

  void FollowGameBoard(std::vector<Vec3> outline);  // points that are to be seen

  void SetFollowTarget(SceneObject* target) override { VirtualCamera_->Follow = target; }
  void SetLookTarget(SceneObject* target) override { VirtualCamera_->LookAt = target; }
  void AdjustFOV(float desiredFov, float duration) override;

  std::vector<ICinematicParticipant*> AdditionalParticipants() const override { return {}; }
  void CinematicStateChanged(const CinematicContext&) override {}
  void StartCinematicBindingControl(CinematicBindingTarget&) override { VirtualCamera_->SetEnabled(false); }
  void StopCinematicBindingControl(CinematicBindingTarget&) override { VirtualCamera_->SetEnabled(true); }

  void OnUpdate() override;

 private:
  void Frame(float aspect);

  Ref<VirtualCamera> VirtualCamera_;
  // Parts of the picture, from its lower left corner, that hold the board.
  // In wide windows, what is to be read and pressed lies on the right.
  Vec2 AreaMin_{0.06f, 0.25f}, AreaMax_{0.94f, 0.8f};

  float BesideWide_ = 0.56f;  // what is covered there, in heights of the picture
  float MinWide_ = 0.04f, MaxWide_ = 0.8f;  // parts of the height that hold the board then

  std::vector<Vec3> outline_;
  float aspect_ = 0;  // that it was framed for
};

}  // namespace Vantor::ExplorationScoutMode
