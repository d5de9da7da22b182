#pragma once
#include "framework/events/game_event_data.h"
#include "game/track/obstacles/obstacle.h"

namespace Ostrel::Nembra::RunnerMode {

class RunnerPawn;

// An obstacle that the runner has jumped over or slid under lies behind him.
class ObstacleAvoidedGameEventData final : public IGameEventData, public IGameEventData::IValueProvider {
 public:
  ObstacleAvoidedGameEventData(int eventID, Ref<const PartTemplate> obstacle)
      : ObstaclePartTemplate(obstacle), eventID_(eventID) {}

  int EventID() const override { return eventID_; }
  float ValueChange() const override { return 1; }
  float Total() const override { return 0; }

  Ref<const PartTemplate> ObstaclePartTemplate;  // the obstacle's kind

 private:
  int eventID_;
};

// Remembers the obstacle above or below the runner, and reports it once it lies behind him.
class DodgedObstacle {
 public:
  explicit DodgedObstacle(Vec3 direction) : direction_(direction) {}
  bool IsTracked() const { return static_cast<bool>(tracked_); }
  void Look(const RunnerPawn& runner, float distance, int gameEvent, const Event<>& leftBehind);

 private:
  Vec3 direction_;  // direction from the runner to the obstacle
  Ref<Obstacle> tracked_;
};

}  // namespace Ostrel::Nembra::RunnerMode
