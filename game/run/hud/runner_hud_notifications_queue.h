#pragma once
#include <deque>
#include <functional>
#include <limits>
#include <string>
#include <vector>

#include "engine/tweens/tween.h"
#include "engine/ui/rect_transform.h"
#include "framework/events/game_event_data.h"
#include "game/names.h"
#include "game/quests/quests_data.h"

namespace engine {
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace Vantor::UI {

// Metres between two notes about the distance, valid from StartingDistance on.
struct DistanceToDifference {
  float StartingDistance = 0;
  int Difference = 250;

  static void Describe(TypeBuilder<DistanceToDifference>& type);
};

// Explains a gift whose power cannot be guessed from its look. Shown once in a run.
struct GiftNote {
  int PowerID = 0;  // row of the powers table
  std::string Text;  // key in assets/texts
  bool IsTold = false;

  static void Describe(TypeBuilder<GiftNote>& type);
};

// Shows short notes, one after another, which slide in from above the picture: distances, heights, records, finished
// quests. All come, in the order in which they were raised. Only those about the chaser, gifts and hits come first, or
// not at all once it is too late for them.
class RunnerHUDNotificationsQueue final : public Component {
 public:
  static void Describe(TypeBuilder<RunnerHUDNotificationsQueue>& type);
  void ShowNotificationBanner(const std::string& text);
  // Takes the place of the current note. `isTold` becomes false again if the player could not read the warning.
  void ShowWarning(const std::string& text, bool& isTold);
  void ShowGoalProgress(const std::string& goalName, float goalProgress);  // 0 to 1
  void ShowQuestCompleted(const std::string& quest, Ref<Sprite> icon);
  bool PlayingNotificationSequence() const { return sequence_.Playing(); }
  Vec3 ContainerLocalPosition() const { return Container_->Owner().LocalPosition(); }
  int GetDistanceDifferenceFor(int distance) const;

  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

 private:
  struct WaitingNote {
    std::function<void()> Show;
    std::function<void()> OnRead{};  // called once the note has stood long enough to be read
    double LatestStart = std::numeric_limits<double>::infinity();  // game time after which the note is left out
    bool IsOfChaser = false;  // left out once a chase ends or begins
    bool* IsTold = nullptr;  // becomes false again if the note was dropped unread, so that a later event brings it
  };

  void OnDistanceChanged(float distance);
  void OnElevationChanged(const IGameEventData* data);
  void OnScoreChanged(float score);
  void OnEggCollected(const IGameEventData* data);
  void OnDangerChanged(const IGameEventData* data);
  void ForgetChaser();  // takes back all notes about him
  static bool IsTooLate(const WaitingNote& note);
  void LeaveOut(bool (*which)(const WaitingNote&));
  bool IsTooShortToRead() const;  // whether the latest note has stood too briefly
  void OnCoinMeterEmptied();
  void OnGiftTaken(const IGameEventData* data);
  void OnQuestCompleted(const services::Achievement& quest);
  static WaitingNote Note(SceneObject& banner, Label* label = nullptr, std::string text = {},
                          std::function<void()> fill = {});
  void Add(SceneObject& banner, Label* label = nullptr, std::string text = {}, std::function<void()> fill = {});
  static WaitingNote ForNow(WaitingNote note, double seconds = 1);  // dropped if it has not begun by then
  void AddForNow(WaitingNote note);
  void TakeBack();
  void Hide();
  void ShowNotification();

  Ref<RectTransform> Container_;
  float NotificationSlideInDuration_ = 0.3f, NotificationShowDuration_ = 2;  // seconds
  float HidingSpotSafetyMargin_ = 200;  // canvas units above the picture's upper edge, where notes are hidden
  Ref<SceneObject> NotificationBanner_, RunDistanceBanner_, ElevationBanner_, HighScoreBanner_, DangerBanner_,
      EggBanner_, QuestBanner_, GoalWidget_;
  Ref<Label> NotificationText_, RunDistanceText_, ElevationText_, DangerText_, QuestName_, GoalProgressText_;
  Ref<Image> QuestIcon_, GoalProgressFill_;
  Ref<Quests::QuestsData> QuestsData_;
  std::vector<DistanceToDifference> DistanceSettings_;
  std::vector<GiftNote> GiftNotes_;
  int ElevationChangeToShowNotification_ = 10;  // a height counts half its metres

  std::deque<WaitingNote> waiting_;
  Sequence sequence_;
  WaitingNote latest_;  // shown again if it was interrupted too early
  double latestSince_ = 0;  // game time at which the latest note appeared
  Vec2 place_{};  // position of visible notes
  int distanceToShowNext_ = 0, lastElevationShown_ = 0;
  int previousHighScore_ = 0;  // 0 if there was none, or once it is beaten
  bool isMeterExplained_ = false;
  double heartLostAt_ = -1;  // game time
  // Each is shown once in a run.
  bool isChaserNamed_ = false, isHuntWithoutHitNamed_ = false, isRageExplained_ = false, isEndExplained_ = false;
};

}  // namespace Vantor::UI
