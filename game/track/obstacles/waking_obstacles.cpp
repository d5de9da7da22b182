/*
 * Sets up obstacles that wait until the runner is near and then play an animation or start to
 * move. Each set-up looks for the components it needs in the look, and falls back to adding them
 * to the animator's object with a log entry. The proximity component then holds the distance and
 * calls its listeners. A look with neither the component nor an animator ends the set-up with an
 * exception.
 */
#include "game/track/obstacles/waking_obstacles.h"

#include "engine/animation/animator.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"

namespace Ostrel::Nembra::RunnerMode {

void TriggerAtDistanceObstaclePartTemplate::Describe(TypeBuilder<TriggerAtDistanceObstaclePartTemplate>& type) {
  type.Base<ObstaclePartTemplate>().Field("ActivationDistance",
                                          &TriggerAtDistanceObstaclePartTemplate::ActivationDistance_);
}
void AdvancingObstaclePartTemplate::Describe(TypeBuilder<AdvancingObstaclePartTemplate>& type) {
  type.Base<TriggerAtDistanceObstaclePartTemplate>().Field("Speed", &AdvancingObstaclePartTemplate::Speed_);
}

void TriggerAtDistanceObstaclePartTemplate::SetUpObstacleData(SceneObject& look, const PartInstance& part) const {
  ObstaclePartTemplate::SetUpObstacleData(look, part);
  // This also works for a component that the search has only just added.
  FindProximityComponentOnStyledObject(look).SetActivationDistance(ActivationDistance_);
}

// Returns the look's animator, to which a missing component is added; throws InvalidArgument without one.
static Animator& AnimatorOf(SceneObject& look, const std::string& complaint) {
  auto* const animator = look.FindInChildren<Animator>();
  if (!animator) throw InvalidArgument(complaint, "styledObject");
  return *animator;
}

ActivateOnPawnProximity& TriggerAtDistanceObstaclePartTemplate::FindProximityComponentOnStyledObject(
    SceneObject& look) {
  // A component that is already there is returned as it stands. It gets no listener here, so the
  // look itself must say what its activation does.
  if (auto* const found = look.FindInChildren<ActivateOnPawnProximity>()) return *found;
  const std::string complaint = look.Name() + " is missing the necessary ActivateOnPawnProximity component";
  Animator& animator = AnimatorOf(look, complaint);
  LogWarning(complaint, &look);
  auto& added = animator.Owner().Add<ActivateOnPawnProximity>();
  // Only the added component is wired to the animator. The lambda keeps a reference to the
  // animator, which sits on the same object.
  added.OnActivation.Add(&animator, [&animator] { animator.SetTrigger("ActivationDistanceReached"); });
  return added;
}

void AdvancingObstaclePartTemplate::OverrideCollidersTo(SceneObject& look,
                                                        const std::vector<PartColliderCreator*>* creators) const {
  // The colliders go on the moving part and not on the root of the look, or they would stay behind
  // when it advances.
  PartTemplate::OverrideCollidersTo(GetMoveForwardsOnObstacle(look).Owner(), creators);
}

void AdvancingObstaclePartTemplate::SetUpObstacleData(SceneObject& look, const PartInstance& part) const {
  MoveForwardsIndefinitely& moving = GetMoveForwardsOnObstacle(look);
  // Negative, because the obstacle comes towards the runner, against Forward. FarthestMove uses
  // the same direction.
  moving.SetSpeed(-Speed_);
  ActivateOnPawnProximity& proximity = FindProximityComponentOnStyledObject(look);
  proximity.SetActivationDistance(ActivationDistance_);
  // Setting up the same look again must not add a second call of Play.
  proximity.AddListenerNoDuplicates(&moving, &MoveForwardsIndefinitely::Play);
  // Skips the direct base class, whose work is done above, because the obstacle data belongs on
  // the moving object while the proximity component may sit elsewhere in the look.
  ObstaclePartTemplate::SetUpObstacleData(moving.Owner(), part);
}

Vec3 AdvancingObstaclePartTemplate::FarthestMove() const {
  constexpr float SlowestRunner = 10;  // metres a second; the slower the runner, the more time the obstacle has
  // Runner and obstacle close the distance together, so they meet after distance / (runner +
  // obstacle) seconds. With the defaults of 20 m and 1 m/s that is 20 / 11 = 1.82 s, in which the
  // obstacle moves 1.82 m.
  return -Forward * (ActivationDistance_ * Speed_ / (SlowestRunner + Speed_));
}

MoveForwardsIndefinitely& AdvancingObstaclePartTemplate::GetMoveForwardsOnObstacle(SceneObject& look) {
  if (auto* const found = look.FindInChildren<MoveForwardsIndefinitely>(Which::All)) {
    // A look whose moving part starts switched off could not advance otherwise.
    found->Owner().SetActive(true);
    return *found;
  }
  const std::string complaint = look.Name() + " is missing the necessary MoveForwardsIndefinitely component";
  Animator& animator = AnimatorOf(look, complaint);
  LogError(complaint + ". Component added to Animator object by default.", &look);
  return animator.Owner().Add<MoveForwardsIndefinitely>();
}

}  // namespace Ostrel::Nembra::RunnerMode
