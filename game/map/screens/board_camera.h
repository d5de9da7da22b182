/*
 * Aims a virtual camera at a board through a group of weighted targets, made from the board's
 * corners and its goal. The view of the board is a template parameter, so any type with the two
 * getters used here will do. What the camera follows is set separately from what it looks at.
 */
#pragma once
#include "engine/cameras/target_group.h"
#include "engine/cameras/virtual_camera.h"
#include "engine/objects/world.h"
#include "framework/cinematics/base_camera.h"
#include "game/names.h"

namespace Vantor::ExplorationScoutMode {

// Looks at the middle of a board and its goal.
class BoardCamera : public BaseCamera {
 public:
  static void Describe(TypeBuilder<BoardCamera>& type);

  template <class BoardView>
  void SetLookTargetsForBoard(const BoardView& gameBoardView) {
    SceneObject& target = engine::world->Create("LookAt", &Owner());
    SetLookTarget(&target);
    auto& group = target.Add<engine::TargetGroup>();
    const auto add = [&group](const auto& cell, float weight) {
      group.Members.push_back({.Target = &cell.Owner(), .Weight = weight, .Radius = cell.CellScale()});
    };
    for (const auto& corner : gameBoardView.GetCorners()) add(*corner, 1);
    // Weighs less than a corner: with four corners, the goal would have 0.6 of 4.6, or about 13
    // percent of the total.
    add(gameBoardView.GetGrandVorholdCellView(), 0.6f);
  }

  void SetFollowTarget(SceneObject* target) override { VirtualCamera_->Follow = target; }
  void SetLookTarget(SceneObject* target) override;  // also destroys the former target
  void AdjustFOV(float desiredFov, float duration) override;

  std::vector<ICinematicParticipant*> AdditionalParticipants() const override { return {}; }
  void CinematicStateChanged(const CinematicContext&) override {}
  // Start and stop are not counted: a single stop enables the camera again, however many starts
  // came before.
  void StartCinematicBindingControl(CinematicBindingTarget&) override { VirtualCamera_->SetEnabled(false); }
  void StopCinematicBindingControl(CinematicBindingTarget&) override { VirtualCamera_->SetEnabled(true); }

 private:
  Ref<VirtualCamera> VirtualCamera_;
};

}  // namespace Vantor::ExplorationScoutMode
