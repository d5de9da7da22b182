#include "engine/input/input.h"
#include "engine/input/input_script.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/startup/title_menu.h"
#include "game/tutorial/ftue_highlight_overlay.h"
#include "game/tutorial/ftue_manager.h"
#include "run/flow/whole_run.h"

namespace Vantor::FTUE {
namespace {

// Somebody who has never run, and does what the finger shows, so many seconds later. Below 0 he never does.
struct FirstRun : WholeRun {
  void SetUp() override {
    ASSERT_TRUE(Comes([] { return scenes->Active().Name() == "Title" && !Service<ISceneLoader>().IsLoading(); }));
    CustomMetaData::CustomMetaDataSystem::Instance()->SetInt("firstRunFTUE", 0);
    FTUEManager::Find()->SetFTUECollection(assets->Find<FTUECollectionData>("tutorial/default"));
    ExplorationController::SkipFirstBootIntro = true;
    scenes->FindAny<Expo::TitleMenu>()->Owner().FindInChildren<Button>()->Click();
  }
  static bool Runs() { return RunnerGameLifetime::Active() && RunnerGameLifetime::Active()->IsRunning(); }
  static std::string ShownGesture() {
    const SceneObject* const shown = FTUEHighlightOverlay::Instance()->Owner().Child("Gesture")->Child(0);
    return shown ? shown->Name().substr(0, shown->Name().find('(')) : "";
  }
  // True once the lesson is over.
  bool Learns(double delay) {
    double shownSince = -1;
    InputScript hand;
    std::string last;
    return Comes(
        [&] {
          hand.Play(*input, *touchscreen, Time::Real());
          const std::string gesture = ShownGesture();
          if (gesture != last) {
            shownSince = Time::Real();
            last = gesture;
            if (!gesture.empty())
              std::cout << Runner().TotalDistanceRan() << " m: " << gesture << ", " << Hearts() << " hearts\n";
          }
          if (!gesture.empty() && delay >= 0 && hand.Finished() && Time::Real() - shownSince > delay) {
            hand = InputScript::Read("0 swipe " + gesture);
            shownSince = Time::Real() + 1;
          }
          return !FTUEManager::Find()->IsRunning();
        },
        240);
  }
  static int Hearts() { return Runner().Health().HitPointsRemaining(); }
};

struct FirstRunOfPupil : FirstRun, testing::WithParamInterface<double> {};
INSTANTIATE_TEST_SUITE_P(After, FirstRunOfPupil, testing::Values(0.3, 1, 3));

TEST_P(FirstRunOfPupil, TeachesWhoeverDoesWhatItShowsWithoutALostHeart) {
  ASSERT_TRUE(Comes(&Runs)) << "nobody has to press anything";
  const int hearts = Hearts();
  ASSERT_TRUE(Learns(GetParam()));
  EXPECT_EQ(Hearts(), hearts);
  EXPECT_TRUE(FTUEManager::SequenceAlreadyCompleted("firstRunFTUE"));
  EXPECT_EQ(Time::Scale(), 1);
}

TEST_F(FirstRun, LetsGoWhoeverDoesNothing) {
  ASSERT_TRUE(Comes(&Runs));
  ASSERT_TRUE(Learns(-1));
  EXPECT_EQ(Time::Scale(), 1);
}

}  // namespace
}  // namespace Vantor::FTUE
