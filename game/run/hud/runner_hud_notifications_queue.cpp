#include "game/run/hud/runner_hud_notifications_queue.h"

#include <cstdlib>

#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/ui/label.h"
#include "engine/ui/text/texts.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "game/game_events.h"
#include "game/run/flow/past_runs.h"
#include "game/runner/elevation_event_provider.h"

namespace Vantor::UI {

using Queue = RunnerHUDNotificationsQueue;

void DistanceToDifference::Describe(TypeBuilder<DistanceToDifference>& type) {
  type.Field("StartingDistance", &DistanceToDifference::StartingDistance)
      .Field("Difference", &DistanceToDifference::Difference);
}

void Queue::Describe(TypeBuilder<Queue>& type) {
  type.Field("Container", &Queue::Container_)
      .Field("NotificationSlideInDuration", &Queue::NotificationSlideInDuration_)
      .Field("NotificationShowDuration", &Queue::NotificationShowDuration_)
      .Field("HidingSpotSafetyMargin", &Queue::HidingSpotSafetyMargin_)
      .Field("NotificationBanner", &Queue::NotificationBanner_)
      .Field("NotificationText", &Queue::NotificationText_)
      .Field("RunDistanceBanner", &Queue::RunDistanceBanner_)
      .Field("RunDistanceText", &Queue::RunDistanceText_)
      .Field("ElevationBanner", &Queue::ElevationBanner_)
      .Field("ElevationText", &Queue::ElevationText_)
      .Field("HighScoreBanner", &Queue::HighScoreBanner_)
      .Field("DistanceSettings", &Queue::DistanceSettings_)
      .Field("ElevationChangeToShowNotification", &Queue::ElevationChangeToShowNotification_);
}

// ---- what is worth a note ----

void Queue::OnStart() {
  place_ = Container_->AnchoredPosition();
  Container_->SetAnchoredPosition({place_.x, HidingSpotSafetyMargin_});
  distanceToShowNext_ = GetDistanceDifferenceFor(0);
  previousHighScore_ = HighScore::Get();
  // Once: the screen is hidden and shown again during a run.
  GameEventSystem::ListenFor(GameEvents::RunDistanceChanged, this, &Queue::OnDistanceChanged);
  GameEventSystem::ListenFor(GameEvents::ElevationChanged, this, &Queue::OnElevationChanged);
  GameEventSystem::ListenFor(CoreEvents::GainScore, this, &Queue::OnScoreChanged);
  GameEventSystem::ListenFor(GameEvents::PetEggCollected, this, &Queue::OnEggCollected);
}

static int TotalOf(const IGameEventData* data) {
  const auto* const value = dynamic_cast<const IGameEventData::IValueProvider*>(data);
  return value ? ToInt32(value->Total()) : 0;
}

// The latest entry that begins no later counts.
int Queue::GetDistanceDifferenceFor(int distance) const {
  constexpr int Usual = 250;
  if (DistanceSettings_.empty()) return Usual;
  const DistanceToDifference* best = &DistanceSettings_.front();
  for (const DistanceToDifference& entry : DistanceSettings_) {
    const bool begun = entry.StartingDistance <= static_cast<float>(distance);
    if (begun && entry.StartingDistance >= best->StartingDistance) best = &entry;
  }
  return best->Difference;
}

void Queue::OnDistanceChanged(const IGameEventData* data) {
  if (distanceToShowNext_ <= 0 || TotalOf(data) < distanceToShowNext_) return;
  Add(*RunDistanceBanner_, RunDistanceText_.Get(), Format("{0:N0} m", distanceToShowNext_));
  distanceToShowNext_ += GetDistanceDifferenceFor(distanceToShowNext_);
}

void Queue::OnElevationChanged(const IGameEventData* data) {
  const auto* const heights = dynamic_cast<const ElevationEventArgs*>(data);
  const int step = ElevationChangeToShowNotification_;
  if (!heights || step <= 0) return;
  const int height = static_cast<int>(heights->CurrentElevation);
  if (std::abs(height - lastElevationShown_) < step) return;
  lastElevationShown_ = height / step * step;
  if (lastElevationShown_ == 0) return;  // where it began
  Add(*ElevationBanner_, ElevationText_.Get(),
      Format(texts->Find(height > 0 ? "Run_MetresUp" : "Run_MetresDown"), std::abs(lastElevationShown_)));
}

void Queue::OnScoreChanged(const IGameEventData* data) {
  if (previousHighScore_ < 1 || TotalOf(data) <= previousHighScore_) return;
  previousHighScore_ = 0;
  Add(*HighScoreBanner_);
}

void Queue::OnEggCollected(const IGameEventData*) { ShowNotificationBanner(texts->Find("Run_PetEgg")); }

void Queue::ShowNotificationBanner(const std::string& text) {
  Add(*NotificationBanner_, NotificationText_.Get(), text);
}

// ---- one after another ----

void Queue::Add(SceneObject& banner, Label* label, std::string text) {
  waiting_.push_back([banner = Ref(&banner), label = Ref(label), text = std::move(text)] {
    if (label) label->SetText(text);
    banner->SetActive(true);
  });
  ShowNotification();
}

void Queue::ShowNotification() {
  if (sequence_.Playing() || waiting_.empty()) return;
  for (const Ref<SceneObject>& banner : {NotificationBanner_, RunDistanceBanner_, ElevationBanner_, HighScoreBanner_}) {
    banner->SetActive(false);
  }
  const auto show = std::move(waiting_.front());
  waiting_.pop_front();
  show();
  constexpr float Gap = 1;  // seconds between two notes
  sequence_ = StartSequence(this);
  sequence_.Append(MoveTo(*Container_, place_, NotificationSlideInDuration_))
      .AppendInterval(NotificationShowDuration_)
      .Append(MoveTo(*Container_, {place_.x, HidingSpotSafetyMargin_}, NotificationSlideInDuration_))
      .AppendInterval(Gap)
      .OnComplete([this] { ShowNotification(); });
}

}  // namespace Vantor::UI
