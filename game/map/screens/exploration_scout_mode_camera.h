#pragma once
#include "engine/cameras/virtual_camera.h"
#include "framework/cinematics/base_camera.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

// Looks down on the board from the player's side. The camera keeps a distance at which the whole board fits between the
// parts of the screen.
class ExplorationScoutModeCamera final : public BaseCamera {
 public:
  static void Describe(TypeBuilder<ExplorationScoutModeCamera>& type);

  void FollowGameBoard(std::vector<Vec3> outline);  // points that must be visible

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
  // Area of the picture that holds the board, as shares from the lower left corner. In wide windows texts and buttons
  // are at the right, and the three fields below apply.
  Vec2 AreaMin_{0.06f, 0.25f}, AreaMax_{0.94f, 0.8f};

  float BesideWide_ = 0.56f;  // width of the covered area at the right, as a share of the picture's height
  float MinWide_ = 0.04f, MaxWide_ = 0.8f;  // lower and upper edge of the area in wide windows

  std::vector<Vec3> outline_;
  float aspect_ = 0;  // aspect ratio for which the camera was placed
};

}  // namespace Vantor::ExplorationScoutMode
