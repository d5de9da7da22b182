/*
 * Runs the audio manager in a test game that is stepped by hand and judges it from outside: by the
 * clip and volume of its music source, the level and brightness of the music's sound group, and
 * the mixed samples. The fixture leaves each test with the menu's music playing. From there a test
 * changes the game state, pauses or reports events, lets game time pass for the fades, and
 * measures again, often against a level taken at its own beginning.
 */
#include <gtest/gtest.h>

#include "engine/audio/sound.h"
#include "engine/data/json_text.h"
#include "engine/loop/test_game.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/events/game_event_system.h"
#include "framework/files/player_prefs_plus.h"
#include "framework/objects/service_locator.h"
#include "game/game_events.h"
#include "game/sound/audio_manager.h"
#include "game/sound/audio_sfx.h"

namespace Vantor {

struct Audio : testing::Test {
  // The locator has to exist before Register, and the time scale manager is registered before the
  // manager's template is built, so that it is there from the manager's first frame on.
  Audio() {
    ServiceLocator::Initialize();
    Services().Register<ITimeScaleManager>(&Game.Add<TimeScaleManager>());
    Manager = Instantiate(*assets->Find<SceneObject>("audio/manager")).Find<AudioManager>();
    Game.Run(0.5);
  }
  void Enter(GameState::CurrentGameStateEnum state) { Manager->UpdateCurrentMusic(state); }
  std::string Playing() const { return Manager->Music().IsPlaying() ? Manager->Music().Clip->Name() : "nothing"; }
  float Decibels() const { return assets->Find<SoundGroup>("sounds/groups/music")->Decibels(); }

  TestGame Game;
  Ref<AudioManager> Manager;
};

TEST_F(Audio, EveryPlaceHasItsMusic) {
  using enum GameState::CurrentGameStateEnum;
  EXPECT_EQ(Playing(), "menu");
  Enter(OnExplorationScoutSceneLoaded);
  Game.Run(1);
  EXPECT_EQ(Playing(), "hub");
  Enter(OnRunningSceneLoaded);  // returns before the fade has ended, and must reach full volume
  Game.Run(0.1);
  Enter(OnExplorationScoutSceneLoaded);
  Game.Run(1);
  EXPECT_EQ(Playing(), "hub");
  // The right clip alone would not show a fade that was cut off halfway and left the music too
  // quiet.
  EXPECT_EQ(Manager->Music().Volume, 1);
  Enter(OnTitleScreenSceneLoaded);  // the title's music was unloaded meanwhile
  Game.Run(1);
  EXPECT_EQ(Playing(), "menu");
  EXPECT_GT(Manager->Music().Loudness(), 0);
}

TEST_F(Audio, APauseMufflesTheMusicUntilItEnds) {
  const float usual = Decibels();
  auto& time = Services().TimeScaleManager();
  time.RequestPause();
  Game.Run(1);
  const float paused = Decibels();
  EXPECT_LT(paused, usual - 5);
  time.RequestUnpause();
  Game.Run(1);
  time.RequestPause();  // within the 3 seconds of the fade back
  Game.Run(4);
  // The second pause starts from a level somewhere between both. It has to end at the same level
  // as the first, not at one lowered from there.
  EXPECT_FLOAT_EQ(Decibels(), paused);
  time.RequestUnpause();
  Game.Run(4);
  EXPECT_FLOAT_EQ(Decibels(), usual);
}

TEST_F(Audio, MusicGoesOnWhereItWasWhenAPauseIsTakenBackAtOnce) {
  SoundSource& music = Manager->Music();
  const Owned<SoundClip> turned = Make<SoundClip>("Turned");
  Pcm samples = music.Clip->Samples();
  // A sample of 1200 becomes -1200, so that both add up to 0 in the mix.
  for (std::int16_t& sample : samples.Samples) sample = static_cast<std::int16_t>(-sample);
  turned->SetSamples(std::move(samples));
  auto& against = Game.Add<SoundSource>("Against");  // inverted; played in step with the music, both cancel out
  against.Clip = turned.get();
  // Group and volume have to be the same, or a rest of the music would stay audible.
  against.Group = music.Group;
  against.Volume = music.Volume;
  against.Loop = true;
  music.Stop();
  music.Play();
  against.Play();
  Game.Run(0.1);  // the limiter still holds the last milliseconds from before Stop
  const auto loudest = [&] {
    int most = 0;
    for (int i = 0; i < 60; ++i) {
      Game.Step(1 / 60.0);
      for (const int sample : sound->Mixed()) most = std::max(most, std::abs(sample));
    }
    return most;
  };
  EXPECT_LT(loudest(), 10);
  // If the music halted or began anew while the other source ran on, the two would be out of step
  // and heard.
  Manager->PauseMusic(true);
  Game.Run(0.2);
  Manager->PauseMusic(false);
  Game.Run(1);
  EXPECT_LT(loudest(), 10);
  Enter(GameState::CurrentGameStateEnum::OnTitleScreenSceneLoaded);  // has the same music
  Game.Run(0.3);
  EXPECT_LT(music.Volume, 0.2f);
  Game.Run(1);
  EXPECT_LT(loudest(), 10);
  against.Stop();
  // The counter-check: without the inverted source there is sound, so the silence above came from
  // cancelling and not from an empty mix.
  EXPECT_GT(loudest(), 100);
}

TEST_F(Audio, VolumesAreThoseThatThePlayerHasChosen) {
  const float usual = Decibels();
  Manager->SetVolume(0.5f, SoundType::Music);
  EXPECT_NEAR(Decibels() - usual, -6.02f, 0.01f);
  SoundManager::SetVolume(SoundType::Music, 0.5f);
  Manager->MuteVolume(true, SoundType::Music);
  // Muting takes the place of the chosen volume and is not added to it, which would give -86.02.
  // The -6.02 is 20 * log10(0.5).
  EXPECT_NEAR(Decibels() - usual, -80, 0.01f);
  Manager->MuteVolume(false, SoundType::Music);
  EXPECT_NEAR(Decibels() - usual, -6.02f, 0.01f);
  Manager->MuteVolume(true, SoundType::Music);
  Enter(GameState::CurrentGameStateEnum::OnExplorationScoutSceneLoaded);
  EXPECT_NEAR(Decibels() - usual, -6.02f, 0.01f);
}

TEST_F(Audio, AnEffectIsNotFoundAmongTheMusic) {
  const Owned<AudioTable> table = MakeOwned<AudioTable>();
  OverwriteFromJson(R"({"MusicList": [{"Name": "bell", "Pitch": 1}],
                        "SoundEffectsList": [{"Name": "bell", "Pitch": 2}, {"Name": "horn"}]})",
                    *table);
  // Both lists have a "bell", and the pitch tells which of them the answer came from.
  EXPECT_EQ(table->GetMusicByName("bell")->Pitch, 1);
  EXPECT_EQ(table->GetSoundEffectByName("bell")->Pitch, 2);
  EXPECT_EQ(table->GetMusicByName("horn"), nullptr);
  ASSERT_TRUE(Manager->FindSoundByName("MENU", SoundType::Music));
  EXPECT_EQ(Manager->FindSoundByName("MENU", SoundType::Effects), nullptr);
}

TEST_F(Audio, ADownloadedClipPlaysInPlaceOfTheBuiltInOnes) {
  AudioBox box;
  box.SoundFiles = {"BELL"};
  box.AudioClips = {assets->Find<SoundClip>("sounds/press")};
  auto& source = Game.Add<SoundSource>();
  box.SetUp(source, {assets->Find<SoundClip>("sounds/coin"), assets->Find<SoundClip>("sounds/bell")});
  EXPECT_EQ(source.Clip->Name(), "bell");
  box.SetUp(source, {});
  EXPECT_EQ(source.Clip->Name(), "press");
}

TEST_F(Audio, EventsOfARunAreHeard) {
  // The music is silenced first, so that the one sound counted after the jump can only be the
  // effect.
  Manager->PauseMusic(true);
  Game.Run(1);
  EXPECT_EQ(sound->Sounding(), 0);
  GameEventSystem::Report(GameEvents::Jump, 1, 1);
  GameEventSystem::Inst().EndFrame();
  Game.Step(0.02);
  EXPECT_EQ(sound->Sounding(), 1);
}

TEST_F(Audio, AChoiceMufflesTheMusicWhateverElseIsPaused) {
  const auto* const music = assets->Find<SoundGroup>("sounds/groups/music");
  auto& time = Services().TimeScaleManager();
  const float usual = Decibels();
  Manager->ActiveLowPass(true);
  time.RequestPause();
  Game.Run(1);
  // A pause alone takes away more than 5 decibels. With the low pass on it stays at 2, so the
  // choice goes before the pause.
  EXPECT_FLOAT_EQ(Decibels(), usual - 2);
  EXPECT_NEAR(music->Brightness(), 0.05f, 0.001f);
  time.RequestUnpause();
  Manager->ActiveLowPass(false);
  Game.Run(0.6);
  EXPECT_FLOAT_EQ(Decibels(), usual);
  EXPECT_FLOAT_EQ(music->Brightness(), 1);
}

TEST_F(Audio, TheRunningMusicGrowsWithSpeedAndDanger) {
  using enum GameState::CurrentGameStateEnum;
  // Going back to the hub first makes the running music start over, so that each call measures the
  // same 360 steps, or six seconds. The event is reported before the run begins.
  const auto power = [&](int event, float total) {  // loudness of the same bars, with and without the layers
    Enter(OnExplorationScoutSceneLoaded);
    Game.Run(1);
    GameEventSystem::Report(event, total, total);
    GameEventSystem::Inst().EndFrame();
    Enter(OnRunningSceneLoaded);
    float sum = 0;
    for (int i = 0; i < 360; ++i) {
      Game.Step(1 / 60.0);
      sum += Manager->Music().Loudness() * Manager->Music().Loudness();
    }
    return sum;
  };
  const float calm = power(GameEvents::RunSpeedTierChanged, 0);
  EXPECT_GT(power(GameEvents::RunSpeedTierChanged, 3), calm * 1.1f);
  // Back at tier 0 the layers have to be gone again. The danger below is therefore measured
  // without any from speed.
  EXPECT_NEAR(power(GameEvents::RunSpeedTierChanged, 0), calm, calm * 0.05f);
  EXPECT_GT(power(GameEvents::DangerLevelChanged, 2), calm * 1.1f);
}

}  // namespace Vantor
