/*
 * Runs lesson steps inside the whole game, from the hub or from a run, and checks what they change
 * and what is taken back when the lesson is stopped. Do writes a lesson as JSON text, adds it to
 * the assets and triggers it; the tests then poll with Comes until an effect shows. A test that
 * needs a second lesson stops the first one before it calls Do again.
 */
#include "framework/effects/time_scale_manager.h"
#include "game/account/account_level_service.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/pets/active_pet_system.h"
#include "game/tutorial/ftue_manager.h"
#include "game/tutorial/lessons/fullscreen_video_view.h"
#include "game/ui/popups/generic_popup.h"
#include "run/flow/whole_run.h"

namespace Vantor::FTUE {
namespace {

// The steps of lessons, run in the game. Each is written as in a lesson's file.
struct Steps : WholeRun {
  void SetUp() override {
    WholeRun::SetUp();
    ASSERT_TRUE(HubComes());
  }
  // Runs the steps one after the other. The lesson stays active until the test ends it.
  void Do(const std::vector<std::string>& steps, const std::string& target = "") {
    const std::string id = "lessons/" + std::to_string(++count_);
    std::string list;
    // Each step is put in after the opening quote of its type, so callers write the name, its
    // closing quote and then the fields: StartRunCodeStep" becomes {"type": "StartRunCodeStep"}.
    for (const std::string& step : steps) list += (list.empty() ? "{\"type\": \"" : ", {\"type\": \"") + step + "}";
    // The count fills the last digit of the guid, which leaves room for nine lessons in a test.
    // The second flow step waits for a target called "Nothing", which keeps the lesson active once
    // the listed steps are done.
    assets->AddText(id, R"({"guid": "00000000-0000-4000-8000-00000000000)" + std::to_string(count_) +
                            R"(", "type": "FTUESequenceData", "SequenceId": ")" + id +
                            R"(", "FlowSteps": [{"TargetObjectId": ")" + target + R"(", "PreStepList": [)" + list +
                            R"(]}, {"TargetObjectId": "Nothing"}]})");
    Lessons().TriggerFTUE(assets->Find<FTUESequenceData>(id));
    ASSERT_TRUE(Lessons().IsRunning());
  }
  static FTUEManager& Lessons() { return *FTUEManager::Find(); }
  static bool IsPaused() { return Service<ITimeScaleManager>().IsPaused(); }
  static auto& Levels() { return Service<AccountLevel::AccountLevelService>(); }

 private:
  int count_ = 0;
};

TEST_F(Steps, BringAPetAndTheNextLevel) {
  Do({R"(AssertOwnPetCodeStep", "PetToGive": "pet_mossmoth")", R"(AssertPlayerIsLevelCodeStep", "LevelRequired": 3)"});
  EXPECT_TRUE(Comes([] { return Levels().ForecastedPlayerLevel() == 3; }));
  EXPECT_EQ(Levels().ProgressToNextLevel().Has, 0) << "no more than it takes";
  EXPECT_EQ(VNTPlayerData::Instance()->Backpack().GetEquippedPet()->Item()->Id(), "pet_mossmoth");
  Lessons().TryForceExitActiveSequence();
  Do({R"(AssertOwnPetCodeStep", "PetToGive": "pet_cloudcalf")", R"(AssertPlayerIsLevelCodeStep", "LevelRequired": 2)",
      R"(RunAccountXPOverrideCodeStep", "GrantLevelUp": true)"});
  // The override is set by the last step, so once it is there the pet and level steps before it
  // have run too.
  ASSERT_TRUE(Comes([] { return Levels().RunExperienceOverride.has_value(); }));
  EXPECT_EQ(VNTPlayerData::Instance()->Backpack().Pets().size(), 1) << "who has one needs none";
  EXPECT_EQ(Levels().ForecastedPlayerLevel(), 3);
  const int needed = Levels().ProgressToNextLevel().Needs;
  // Both distances must bring the same experience, just what the next level needs, so 10 metres
  // count as much as 3456.
  for (const int metres : {10, 3456}) EXPECT_EQ(Levels().GetRunTotalExperienceFromDistance(metres), needed);
}

TEST_F(Steps, WaitForFilmsAndPopupsAndLetTheGameGoOn) {
  assets->AddText("lessons/film", R"({"guid": "00000000-0000-4000-8000-0000000000ff", "type": "VideoClip",
    "Picture": "ui/widgets/tutorial/tap", "Duration": 2})");
  assets->AddText("lessons/news", R"({"guid": "00000000-0000-4000-8000-0000000000fe", "type": "PopUpInfo",
    "TitleKey": "Title_Start", "DescriptionKey": "Tutorial_Gift", "DismissButtonKey": "Popup_Ok"})");
  Do({R"(PlayVideoCodeStep", "Clip": "lessons/film")", R"(ShowPopupCodeStep", "Info": "lessons/news")",
      R"(WaitForDialogCodeStep", "Message": "Look")"});
  ASSERT_TRUE(Comes([] { return View<FullscreenVideoView>(); }));
  EXPECT_TRUE(IsPaused());
  ASSERT_TRUE(Comes([] { return View<UI::GenericPopup>() && View<UI::GenericPopup>()->Shown(); }));
  // The steps run in order, so the popup comes when the film is over, and the film must have let
  // go of its pause by then.
  EXPECT_FALSE(IsPaused());
  EXPECT_FALSE(View<FullscreenVideoView>());
  Press(*View<UI::GenericPopup>(), "Popup/Dismiss");
  ASSERT_TRUE(Comes([] { return View<UI::PlaceholderPopup>() && View<UI::PlaceholderPopup>()->Shown(); }));
  EXPECT_TRUE(IsPaused());
  // The dialog still holds the pause here; stopping the lesson has to release it.
  Lessons().TryForceExitActiveSequence();
  EXPECT_FALSE(IsPaused());
}

TEST_F(Steps, OfARunAreTakenBackWithItsLesson) {
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  const auto may = [](StandardRunnerAction action) { return Runner().IsActionAllowed(action); };
  Do({R"(GivePetFtueStep", "PetID": "pet_mossmoth")",
      R"(TogglePlayerInvulnerabilityCodeStep", "PlayerInvincible": true)",
      R"(RestrictPlayerMovementCodeStep", "AllowedActions": ["Jump"])",
      R"(ChangeTimeScaleCodeStep", "TargetTimeScale": 0.5, "TimeToChangeTimescale": 1)"},
     "Runner");
  ASSERT_TRUE(Comes([] { return Time::Scale() < 0.75f; }));
  // The scale moves from 1 to 0.5 over time; 0.5 is exact as a float, so == can hold once it has
  // arrived.
  ASSERT_TRUE(Comes([] { return Time::Scale() == 0.5f; }));
  Pets::ActivePetSystem* const pet = IRunnerGameLifetime::ActiveInstance()->ActivePet();
  ASSERT_TRUE(pet);
  pet->AddPetFood(1000);
  EXPECT_TRUE(pet->CanActivatePet());
  EXPECT_TRUE(may(StandardRunnerAction::Jump));
  EXPECT_FALSE(may(StandardRunnerAction::ChangeLaneLeft));
  const int hearts = Runner().Health().HitPointsRemaining();
  Runner().TakeDamage(Damage(1, {}, "Test"));
  EXPECT_EQ(Runner().Health().HitPointsRemaining(), hearts);

  Lessons().TryForceExitActiveSequence();
  EXPECT_EQ(Time::Scale(), 1);
  EXPECT_TRUE(may(StandardRunnerAction::ChangeLaneLeft));
  // The same damage as before now costs hearts, so it was the step that held it off.
  Runner().TakeDamage(Damage(1, {}, "Test"));
  EXPECT_LT(Runner().Health().HitPointsRemaining(), hearts);
}

TEST_F(Steps, ThatStartTheRunLeaveItToThePlayerWhenTheyAreStopped) {
  Do({R"(OverrideTrackConfigurationCodeStep")", "StartRunCodeStep\""});
  Game.Frames(10);
  EXPECT_TRUE(ExplorationController::StartAutomatically);
  Lessons().TryForceExitActiveSequence();
  // Leaves time for a run to start if the stopped step still had a hold on it. RunComes below then
  // shows that a run can still be started.
  Game.Run(3);
  EXPECT_FALSE(RunnerGameLifetime::Active()->IsRunning());
  EXPECT_TRUE(RunComes());
}

}  // namespace
}  // namespace Vantor::FTUE
