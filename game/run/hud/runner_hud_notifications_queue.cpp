/*
 * Shows notes about a run one after another in a container that slides into view and out again.
 * Handlers of game events build a WaitingNote and put it at the back of waiting_, or at the front
 * if it is urgent. ShowNotification takes the first one into latest_ and plays its sequence, whose
 * end calls ShowNotification again. A note can have a latest start, a flag that is cleared if it
 * is dropped unread, and a callback for when it was read. Interrupting a note goes through
 * TakeBack or Hide, after which somebody has to call ShowNotification to go on.
 */
#include "game/run/hud/runner_hud_notifications_queue.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/text/texts.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/account/records/past_runs.h"
#include "game/coin_meter.h"
#include "game/game_events.h"
#include "game/guards/chaser/chaser_gameplay_manager.h"
#include "game/quests/quest_properties.h"
#include "game/runner/events/elevation_event_provider.h"
#include "game/runner/events/power_collected_event_data.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/tutorial/ftue_manager.h"

namespace Vantor::UI {

using Queue = RunnerHUDNotificationsQueue;

using CustomMetaData::CustomMetaDataSystem;

static constexpr const char* MeterExplained = "meterExplained";  // record of the account

void DistanceToDifference::Describe(TypeBuilder<DistanceToDifference>& type) {
  type.Field("StartingDistance", &DistanceToDifference::StartingDistance)
      .Field("Difference", &DistanceToDifference::Difference);
}

void GiftNote::Describe(TypeBuilder<GiftNote>& type) {
  type.Field("PowerID", &GiftNote::PowerID).Field("Text", &GiftNote::Text);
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
      .Field("DangerBanner", &Queue::DangerBanner_)
      .Field("DangerText", &Queue::DangerText_)
      .Field("EggBanner", &Queue::EggBanner_)
      .Field("QuestBanner", &Queue::QuestBanner_)
      .Field("QuestName", &Queue::QuestName_)
      .Field("QuestIcon", &Queue::QuestIcon_)
      .Field("QuestsData", &Queue::QuestsData_)
      .Field("GoalWidget", &Queue::GoalWidget_)
      .Field("GoalProgressText", &Queue::GoalProgressText_)
      .Field("GoalProgressFill", &Queue::GoalProgressFill_)
      .Field("DistanceSettings", &Queue::DistanceSettings_)
      .Field("GiftNotes", &Queue::GiftNotes_)
      .Field("ElevationChangeToShowNotification", &Queue::ElevationChangeToShowNotification_);
}

// ---- events with a note ----

void Queue::OnCreate() {
  if (!Container_) {
    LogError("RunnerHUDNotificationsQueue '_Container' is null, this should not happen, ui state may be incorrect now.",
             this);
    return SetEnabled(false);
  }
  // The place where notes are visible. It must be read before the first Hide moves the container
  // away.
  place_ = Container_->AnchoredPosition();
}

void Queue::OnStart() {
  distanceToShowNext_ = GetDistanceDifferenceFor(0);
  // Kept from the start, as the score to beat in this run.
  previousHighScore_ = HighScore.Get();
  // Not in OnEnable, which runs each time that the run's display comes back.
  GameEvents::Listen(
      GameEvents::RunDistanceChanged, [this](float distance) { OnDistanceChanged(distance); }, this);
  GameEventSystem::ListenFor(GameEvents::ElevationChanged, this, &Queue::OnElevationChanged);
  GameEvents::Listen(
      CoreEvents::GainScore, [this](float score) { OnScoreChanged(score); }, this);
  GameEventSystem::ListenFor(GameEvents::PetEggCollected, this, &Queue::OnEggCollected);
  GameEventSystem::ListenFor(GameEvents::CollectPowerUp, this, &Queue::OnGiftTaken);
  const auto* const records = CustomMetaDataSystem::Instance();
  isMeterExplained_ = records && records->GetInt(MeterExplained) > 0;
  // In each of the first ten runs the notes explain the chaser, because many of these runs end without a chase.
  isChaserNamed_ = isRageExplained_ = isEndExplained_ = FinishedRuns() >= 10;
  if (auto* const meter = ServiceLocator::Find<ICoinMeter>())
    meter->OnDamageReceived.Add(this, &Queue::OnCoinMeterEmptied);
  if (auto* const runner = IRunnerGameLifetime::ActiveInstancePawn()) {
    // The event brings the key of a talent's name, which is looked up as well and put into the
    // sentence.
    runner->OnHitDodged.Add(this, [this](const char* talent) {
      const std::string words = Format(texts->Find("Run_Dodged"), texts->Find(talent));
      AddForNow(Note(*NotificationBanner_, NotificationText_.Get(), words));
    });
  }
  // Listeners run in the order they registered: a lost heart has to come before the danger that it raises.
  GameEvents::Listen(
      GameEvents::HeartsLost, [this](float) { heartLostAt_ = Time::Now(); }, this);
  GameEventSystem::ListenFor(GameEvents::DangerLevelChanged, this, &Queue::OnDangerChanged);
  if (auto* const quests = ServiceLocator::Find<Quests::DailyQuestsService>())
    quests->OnQuestCompletedEvent.Add(this, &Queue::OnQuestCompleted);
}

// The run's display is switched off while the player chooses a perk.
void Queue::OnEnable() {
  // Puts the container out of sight even if no note waits. A note that OnDisable took back unread
  // is first in line again.
  Hide();
  ShowNotification();
}
void Queue::OnDisable() { TakeBack(); }

// Uses the last entry whose StartingDistance is reached.
int Queue::GetDistanceDifferenceFor(int distance) const {
  constexpr int Usual = 250;
  if (DistanceSettings_.empty()) return Usual;
  const DistanceToDifference* best = &DistanceSettings_.front();
  // With entries of 250 from 0 and 500 from 1000, a distance of 750 gives 250 and one of 1000
  // gives 500. The marks are then 250, 500, 750, 1000, 1500.
  for (const DistanceToDifference& entry : DistanceSettings_) {
    const bool begun = entry.StartingDistance <= static_cast<float>(distance);
    if (begun && entry.StartingDistance >= best->StartingDistance) best = &entry;
  }
  return best->Difference;
}

static bool AreLessonsRunning() {
  const auto* const lessons = FTUE::FTUEManager::Find();
  return lessons && lessons->IsRunning();
}

void Queue::OnDistanceChanged(float distance) {
  // A mark of 0 or less means no distance notes. One call shows one mark at most; after a jump
  // across several, the next events catch up.
  if (distanceToShowNext_ <= 0 || ToInt32(distance) < distanceToShowNext_) return;
  Add(*RunDistanceBanner_, RunDistanceText_.Get(), Format("{0}m", distanceToShowNext_));
  distanceToShowNext_ += GetDistanceDifferenceFor(distanceToShowNext_);
}

void Queue::OnElevationChanged(const IGameEventData* data) {
  const int step = ElevationChangeToShowNotification_;
  if (step <= 0) return;
  // Half of the elevation is shown as metres, so 260 becomes 130.
  const int height = static_cast<int>(dynamic_cast<const ElevationEventArgs&>(*data).CurrentElevation * 0.5f);
  if (std::abs(height - lastElevationShown_) < step) return;
  // Rounded towards zero to a multiple of the step. With a step of 50, a height of 130 shows 100,
  // and the next note comes at 150 or at 50.
  lastElevationShown_ = height / step * step;
  Add(*ElevationBanner_, ElevationText_.Get(), Format("{0}m", lastElevationShown_));
}

void Queue::OnScoreChanged(float score) {
  // Below 1 there is no earlier score to beat, or the note was already shown, since the next line
  // sets 0. Equalling the old score is enough.
  if (previousHighScore_ < 1 || ToInt32(score) < previousHighScore_) return;
  previousHighScore_ = 0;
  Add(*HighScoreBanner_);
}

// The danger also ends when the runner was caught and revived. The chaser has then left without giving up, and gets no
// note.
static bool WasCaught() {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  const Ref<Enemies::ChaserEnemyBehaviour> chaser = run && run->Chaser() ? run->Chaser()->Chaser() : nullptr;
  return chaser && chaser->CurrentMovementMode() == Enemies::ChaserEnemyBehaviour::MovementMode::Idle;
}

// The first note says who hunts the runner and what helps. Later ones say what the second level brings, and that the
// hunt is over. The first note also comes when stretches or guards begin a hunt without a hit, which would seem to have
// no reason.
void Queue::OnDangerChanged(const IGameEventData* data) {
  const auto& danger = dynamic_cast<const IGameEventData::IValueProvider&>(*data);
  const float level = danger.Total();
  // The change equals the total only if the level was 0 before: 0 to 1 begins a hunt, 1 to 2
  // doesn't.
  const bool begins = level > 0 && danger.ValueChange() == level;
  const auto note = [this](const char* text, bool& isTold) {
    WaitingNote words = Note(*DangerBanner_, DangerText_.Get(), texts->Find(text));
    words.IsOfChaser = true;
    words.IsTold = &isTold;
    return words;
  };
  // This and ForgetChaser can clear flags of notes that nobody read, so both must run before the
  // flags are tested below.
  LeaveOut(&IsTooLate);
  if (begins || level == 0) ForgetChaser();
  // Only a heart lost at this very time counts as the cause of the hunt.
  const bool isWithoutHit = begins && heartLostAt_ != Time::Now();
  // The exchange marks the note as told when it is queued, which keeps it from being queued twice.
  // It comes after the check of the change, so a falling danger doesn't use it up.
  if (danger.ValueChange() > 0 && !std::exchange(isChaserNamed_, true)) {
    // If this hunt began without a hit, the note now covers that case too. After a hit, a later
    // hunt without one still gets its own.
    isHuntWithoutHitNamed_ = isWithoutHit;
    // Puts an unread note back at the front first, so that the new one lands ahead of it.
    TakeBack();
    waiting_.push_front(ForNow(note("Run_Danger", isChaserNamed_)));
  } else if (isWithoutHit && !std::exchange(isHuntWithoutHitNamed_, true)) {
    AddForNow(note("Run_Danger", isHuntWithoutHitNamed_));
  } else if (level >= 2 && !std::exchange(isRageExplained_, true)) {
    waiting_.push_back(note("Run_DangerGrows", isRageExplained_));
  } else if (level == 0 && isChaserNamed_ && !std::exchange(isEndExplained_, true) && !WasCaught()) {
    waiting_.push_back(ForNow(note("Run_Safe", isEndExplained_)));
  }
  // Needed even if no note was added, because ForgetChaser may have stopped the current one while
  // others wait.
  ShowNotification();
}

void Queue::ForgetChaser() {
  // latest_ keeps its content after its sequence has ended, so it only counts while that plays.
  if (latest_.IsOfChaser && sequence_.Playing()) {
    if (latest_.IsTold && IsTooShortToRead()) *latest_.IsTold = false;
    Hide();
  }
  LeaveOut([](const WaitingNote& note) { return note.IsOfChaser; });
}

bool Queue::IsTooLate(const WaitingNote& note) { return Time::Now() > note.LatestStart; }

void Queue::LeaveOut(bool (*which)(const WaitingNote&)) {
  std::erase_if(waiting_, [which](const WaitingNote& note) {
    const bool isOut = which(note);
    // The flag was set when the note was queued. Cleared, it lets a later event bring the note
    // again.
    if (isOut && note.IsTold) *note.IsTold = false;
    return isOut;
  });
}

// Explained at a hit that has no note about the chaser: some seconds later, it would seem to speak of something else.
void Queue::OnCoinMeterEmptied() {
  const bool isBeingRead = latest_.OnRead && sequence_.Playing();
  // Waits until the chaser has been named, so that two explanations don't compete for the same
  // hit.
  if (isMeterExplained_ || isBeingRead || !isChaserNamed_ || AreLessonsRunning()) return;
  WaitingNote note = Note(*NotificationBanner_, NotificationText_.Get(), texts->Find("Run_KeystoneDims"));
  // Recorded only once the note was read. If it is dropped before that, the next hit can bring it
  // again.
  note.OnRead = [this] {
    isMeterExplained_ = true;
    if (auto* const records = CustomMetaDataSystem::Instance()) records->SetInt(MeterExplained, 1);
  };
  AddForNow(std::move(note));
}

void Queue::OnEggCollected(const IGameEventData*) { Add(*EggBanner_); }

void Queue::OnGiftTaken(const IGameEventData* data) {
  const int power = dynamic_cast<const PowerCollectedEventData&>(*data).CollectedPowerID;
  const auto note = std::ranges::find(GiftNotes_, power, &GiftNote::PowerID);
  // Gifts without an entry are skipped, and the others get their note once.
  if (note == GiftNotes_.end() || std::exchange(note->IsTold, true)) return;
  // Before other notes, and soon or not at all, since the gift works only for some seconds.
  constexpr double OneNote = 4;  // seconds that the note shown now may still take
  WaitingNote words = ForNow(Note(*NotificationBanner_, NotificationText_.Get(), texts->Find(note->Text)), OneNote);
  words.IsTold = &note->IsTold;
  waiting_.push_front(std::move(words));
  ShowNotification();
}

void Queue::OnQuestCompleted(const services::Achievement& quest) {
  ShowQuestCompleted(Quests::GetDescription(quest), QuestsData_->GetIconFor(quest));
}

void Queue::ShowNotificationBanner(const std::string& text) {
  Add(*NotificationBanner_, NotificationText_.Get(), text);
}

void Queue::ShowWarning(const std::string& text, bool& isTold) {
  // Has to come before the erasing: an interrupted warning with the same flag goes back into
  // waiting_ and is found there.
  TakeBack();
  std::erase_if(waiting_, [&](const WaitingNote& note) { return note.IsTold == &isTold; });  // the new one replaces it
  WaitingNote warning = ForNow(Note(*NotificationBanner_, NotificationText_.Get(), text));
  // The note keeps the address of the flag, which therefore has to live as long as the note can
  // wait or be shown.
  warning.IsTold = &isTold;
  waiting_.push_front(std::move(warning));
  ShowNotification();
}

void Queue::ShowGoalProgress(const std::string& goalName, float goalProgress) {
  // The fill is copied now but set only when the note's turn comes, so a note still on the screen
  // keeps its own progress.
  Add(*GoalWidget_, GoalProgressText_.Get(), goalName, [=, this] { GoalProgressFill_->SetFillAmount(goalProgress); });
}

void Queue::ShowQuestCompleted(const std::string& quest, Ref<Sprite> icon) {
  Add(*QuestBanner_, QuestName_.Get(), quest, [=, this] { QuestIcon_->SetSprite(icon); });
}

// ---- one after another ----

bool Queue::IsTooShortToRead() const {
  const bool isExplanation = latest_.OnRead || latest_.IsTold;  // longer than other notes, and shown only once
  const double secondsToRead = isExplanation ? NotificationShowDuration_ : 1;
  // Counted from the start of the slide. An ordinary note stopped after 0.6 seconds comes back,
  // one stopped after 1.5 doesn't.
  return Time::Now() - latestSince_ < secondsToRead;
}

// Ends the current note. If it was visible too briefly to be read, it is shown again later.
void Queue::TakeBack() {
  if (!sequence_.Playing()) return;
  if (IsTooShortToRead()) {
    // The note keeps its latest start, so one with a time limit can still be dropped before its
    // second turn.
    waiting_.push_front(std::move(latest_));
  } else if (latest_.OnRead) {
    // The killed sequence won't reach its end, where this would otherwise be called.
    latest_.OnRead();
  }
  sequence_.Kill();
}

void Queue::Hide() {
  // Comes first, or a running slide would move the container back into view.
  sequence_.Kill();
  Container_->SetAnchoredPosition({place_.x, HidingSpotSafetyMargin_});
}

Queue::WaitingNote Queue::Note(SceneObject& banner, Label* label, std::string text, std::function<void()> fill) {
  // Nothing changes on the screen yet: banner and text are set when the note is shown, since
  // earlier notes may use the same label.
  return {[banner = Ref(&banner), label = Ref(label), text = std::move(text), fill = std::move(fill)] {
    if (label) label->SetText(text);
    if (fill) fill();
    banner->SetActive(true);
  }};
}

void Queue::Add(SceneObject& banner, Label* label, std::string text, std::function<void()> fill) {
  waiting_.push_back(Note(banner, label, std::move(text), std::move(fill)));
  ShowNotification();
}

Queue::WaitingNote Queue::ForNow(WaitingNote note, double seconds) {
  // Limits when the note may start, not how long it stays.
  note.LatestStart = Time::Now() + seconds;
  return note;
}

void Queue::AddForNow(WaitingNote note) {
  waiting_.push_back(ForNow(std::move(note)));
  ShowNotification();
}

void Queue::ShowNotification() {
  // Nothing is lost by returning here: the end of the current sequence or the next OnEnable calls
  // this again.
  if (sequence_.Playing() || !ActiveAndEnabled()) return;
  LeaveOut(&IsTooLate);
  if (waiting_.empty()) return;
  // The banners share the container, so the one of the last note has to go before Show turns on
  // its own.
  Container_->Owner().EachChild([](SceneObject& banner) { banner.SetActive(false); });
  latest_ = std::move(waiting_.front());
  latestSince_ = Time::Now();
  waiting_.pop_front();
  latest_.Show();
  // Sets the start of the slide. It also kills sequence_, so it has to run before the new one is
  // created.
  Hide();
  constexpr float Gap = 1;  // seconds between two notes
  sequence_ = StartSequence(this);
  // The gap belongs to the sequence, so a note that arrives during it waits as well. With a slide
  // of 0.5 and a show time of 3 seconds, one note takes 5.
  sequence_.Append(MoveTo(*Container_, place_, NotificationSlideInDuration_))
      .AppendInterval(NotificationShowDuration_)
      .Append(MoveTo(*Container_, {place_.x, HidingSpotSafetyMargin_}, NotificationSlideInDuration_))
      .AppendInterval(Gap)
      .OnComplete([this] {
        // Must run before ShowNotification, which replaces latest_ with the next note.
        if (latest_.OnRead) latest_.OnRead();
        ShowNotification();
      });
}

}  // namespace Vantor::UI
