/*
 * Sets the layers of one music source to full or silent. Events of speed and danger set their own
 * lists of layers, while a routine that lasts as long as the component resets these for each run
 * and follows the lands.
 */
#include "game/sound/running_music.h"

#include "framework/events/game_event_system.h"
#include "game/game_events.h"
#include "game/track/follow_lands.h"

namespace Vantor {

void RunningMusic::Land::Describe(TypeBuilder<Land>& type) {
  type.Field("Theme", &Land::Theme).Field("Layer", &Land::Layer);
}
void RunningMusic::Describe(TypeBuilder<RunningMusic>& type) {
  type.Field("Music", &RunningMusic::Music_)
      .Field("Lands", &RunningMusic::Lands_)
      .Field("SpeedLayers", &RunningMusic::SpeedLayers_)
      .Field("ChaseLayers", &RunningMusic::ChaseLayers_);
}

void RunningMusic::OnStart() {
  ListenForLayers(GameEvents::RunSpeedTierChanged, SpeedLayers_);
  ListenForLayers(GameEvents::DangerLevelChanged, ChaseLayers_);
  StartRoutine(FollowTheRoad());
}

// The event's total is the number of layers that play.
void RunningMusic::ListenForLayers(int event, std::vector<int> layers) {
  const auto play = [this, layers](float count) {
    // With layers 3, 4 and 5, a count of 2 turns on 3 and 4 and silences 5.
    for (std::size_t i = 0; i < layers.size(); ++i)
      Music_->SetLayer(layers[i], count > static_cast<float>(i) ? 1 : 0);
  };
  GameEvents::Listen(event, play, this);
}

// Each run has its own TrackSystem.
Routine RunningMusic::FollowTheRoad() {
  for (;;) {
    co_await Until([] { return RoadOfTheRun() != nullptr; });
    // Clears what the last run's events have left on.
    for (const int layer : SpeedLayers_) Music_->SetLayer(layer, 0);
    for (const int layer : ChaseLayers_) Music_->SetLayer(layer, 0);
    co_await FollowLands(this, &RunningMusic::ShowLand);
    // Without this wait the loop could begin again on the same road.
    co_await Until([] { return !RoadOfTheRun(); });
  }
}

void RunningMusic::ShowLand(Ref<SegmentTheme> theme) {
  const AssetLink<SegmentTheme> here(AddressOf(*theme));
  for (const Land& land : Lands_) Music_->SetLayer(land.Layer, land.Theme == here ? 1 : 0);
}

}  // namespace Vantor
