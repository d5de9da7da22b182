#include <gtest/gtest.h>

#include <cmath>

#include "engine/audio/music_player.h"
#include "engine/audio/sound.h"
#include "engine/input/input.h"
#include "engine/input/input_script.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/scenes/scenes.h"

namespace {

using namespace engine;

struct SoundSampleTest : testing::Test {
  TestGame game{{.FirstScene = "samples/sound"}};

  // How often the sound rose from silence while the script played.
  int Strokes(std::string_view text, double seconds) {
    InputScript script = InputScript::Read(text);
    int strokes = 0;
    float before = 0;
    for (const double end = Time::Real() + seconds; Time::Real() < end;) {
      script.Play(*input, *touchscreen, Time::Real());
      game.Frames(1);
      float power = 0;
      for (const std::int16_t sample : sound->Mixed()) power += std::pow(sample / 32768.f, 2.f);
      strokes += power > 2 * before + 0.5f;
      before = power;
    }
    return strokes;
  }
};

TEST_F(SoundSampleTest, AnswersEveryTouch) {
  input->SetScreen({1080, 1920}, 320);
  game.Frames(3);
  EXPECT_EQ(sound->Sounding(), 0);
  EXPECT_EQ(Strokes("0.1 tap 20 72\n0.5 tap 50 72\n0.9 tap 50 95", 1.2),
            2);  // a coin, a jump, and silence beside the pictures
  EXPECT_GE(Strokes("0.1 drag 10 39 to 90 39 for 2", 2.5), 8);  // slides over the bars
  auto& music = *scenes->FindAny<MusicPlayer>();
  Strokes("0.1 tap 20 22", 0.5);
  EXPECT_TRUE(music.Current());
  Strokes("0.1 tap 80 22", 2);
  EXPECT_EQ(sound->Sounding(), 0);
}

}  // namespace
