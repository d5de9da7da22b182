#include "game/runner/revive/save_me_respawn_point_drawer.h"

#include "framework/debug/debug_visualizer.h"
#include "framework/events/game_event_system.h"
#include "game/enemies/spawn_point.h"
#include "game/game_events.h"
#include "game/runner/runner_pawn.h"

namespace Vantor {

void SaveMeRespawnPointDrawer::Describe(TypeBuilder<SaveMeRespawnPointDrawer>& type) {
  type.Field("SpawnPointIsTooClose", &SaveMeRespawnPointDrawer::SpawnPointIsTooClose_)
      .Field("SpawnPointIsValid", &SaveMeRespawnPointDrawer::SpawnPointIsValid_)
      .Field("SpawnPointIsTooFar", &SaveMeRespawnPointDrawer::SpawnPointIsTooFar_);
}

void SaveMeRespawnPointDrawer::OnEnable() {
  GameEventSystem::ListenFor(GameEvents::Death, [this](const IGameEventData*) { Sort(); }).SetOwner(this);
}

void SaveMeRespawnPointDrawer::OnDisable() {
  GameEventSystem::StopListening(this);
  SpawnPointsToDraw_.clear();
}

void SaveMeRespawnPointDrawer::Sort() {
  const auto* const runner = Owner().FindInParents<RunnerPawn>();
  if (!runner) return;
  const ReviveSettings& settings = *runner->ReviveSettings;
  const auto mark = [this](const Enemies::SpawnPointSearch& search, Colour colour) {
    for (const auto& point : search.GetAll(false)) SpawnPointsToDraw_[point] = colour;
  };
  SpawnPointsToDraw_.clear();
  mark(Enemies::SpawnPointSearch(), SpawnPointIsTooClose_);
  Enemies::SpawnPointSearch search;
  mark(search.AddMinDistanceRequirement(settings.MinSearchDistance), SpawnPointIsTooFar_);
  mark(search.AddMaxDistanceRequirement(settings.MaxSearchDistance), SpawnPointIsValid_);
}

void SaveMeRespawnPointDrawer::OnUpdate() {
  constexpr float Radius = 0.5f;  // metres
  for (const auto& [point, colour] : SpawnPointsToDraw_) {
    auto& brush = DebugVisualizer::ThisFrame();
    brush.Color = colour;
    brush.Sphere(point->Position, Radius);
  }
}

}  // namespace Vantor
