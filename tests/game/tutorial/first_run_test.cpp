/*
 * Plays whole first runs with simulated swipes and clicks and checks that the lessons teach, wait,
 * pause and end as they should. SetUp goes from the title straight into the run. Learns then
 * drives most tests: frame by frame it plays the swipe in hand, notes the gesture that the overlay
 * shows, sets off a mishap that is due and answers the gesture after a delay, until a condition
 * holds. A test fills Mishaps or WayAtFirst before that call and reads Shown or the runner's
 * hearts after it. The rascal at the end does without Learns and swipes at random.
 */
#include <functional>
#include <map>

#include "engine/input/input.h"
#include "engine/input/input_script.h"
#include "engine/math/random.h"
#include "engine/rendering/camera.h"
#include "engine/ui/canvas_group.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/part_of.h"
#include "game/account/account_level_service.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/layer_masks.h"
#include "game/perks/choice/perk_option_widget.h"
#include "game/run/hud/runner_hud_notifications_queue.h"
#include "game/startup/title_menu.h"
#include "game/track/blueprints/track_segment.h"
#include "game/tutorial/ftue_highlight_overlay.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/widgets/choosing_frame.h"
#include "run/flow/whole_run.h"

namespace Vantor::FTUE {
namespace {

// The first run of a new player, who knows only what the lessons show.
struct FirstRun : WholeRun {
  void SetUp() override {
    LeaveTitle();
    ASSERT_TRUE(Comes([] { return RunnerGameLifetime::Active() && RunnerGameLifetime::Active()->IsRunning(); }));
  }
  void LeaveTitle() {
    ASSERT_TRUE(Comes([] { return scenes->Active().Name() == "Title" && !Service<ISceneLoader>().IsLoading(); }));
    ExplorationController::SkipFirstBootIntro = true;
    Tap(Vec2(1, 1));  // his device has a touchscreen
    scenes->FindAny<Expo::TitleMenu>()->Owner().FindInChildren<Button>()->Click();
  }
  // The name is cut at the first bracket: "left(Clone)" gives "left". Without a bracket find
  // returns npos and the whole name is kept; with no child the answer is empty.
  static std::string ShownGesture() {
    const SceneObject* const shown = FTUEHighlightOverlay::Instance()->Owner().Child("Gesture")->Child(0);
    return shown ? shown->Name().substr(0, shown->Name().find('(')) : "";
  }
  void Answer(const std::string& gesture) {
    if (gesture == "tap")
      return scenes->FindAny<PerkChoice::PerkOptionWidget>()->Owner().FindInChildren<Button>()->Click();
    // Only loads the swipe, dropping one that is still under way. It is played when Learns next
    // runs, so an answer given outside Learns takes effect there.
    hand_ = InputScript::Read("0 swipe " + gesture);
  }
  static bool IsOver() { return !FTUEManager::Find()->IsRunning(); }  // all lessons
  static std::function<bool()> Runs(float metres) {
    return [metres] { return Runner().TotalDistanceRan() > metres; };
  }
  static std::function<bool()> Sees(std::string gesture) {
    return [gesture] { return ShownGesture() == gesture; };
  }
  // Does what the finger shows, `delay` seconds later.
  bool Learns(double delay, std::function<bool()> until = &IsOver) {
    std::string last;
    double shownAt = 0;
    return Comes(
        [&] {
          // Real time, because the lessons stop the game's own time while they wait.
          hand_.Play(*input, *touchscreen, Time::Real());
          const std::string gesture = ShownGesture();
          // Stores the new gesture and compares the old one, so a gesture is noted when it appears
          // and not again while it stays. The same one shown twice is noted twice only if another
          // or none came between.
          if (std::exchange(last, gesture) != gesture) {
            shownAt = Time::Real();
            if (!gesture.empty()) Shown += gesture + " ";
          }
          const bool answers = !gesture.empty() && hand_.Finished();
          // The map is sorted by metres, so the first entry is the next due, and at most one is
          // run per frame. It is taken out before it is called and so happens once; the extracted
          // node lives until the call is over.
          if (!Mishaps.empty() && Runner().TotalDistanceRan() > Mishaps.begin()->first)
            Mishaps.extract(Mishaps.begin()).mapped()();
          if (answers && Time::Real() - shownAt > delay) {
            Answer(WayAtFirst.empty() ? gesture : std::exchange(WayAtFirst, ""));
            // Puts the start a second ahead: with a delay of 0.3 a gesture that stays is answered
            // again after 1.3 seconds, while a new one starts the count afresh.
            shownAt = Time::Real() + 1;
          }
          return until();
        },
        240);
  }
  static int Hearts() { return Runner().Health().HitPointsRemaining(); }

  std::map<float, std::function<void()>> Mishaps;  // called at these metres of the run
  std::string WayAtFirst;  // chosen at the first fork, whatever the finger shows
  std::string Shown;

 private:
  InputScript hand_;
};

struct FirstRunOfPupil : FirstRun, testing::WithParamInterface<double> {};
INSTANTIATE_TEST_SUITE_P(After, FirstRunOfPupil, testing::Values(0.3, 1, 3));

TEST_P(FirstRunOfPupil, TeachesEachMoveAndCostsNoHeart) {
  const int hearts = Hearts();
  ASSERT_TRUE(Learns(GetParam()));
  EXPECT_EQ(Shown, "left right up down down down tap ");
  EXPECT_GE(Hearts(), hearts);
  EXPECT_TRUE(FTUEManager::SequenceAlreadyCompleted("firstRunFTUE"));
  EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(FirstRun, StandsStillUntilThePupilActs) {
  ASSERT_TRUE(Comes([] { return Time::Scale() == 0; }, 60));
  // Thirty seconds without an answer must not set the time going again. The "up" after that is
  // played by the first frames of Learns, while the lesson waits for another swipe.
  Game.Run(30);
  EXPECT_EQ(Time::Scale(), 0);
  Answer("up");
  ASSERT_TRUE(Learns(0.3)) << "only the swipe that is shown counts";
}

TEST_F(FirstRun, GivesAPupilWhoAlreadyJumpsOnlyTheHint) {
  std::vector<std::string> hints;
  Mishaps[188.5f] = [this] { Answer("up"); };
  // Looks at three places after the early jump. Where the time is slowed or stopped, the entry is
  // "stands still", which the expectation does not accept.
  for (const float metres : {191.5f, 194.f, 196.f}) {
    Mishaps[metres] = [&] { hints.push_back(Time::Scale() == 1 ? ShownGesture() : "stands still"); };
  }
  ASSERT_TRUE(Learns(1));
  EXPECT_THAT(hints, testing::Each("up"));
}

TEST_F(FirstRun, TeachesToSlideIntoGuardsAlsoWhenTheGiftIsLeft) {
  Mishaps[313] = [this] { Answer("left"); };
  ASSERT_TRUE(Learns(0.3));
  EXPECT_EQ(Shown, "left right up down down down tap ");
}

TEST_F(FirstRun, TeachesTheSameWhenAMagnetGathersTheCoins) {
  constexpr int Magnet = 5;
  Mishaps[313] = [] { Runner().ActivatePowerWithID(Magnet); };
  ASSERT_TRUE(Learns(0.3));
  EXPECT_EQ(Shown, "left right up down down down tap ");
}

TEST_F(FirstRun, CostsNoHeartWhenTheSlideIsTaughtInTheAir) {
  Mishaps[378] = [this] { Answer("up"); };
  int lost = 0;
  // Counts the losses as they happen, so a heart lost and won back still shows, which a comparison
  // of Hearts() would miss.
  Runner().OnHeartLose.Add(&Runner(), [&] { ++lost; });
  ASSERT_TRUE(Learns(0.3));
  EXPECT_EQ(lost, 0);
}

TEST_F(FirstRun, PointsAtACardOnceItCanBeTaken) {
  const auto canBeTaken = [] {
    return scenes->FindAny<PerkChoice::PerkOptionWidget>()->Body().FindInChildren<Button>()->IsInteractable();
  };
  const auto& hand = PartOf<engine::CanvasGroup>(FTUEHighlightOverlay::Instance()->Owner());
  // Comes back in the frame in which the tap first shows. The delay has not passed by then, so the
  // card is not yet taken.
  ASSERT_TRUE(Learns(0.3, Sees("tap")));
  ASSERT_TRUE(Comes(canBeTaken));
  Game.Frames(1);
  EXPECT_EQ(hand.Alpha(), 1);
}

TEST_F(FirstRun, PointsAtNoCardOnceOneIsTaken) {
  ASSERT_TRUE(Learns(0.3, Sees("tap")));
  Answer("tap");
  Game.Frames(5);
  EXPECT_EQ(ShownGesture(), "");
  EXPECT_TRUE(RunnerGameLifetime::Active()->InPerkChoiceMoment()) << "the cards still move";
}

TEST_F(FirstRun, LetsThePupilPassTheFirstBlockOnEitherSide) {
  int lost = 0;
  Runner().OnHeartLose.Add(&Runner(), [&] { ++lost; });
  // The finger first shows "left", but this answers "right" once; the second gesture then becomes
  // "left" where it is otherwise "right".
  WayAtFirst = "right";
  ASSERT_TRUE(Learns(0.3));
  EXPECT_EQ(Shown, "left left up down down down tap ") << "from there the way back leads to the left";
  EXPECT_EQ(lost, 0);
}

struct SeenNotes {
  int Frames = 0;
  float FarthestBoard = 0;  // metres from the runner to a board whose middle lay under a note
};

// Another note comes after each.
Routine WatchNotes(Ref<UI::RunnerHUDNotificationsQueue> notes, SeenNotes* seen) {
  // Waits in the loop's own step, so that each continue below also passes a frame; a wait at the
  // end of the body would be skipped and the loop would spin without end.
  for (;; co_await NextFrame()) {
    if (!notes->PlayingNotificationSequence()) notes->ShowNotificationBanner("The Gharrow gives up");
    const SceneObject& note = *notes->Owner().Child("NotificationBanner");
    if (!note.ActiveInScene()) continue;
    ++seen->Frames;
    const auto corners = note.Find<RectTransform>()->WorldCorners();
    const Ref<TrackSegment> here = RunnerGameLifetime::Active()->GetCurrentTrackSegment();
    std::vector<Ref<TrackSegment>> road = here->NextSegments();
    road.push_back(here);
    for (const Ref<TrackSegment>& stretch : road) {
      for (const Ref<SceneObject>& look : stretch->GetLookGameObjects()) {
        const SceneObject* const board = look ? look->Child("Board") : nullptr;
        if (!board) continue;
        // The viewport point is a share of the screen: times the screen size it can be compared
        // with the corners, of which 0 holds the lower and 2 the higher bounds. A point behind the
        // camera can also land inside them, hence the check of z.
        const Vec3 share = Camera::Main()->View().ViewportPoint(board->Position());
        const Vec2 at = Vec2(share) * ui->ScreenSize();
        const bool isCovered = at.x > corners[0].x && at.x < corners[2].x && at.y > corners[0].y && at.y < corners[2].y;
        if (share.z > 0 && isCovered)
          seen->FarthestBoard = std::max(
              seen->FarthestBoard, Distance(board->Position(), RunnerGameLifetime::Active()->ActivePawn()->Position()));
      }
    }
  }
}

TEST_F(FirstRun, ShowsNotesWhereTheyCoverNoBoardThatIsStillRead) {
  SeenNotes seen;
  auto& notes = *scenes->FindAny<UI::RunnerHUDNotificationsQueue>();
  notes.StartRoutine(WatchNotes(&notes, &seen));
  ASSERT_TRUE(Learns(0.3));
  // Proves that notes were seen at all; otherwise a farthest board of 0 would pass the next check
  // without meaning anything.
  EXPECT_GT(seen.Frames, 600);
  EXPECT_LT(seen.FarthestBoard, 8) << "it is still being read";
}

struct FirstRunBesideTheMiddle : FirstRun, testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Lane, FirstRunBesideTheMiddle, testing::Values("left", "right"));

TEST_P(FirstRunBesideTheMiddle, CostsNoHeartIfThePlayerObeys) {
  Mishaps[198] = [this] { Answer(GetParam()); };
  constexpr float lastLesson = 480;  // metres; from there on no lesson helps
  std::vector<float> lost;
  // Keeps the metres and not just a count, so a failure tells where on the road the heart went.
  Runner().OnHeartLose.Add(&Runner(), [&] {
    if (Runner().TotalDistanceRan() < lastLesson) lost.push_back(Runner().TotalDistanceRan());
  });
  ASSERT_TRUE(Learns(0.3));
  EXPECT_THAT(lost, testing::IsEmpty());
}

TEST_F(FirstRun, TeachesEachMoveAlsoAfterFalls) {
  for (const float metres : {108, 153, 248, 263, 278}) Mishaps[metres] = [this] { Fall(); };
  ASSERT_TRUE(Learns(0.3));
  EXPECT_EQ(Shown, "left right up down down down tap ");
  // An entry left over would mean that one of the five falls did not take place.
  EXPECT_TRUE(Mishaps.empty());
}

TEST_F(FirstRun, HasRoadBehindTheRunnerAfterEachFall) {
  for (const float metres : {108, 153, 208, 263}) {
    ASSERT_TRUE(Learns(0.3, Runs(metres)));
    const Vec3 fell = Runner().Position();
    Fall();
    const Vec3 up = Runner().Position();
    ASSERT_GT(Distance(fell, up), 5) << "put back";
    // Three more falls, two frames apart, must lead to the same place; if each went one stretch
    // further back, the distance would grow past 1.
    for (int again = 0; again < 3; ++again) {
      Game.Frames(2);
      Fall();
    }
    EXPECT_LT(Distance(Runner().Position(), up), 1) << "not to the stretch before";
    for (const float behind : {2, 4, 6, 8}) {
      // Starts one Up above the runner's height, at 2, 4, 6 and 8 behind him, and looks 3 down for
      // solid ground; triggers do not count as road.
      const Vec3 place = up - Runner().Owner().Forward() * behind + Up;
      EXPECT_TRUE(RayCast(place, -Up, 3, LayerMasks::Ground, Triggers::Ignore).Collider) << metres << ", " << behind;
    }
  }
}

TEST_F(FirstRun, CannotBeLeftInItsFirstStep) { EXPECT_TRUE(FTUEManager::Find()->HideEndRun); }

TEST_F(FirstRun, GoesOnWithItsLessonAfterAPause) {
  ASSERT_TRUE(Comes([] { return ShownGesture() == "left"; }, 30));
  Game.Run(2);
  RunnerGameLifetime::Active()->OnApplicationFocus(false);
  ASSERT_TRUE(Comes([] { return View<UI::PauseMenu>() && View<UI::PauseMenu>()->Shown(); }));
  EXPECT_FALSE(View<UI::PauseMenu>()->Owner().Child("PausePanel/Others/EndRunButton")->ActiveItself());
  Game.Run(20);
  EXPECT_EQ(ShownGesture(), "left") << "the pause does not count as waiting";
  Press(*View<UI::PauseMenu>(), "PausePanel/ResumeButton");
  ASSERT_TRUE(Comes([] { return !View<UI::PauseMenu>(); }));
  EXPECT_TRUE(Learns(0.3));
}

TEST_F(FirstRun, BeginsAgainWhenTheGameEndsInALessonAndIsNeverTaughtTwice) {
  ASSERT_TRUE(Learns(0.3, Sees("right")));
  Game.Restart();
  SetUp();
  // Still holds "left right " from the run that was broken off.
  Shown.clear();
  ASSERT_TRUE(Learns(0.3));
  EXPECT_THAT(Shown, testing::StartsWith("left right up"));
  Game.Restart();
  // Not SetUp, which waits for a run: with the lessons done, the title leads to the hub.
  LeaveTitle();
  EXPECT_TRUE(HubComes()) << "the player decides when he runs";
  EXPECT_FALSE(FTUEManager::Find()->IsRunning());
}

TEST_F(FirstRun, LetsThePlayerSkipItsLessonsTheSecondTime) {
  // Returns null when a wait fails, because an ASSERT cannot leave a lambda that returns a value;
  // the callers assert the button instead.
  const auto wayOut = [this]() -> SceneObject* {  // of a lesson, during a pause
    if (!Comes([] { return ShownGesture() == "left"; }, 60)) return nullptr;
    Game.Run(2);
    RunnerGameLifetime::Active()->OnApplicationFocus(false);
    if (!Comes([] { return View<UI::PauseMenu>() && View<UI::PauseMenu>()->Shown(); })) return nullptr;
    return View<UI::PauseMenu>()->Owner().Child("PausePanel/Others/SkipLessonsButton");
  };
  const SceneObject* button = wayOut();
  ASSERT_TRUE(button);
  EXPECT_FALSE(button->ActiveItself()) << "he has not seen them yet";
  Game.Restart();
  SetUp();
  button = wayOut();
  ASSERT_TRUE(button && button->ActiveInScene());
  Press(*View<UI::PauseMenu>(), "PausePanel/Others/SkipLessonsButton");
  ASSERT_TRUE(Comes([] { return !View<UI::PauseMenu>(); }));
  EXPECT_TRUE(FTUEManager::SequenceAlreadyCompleted("firstRunFTUE"));
  EXPECT_EQ(Time::Scale(), 1);
  const int hearts = Hearts();
  Game.Run(1);
  EXPECT_EQ(Hearts(), hearts) << "he has no time to see the block";
  const float here = Runner().TotalDistanceRan();
  EXPECT_TRUE(Comes([&] { return Runner().TotalDistanceRan() > here + 10; }, 5)) << "the run goes on";
  EXPECT_EQ(ShownGesture(), "");

  const auto experience = [] { return Service<AccountLevel::AccountLevelService>().PlayerAccumulatedExperience(); };
  const int before = experience();
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp)) << "the lessons protect him no more";
  Press(*View<UI::SaveMePopup>(), "PopupRoot/Others/EndRunButton");
  ASSERT_TRUE(ResultComes());
  EXPECT_TRUE(Comes([&] { return experience() > before; }));
  Press(*View<UI::EndGameView>(), "MenuButton");
  ASSERT_TRUE(HubComes()) << "the player decides when he runs";
}

TEST_F(FirstRun, LeavesNothingBehindWhenItEndsInALesson) {
  ASSERT_TRUE(Comes([] { return ShownGesture() == "left"; }, 30));
  Game.Run(2);
  // Calls the handler itself, since the button that ends a run is hidden in this step.
  RunnerGameLifetime::Active()->HandlePauseMenuExitButtonClicked();
  ASSERT_TRUE(ResultComes());
  EXPECT_EQ(ShownGesture(), "");
  Press(*View<UI::EndGameView>(), "MenuButton");
  ASSERT_TRUE(HubComes());
  EXPECT_FALSE(FTUEManager::Find()->IsRunning());
  ASSERT_TRUE(RunComes());
  EXPECT_EQ(Time::Scale(), 1);
}

// A new player who swipes at random, falls, and leaves the game now and then.
struct FirstRunOfRascal : FirstRun, testing::WithParamInterface<int> {
  static bool IsPaused() { return Service<ITimeScaleManager>().IsPaused(); }
  // Lets a swipe finish before it makes the next, with a gap of 0.1 to 1.6 seconds: 0.5 from Unit
  // gives 0.85.
  void WipeAbout() {
    hand_.Play(*input, *touchscreen, Time::Real());
    if (!hand_.Finished() || Time::Real() < next_) return;
    constexpr const char* ways[] = {"left", "right", "up", "down"};
    hand_ = InputScript::Read(std::string("0 swipe ") + ways[chance_.Below(4)]);
    next_ = Time::Real() + 0.1 + 1.5 * chance_.Unit();
  }
  // Falls and lost focus each come about once in ten seconds outside a pause; once the menu is
  // shown, it is left after about one second.
  void HaveBadLuck() {
    if (!IsPaused() && Happens(0.1)) Fall();
    if (!IsPaused() && Happens(0.1)) world->RaiseFocus(false);
    UI::PauseMenu* const menu = View<UI::PauseMenu>();
    if (!menu || !menu->Shown() || !Happens(1)) return;
    world->RaiseFocus(true);
    Press(*menu, "PausePanel/ResumeButton");
  }
  void ChooseCard() {
    if (scenes->FindAny<PerkChoice::PerkOptionWidget>() && Happens(1)) Answer("tap");
  }

 private:
  // The chance for one frame at 60 frames a second: 0.1 gives 1 in 600, so about once in ten
  // seconds. It is meant to be asked once a frame, or things come more often.
  bool Happens(double timesASecond) { return chance_.Unit() < timesASecond / 60; }
  engine::Random chance_{GetParam()};
  InputScript hand_;
  double next_ = 0;  // real time of the next swipe
};
INSTANTIATE_TEST_SUITE_P(WithSeed, FirstRunOfRascal, testing::Values(0, 8, 21));

TEST_P(FirstRunOfRascal, NeverStandsStillForLong) {
  int still = 0, longest = 0;  // frames without progress
  const auto isOver = [&] {
    WipeAbout();
    HaveBadLuck();
    ChooseCard();
    // A pause or moving time sets the count to 0, so longest is the longest unbroken wait in a
    // lesson. The limit of 12 * 60 is 720 frames, or 12 seconds at 60 a second.
    still = Time::Scale() == 0 && !IsPaused() ? still + 1 : 0;
    longest = std::max(longest, still);
    return FTUEManager::SequenceAlreadyCompleted("firstRunFTUE");  // he may fall for good before it says farewell
  };
  EXPECT_TRUE(Comes(isOver, 300));
  EXPECT_LT(longest, 12 * 60);
}

}  // namespace
}  // namespace Vantor::FTUE
