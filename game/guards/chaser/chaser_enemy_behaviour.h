#pragma once
#include "engine/animation/animator.h"
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "framework/events/game_event_data.h"
#include "game/names.h"

namespace Vantor::Enemies {

class ChaserGameplayManager;

// The Great Gharrow: gallops behind the runner while the danger is high, and never strikes.
class ChaserEnemyBehaviour final : public Component {
 public:
  enum class MovementMode { Idle, Arriving, Departing, EnemyVictory };

  static void Describe(TypeBuilder<ChaserEnemyBehaviour>& type);
  void BeginChase(const ChaserGameplayManager& chase);
  void Retreat();  // the runner leaves it behind
  void HandlePlayerDeath();  // it has won
  void HideInstant();  // until the next chase
  void HandleDangerLevelChange(int change, int level);
  MovementMode CurrentMovementMode() const { return mode_; }

  // What sounds and effects hang on; it moves by itself.
  Event<> StartArriving, StartDeparting, Alert, BeginRageMode, EndRageMode, Victory;
  Event<> LaneChangeAny, LaneChangeLeft, LaneChangeRight;
  Event<int> OnDangerLevelChange;  // stars

  void OnUpdate() override;

 private:
  void TriggerLookBack();  // the runner does
  void Show(std::string_view trigger);
  void Follow(float seconds);
  void Glance();
  float Nearness() const;  // 0: out of sight, 1: level with the runner
  float SideWithRoom() const;
  void TakeSide(float side);  // at once
  void LookAtRunner();
  Vec3 PlaceBehind(Vec3 ahead) const;  // metres from the runner

  Ref<SceneObject> Tramples_;  // a volume that clears its way beside the runner; may be null
  Ref<SceneObject> ShadowAhead_;  // tells of it while it follows outside the picture; may be null
  Ref<Animator> animator_;  // null: it has no body
  int glanceLayer_ = -1;
  const ChaserGameplayManager* chase_ = nullptr;  // outlives it
  MovementMode mode_ = MovementMode::Idle;
  bool isRaging_ = false;
  float side_ = 0;  // on which it draws level
  float crossing_ = 0;  // from one side to the other: where it is by now
  double lastLaneChange_ = 0, alertedAt_ = -1000;  // seconds of game time
};

}  // namespace Vantor::Enemies
