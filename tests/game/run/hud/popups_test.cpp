/*
 * Plays popups through a VFXController and checks which of them hang in its column, in what order
 * and how high. The fixture writes a popup template, a list of popup kinds and a column as text
 * assets, then instantiates the column under a canvas. A test calls PlayVFX, lets game time pass
 * and compares the string that Seen builds from the children of the column. The last two tests
 * look elsewhere: at a popup hung under another canvas, and at the number of sounds playing.
 */
#include <gtest/gtest.h>

#include "engine/audio/sound.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/ui/canvas.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "game/run/hud/popups/vfx_controller.h"

namespace Vantor::UI {

struct Popups : testing::Test {
  // The three texts must be in place before the column is instantiated, since the column names the
  // list and the list names the popup template.
  Popups() {
    ServiceLocator::Initialize();
    assets->AddText("popup",
                    R"({"guid": "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "Template", "root": {"components": [
        {"type": "RectTransform"}, {"type": "Label"}, {"type": "VFXPrefab", "Label": "#"}]}})");
    assets->AddText("popups", R"({"guid": "1c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "BoardVFX", "VfxList": [
        {"Id": "News", "Hierarchy": 5, "Template": "popup", "Duration": 3}, {"Id": "Alarm", "Hierarchy": 1, "Template": "popup", "Duration": 1},
        {"Id": "Title", "Location": "Top", "Template": "popup", "Duration": 2}, {"Id": "Once", "Location": "Piece", "CanBeDuplicated": false, "SoundId": "chime", "Template": "popup"}]})");
    assets->AddText("column",
                    R"({"guid": "2c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "Template", "root": {"components": [
        {"type": "RectTransform"}, {"type": "VFXController", "VfxList": "popups", "MaxHeightPositionTop": 160, "MaxHeightPositionBoard": 0, "Spacing": 100}]}})");
    Column = Instantiate(*assets->Find<SceneObject>("column"), &Game.Add<Canvas>().Owner()).Find<VFXController>();
  }
  std::string Seen() {  // "text at height" for each popup, the oldest first
    std::string seen;
    // Child returns null past the last child, which ends the loop. The cast drops fractions of a
    // height, so 159.9 would read as 159.
    for (int i = 0; SceneObject* popup = Column->Owner().Child(i); ++i)
      seen += popup->Find<Label>()->Text() + " " +
              std::to_string(static_cast<int>(popup->Find<RectTransform>()->AnchoredPosition().y)) + "; ";
    return seen;
  }
  TestGame Game;
  Ref<VFXController> Column;
};

// News is asked for first but has Hierarchy 5, so Alarm with 1 comes out ahead of it at 0.3 s. By
// 0.8 s News hangs one Spacing of 100 below. At 2 s Alarm, which lasts 1 s, is gone and News has
// moved up to 0.
TEST_F(Popups, ComeInTheOrderOfTheirWeightAndCloseUp) {
  Column->PlayVFX("News", "b");
  Game.Run(0.1);
  Column->PlayVFX("Alarm", "a");
  EXPECT_EQ(Seen(), "");
  Game.Run(0.2);
  EXPECT_EQ(Seen(), "a 0; ");
  Game.Run(0.5);
  EXPECT_EQ(Seen(), "a 0; b -100; ");
  Game.Run(1.2);
  EXPECT_EQ(Seen(), "b 0; ");
  Game.Run(3);
  EXPECT_EQ(Seen(), "");
}

TEST_F(Popups, AtTheTopComeOneByOneAndAloneNotTwice) {
  Column->PlayVFX("Title", "1");
  Column->PlayVFX("Title", "2");
  // Once needs no frame to appear, unlike the others. While x is up, y is dropped for good rather
  // than queued, because CanBeDuplicated is false.
  Column->PlayVFX("Once", "x");
  Column->PlayVFX("Once", "y");
  EXPECT_EQ(Seen(), "x 0; ");
  Game.Run(1.5);
  EXPECT_EQ(Seen(), "1 160; ");
  Game.Run(2);
  EXPECT_EQ(Seen(), "2 160; ");
  Column->PlayVFX("Once", "z");
  EXPECT_EQ(Seen(), "2 160; z 0; ");
}

TEST_F(Popups, GoWithTheScreenAndComeAgain) {
  for (const char* popup : {"News", "Title", "Once"}) Column->PlayVFX(popup, "a");
  Game.Run(0.3);
  EXPECT_EQ(Seen(), "a 0; a 0; a 160; ");
  // Still waiting when the column is switched off, so it must not turn up after the column is
  // switched on again.
  Column->PlayVFX("News", "late");
  Column->Owner().SetActive(false);
  Game.Run(1);
  Column->Owner().SetActive(true);
  EXPECT_EQ(Seen(), "");
  Column->PlayVFX("News", "b");
  Game.Run(0.3);
  EXPECT_EQ(Seen(), "b 0; ");
}

TEST_F(Popups, AloneMayHangElsewhereAndStillGoWithTheScreen) {
  SceneObject& other = Game.Add<Canvas>().Owner();
  // With a parent given, the popup hangs there and not in the column, yet switching off the column
  // still removes it a frame later.
  Column->PlayVFX("Once", "x", &other);
  EXPECT_EQ(Seen(), "");
  EXPECT_TRUE(other.Child(0));
  Column->Owner().SetActive(false);
  Game.Frames(1);
  EXPECT_FALSE(other.Child(0));
}

TEST_F(Popups, MayBeHeard) {
  assets->AddText("table", R"({"type": "AudioTable",
      "MusicList": [{"Name": "MENU", "Loop": true, "AudioClips": ["sounds/music/menu"]}],
      "SoundEffectsList": [{"Name": "chime", "AudioClips": ["sounds/press"]}]})");
  assets->AddText("manager", R"({"type": "Template", "extends": "audio/manager",
      "override": {":AudioManager.AudioTable": "table"}})");
  Services().Register<ITimeScaleManager>(&Game.Add<TimeScaleManager>());
  Instantiate(*assets->Find<SceneObject>("manager"));
  Game.Run(0.5);
  // Counted once the music has had time to start, so that the chime is the one sound added.
  const int music = sound->Sounding();
  Column->PlayVFX("Once", "x");
  Game.Step(0.02);
  EXPECT_EQ(sound->Sounding(), music + 1);
}

}  // namespace Vantor::UI
