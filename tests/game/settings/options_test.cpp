/*
 * Starts the real application scene, opens the options view and moves its controls as a player
 * would, then checks what changed in the engine, in the saved data and after a restart. The
 * fixture's constructor waits for the boot and opens the view. A restart leaves the game without
 * that view, so a test has to call Open again before it looks for a control. Closing the view
 * matters too: the graphics level waits for it, while frame rate, colours and volumes change
 * within a frame.
 */
#include <gtest/gtest.h>

#include "engine/audio/sound_mixer.h"
#include "engine/input/input.h"
#include "engine/loop/engine.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/rendering/quality.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "framework/boot/application_lifetime.h"
#include "framework/effects/colorblind_post_process.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/file_save_data_storage.h"
#include "game/analytics/event_journal.h"
#include "game/settings/options_menu.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "startup/asked_before.h"

namespace Vantor {
namespace {

struct Options : testing::Test {
  Options() {
    AskedBefore();
    Open();
  }
  void Open() {
    // Instance() is tested before it is used, because the lifetime object may not exist in the
    // first frames. The limit of 600 keeps a boot that never gets ready from hanging the test.
    for (int i = 0;
         i < 600 && !(ApplicationLifetime::Instance() && ApplicationLifetime::Instance()->IsApplicationReady()); ++i)
      game.Frames(1);
    Services().Resolve<UI::UIManager>().LoadView(UI::ViewId::Options);
    game.Run(1);
    ASSERT_TRUE(scenes->FindAny<OptionsMenu>());
  }
  // Looks the slider up anew on each call, so nothing is held across a restart. The name has to
  // exist in the scene, since the result is dereferenced unchecked.
  static Slider& Knob(const char* name) { return *scenes->FindByName(name)->Find<Slider>(); }

  // Built before the constructor's body runs, which is why Open can already use it there.
  TestGame game{{.FirstScene = "Application"}};
};

TEST_F(Options, WorkAtOnceAndAreThereAfterARestart) {
  const auto loudness = [](const char* group) { return assets->Find<SoundGroup>(group)->Decibels(); };
  // Both volumes start at full, so that the loudness read next is the reference for the two volume
  // cases.
  for (const char* slider : {"MusicVolumeSlider", "SFXVolumeSlider"}) Knob(slider).SetValue(1);
  const float music = loudness("sounds/groups/music"), effects = loudness("sounds/groups/effects");
  const struct {
    const char* Slider;
    float Value;
    std::function<float()> Works;
    // What Works has to return. A volume of 0.1 is 20 * log10(0.1) = -20 decibels from full, and
    // 0.01 is -40. The colour slider's position is not the mode's number: position 2 gives mode 3.
    float Is;
  } cases[] = {{"FrameRateSlider", 0, [] { return static_cast<float>(Time::TargetFrameRate()); }, 30},
               {"ColourVisionSlider", 2, [] { return static_cast<float>(ColorblindPostProcess::CurrentMode()); }, 3},
               {"MusicVolumeSlider", 0.1f, [&] { return loudness("sounds/groups/music") - music; }, -20},
               {"SFXVolumeSlider", 0.01f, [&] { return loudness("sounds/groups/effects") - effects; }, -40}};
  for (const auto& option : cases) Knob(option.Slider).SetValue(option.Value);
  game.Frames(1);
  for (const auto& option : cases) EXPECT_NEAR(option.Works(), option.Is, 0.01f) << option.Slider;
  const int before = quality->Level();
  // Moving this slider changes nothing yet; the level falls to 0 once the view has been popped
  // below.
  Knob("GraphicsTierSlider").SetValue(0.1f);
  EXPECT_EQ(quality->Level(), before);
  Services().Resolve<UI::UIManager>().PopDownTo(UI::ViewId::Options, true);
  game.Run(1);
  EXPECT_EQ(quality->Level(), 0);
  game.Restart();
  Open();
  EXPECT_EQ(quality->Level(), 0);
  for (const auto& option : cases) {
    // The sliders must show the stored values, and the effects must be there without anyone
    // touching a slider. The loudness from before the restart still serves as the reference.
    EXPECT_FLOAT_EQ(Knob(option.Slider).Value(), option.Value) << option.Slider;
    EXPECT_NEAR(option.Works(), option.Is, 0.01f) << option.Slider;
  }
}

TEST_F(Options, ShareNothingUntilThePlayerSwitchesItOn) {
  // A function and not a reference, because the toggle after the restart is another object.
  const auto knob = [] { return scenes->FindByName("Sharing")->FindInChildren<Toggle>(); };
  EXPECT_FALSE(knob()->IsOn());
  EXPECT_FALSE(Analytics::SharesEvents());
  knob()->SetOn(true);
  EXPECT_TRUE(Analytics::SharesEvents());
  Services().Resolve<UI::UIManager>().PopDownTo(UI::ViewId::Options, true);
  game.Run(1);
  game.Restart();
  Open();
  EXPECT_TRUE(knob()->IsOn());
  knob()->SetOn(false);
  EXPECT_FALSE(Analytics::SharesEvents());
}

TEST_F(Options, AskOnlyForTheAgeWhereNoLawWantsMore) {
  // Switched on beforehand, so the check below shows that accepting again does not take back the
  // player's choice.
  Analytics::SetSharesEvents(true);
  for (const char* const button : {"BtnPrivacy", "AcceptButton"}) {
    scenes->FindByName(button)->Find<Button>()->Click();
    game.Run(1);
  }
  EXPECT_TRUE(Analytics::SharesEvents());
  const auto& prompt = *scenes->FindAny<OptionsMenu>()->Owner().Child("CloseAppPrompt");
  ASSERT_TRUE(prompt.ActiveInScene());
  prompt.Child("Buttons/Close")->Find<Button>()->Click();
  EXPECT_TRUE(engine::Engine::Quitting());
}

TEST_F(Options, AreThereForAChild) {
  scenes->FindByName("BtnPrivacy")->Find<Button>()->Click();
  game.Run(1);
  scenes->FindByName("AgeSlider")->Find<Slider>()->SetValue(10);
  // Key down and key up are sent 0.1 seconds apart, so the game sees both states in different
  // frames.
  for (const bool down : {true, false}) {
    input->SendKey(Key::Enter, down, Time::Real());
    game.Run(0.1);
  }
  EXPECT_TRUE(scenes->FindAny<OptionsMenu>()->Owner().Child("CloseAppPrompt")->ActiveItself());
  EXPECT_FALSE(engine::Engine::Quitting());
  game.Restart();
  Open();
  // The age of 10 given before the restart is remembered, and the menu is then built without a
  // toggle.
  EXPECT_FALSE(scenes->FindAny<OptionsMenu>()->Owner().FindInChildren<Toggle>()) << "nobody asks a child";
}

// The view is never popped here, so the values must be stored without the help of its closing.
TEST_F(Options, OutliveAWindowThatIsClosedOverThem) {
  Knob("FrameRateSlider").SetValue(0);
  Knob("ColourVisionSlider").SetValue(1);
  game.Restart();
  Open();
  EXPECT_EQ(Time::TargetFrameRate(), 30);
  EXPECT_EQ(Knob("ColourVisionSlider").Value(), 1);
}

TEST_F(Options, OutliveAGameThatIsKilledOverThemAndDoNotSlowDownADrag) {
  auto& disk = game.Add<SaveSystem::FileSaveDataStorage>();  // reads what the next start would find
  const auto kept = [&]() -> const OptionsSaveData& {
    disk.Load();
    return disk.Data()->OptionsSaveData;
  };
  for (int frame = 1; frame <= 60; ++frame) {
    // Goes from 119/120 in the first frame down to 0.5 in the sixtieth. The file must hold the old
    // 1 throughout, so a drag does not write in every frame; half a second of rest afterwards is
    // enough for the save.
    Knob("ScreenShakeSlider").SetValue(1 - static_cast<float>(frame) / 120);
    game.Frames(1);
    EXPECT_EQ(kept().ScreenShakeIntensity, 1) << "saved in frame " << frame;
  }
  Knob("FrameRateSlider").SetValue(0);
  Knob("ColourVisionSlider").SetValue(1);
  Knob("GraphicsTierSlider").SetValue(0.2f);
  game.Run(0.5);
  EXPECT_EQ(kept().ScreenShakeIntensity, 0.5f);
  EXPECT_EQ(kept().FrameRateSetting, 0);
  EXPECT_EQ(kept().ColorblindMode, static_cast<int>(ColorblindMode::Protanopia));
  // Position 0.2 is stored as 0, although the view is still open.
  EXPECT_EQ(kept().GraphicsQualitySetting, 0);
}

}  // namespace
}  // namespace Vantor
