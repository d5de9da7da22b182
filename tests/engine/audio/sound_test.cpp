/*
 * Plays tones and authored music through the game's sound system and measures what comes out.
 * After() runs the game for some time and returns the loudness of the last mixed frame only, so a
 * test compares moments, not averages. Several tests play a piece together with its inverted copy:
 * while both run in step the mix is silent, and a single lost or shifted sample becomes audible.
 * Further down, the limiter, the written notes and the authored clips are tested, the first two
 * without a game.
 */
#include "engine/audio/sound.h"

#include <gtest/gtest.h>

#include <cmath>

#include "audio/loudness_meter.h"
#include "engine/audio/limiter.h"
#include "engine/audio/music_player.h"
#include "engine/audio/notes.h"
#include "engine/audio/sound_mixer.h"
#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"

namespace engine {
namespace {

// Loudness of the latest frame's mix, left and right, from 0 to 1.
Vec2 Heard() {
  const auto mixed = sound->Mixed();
  Vec2 sum{0};
  // Even places belong to the left side, odd ones to the right.
  for (std::size_t i = 0; i < mixed.size(); ++i) sum[static_cast<int>(i % 2)] += std::pow(mixed[i] / 32768.f, 2.f);
  // An empty mix counts as silence; dividing by its size would give no number.
  return mixed.empty() ? sum : Vec2(std::sqrt(sum.x / (mixed.size() / 2)), std::sqrt(sum.y / (mixed.size() / 2)));
}

// The peak of 16000 leaves room for a second tone in the mix. A full sine measures 16000 / 32768 /
// √2, about 0.35, in Heard().
Owned<SoundClip> Tone(float seconds, float frequency = 440) {
  auto clip = Make<SoundClip>("Tone");
  Pcm pcm;
  for (int i = 0; i < static_cast<int>(seconds * Pcm::Rate); ++i) {
    pcm.Samples.push_back(static_cast<std::int16_t>(16000 * std::sin(2 * Pi * frequency * i / Pcm::Rate)));
  }
  clip->SetSamples(std::move(pcm));
  return clip;
}

struct Sounds : testing::Test {
  // Built first, since source is added to it, and destroyed last, so the tone goes while the game
  // still exists.
  TestGame game;
  Owned<SoundClip> tone = Tone(1);
  SoundSource& source = game.Add<SoundSource>("Speaker");
  Sounds() { source.Clip = tone.get(); }
  Vec2 After(double seconds) {
    game.Run(seconds);
    return Heard();
  }
};

TEST_F(Sounds, LastAsLongAsTheGameClockSays) {
  EXPECT_EQ(After(0.1), Vec2(0));
  source.Play();
  EXPECT_GT(After(0.5).x, 0.1f);
  EXPECT_NEAR(source.Loudness(), 16000 / 32768.f / std::sqrt(2.f), 0.01f);
  source.Pause();
  EXPECT_FALSE(source.IsPlaying());
  EXPECT_LT(After(2).x, 0.001f);
  source.Play();  // goes on from the same place
  // 0.5 + 0.45 s is just short of the tone's second, so the pause has cost nothing of it. The 0.1
  // s that follow pass the end.
  EXPECT_GT(After(0.45).x, 0.1f);
  EXPECT_TRUE(source.IsPlaying());
  After(0.1);
  EXPECT_FALSE(source.IsPlaying());
  source.Play();
  sound->SetPaused(true);  // as when the game loses the screen
  After(3);
  // Pausing the whole sound stops the clock of the sources too: after 3 s the tone of one second
  // is still under way.
  EXPECT_TRUE(source.IsPlaying());
  sound->SetPaused(false);
  source.Loop = true;
  After(3);
  EXPECT_TRUE(source.IsPlaying());
  source.Owner().SetActive(false);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(Sounds, OneShotsOverlapAndEnd) {
  for (int i = 0; i < 100; ++i) source.PlayOneShot(tone.get(), 0.01f);
  // No more than 48 sounds play at a time. Play takes the place of one of them, so 47 are left
  // once that source stops.
  EXPECT_EQ(sound->Sounding(), 48);
  source.Play();  // the new source replaces the oldest one
  EXPECT_TRUE(source.IsPlaying());
  source.Stop();
  EXPECT_EQ(sound->Sounding(), 47);
  After(1.1);
  EXPECT_EQ(sound->Sounding(), 0);
}

TEST_F(Sounds, ManyOfAKindAtOnceAreNoBang) {
  source.PlayOneShot(tone.get(), 0.1f);
  const float one = After(0.1).x;
  After(1);
  for (int i = 0; i < 9; ++i) source.PlayOneShot(tone.get(), 0.1f);
  // Nine equal sounds begun together are √9 = 3 times as loud as one, not 9 times. The second of
  // waiting before lets the single one end first.
  EXPECT_NEAR(After(0.1).x / one, 3, 0.1f);
}

TEST_F(Sounds, ComeFromWhereTheirObjectIs) {
  game.Add<SoundListener>("Ears");
  source.SpatialBlend = 1;
  source.Loop = true;
  source.Owner().SetPosition({-4, 0, 0});
  source.Play();
  // The listener is at the origin. The source comes 4 to the left, then 30 to the right, where it
  // is softer, and then 70 away, where it is silent.
  const Vec2 near = After(0.2);
  EXPECT_GT(near.x, 4 * near.y);
  source.Owner().SetPosition({30, 0, 0});
  const Vec2 far = After(0.2);
  EXPECT_GT(far.y, 4 * far.x);
  EXPECT_LT(far.y, near.x / 2);
  source.Owner().SetPosition({0, 0, 70});
  EXPECT_LT(After(0.2).x, 0.001f);
}

TEST_F(Sounds, EndWithTheirClipAndTheirSource) {
  source.Play();
  // The source holds a clip that no longer exists and must end by itself.
  tone.reset();
  After(0.1);
  EXPECT_FALSE(source.IsPlaying());
  const auto other = Tone(1);
  source.PlayOneShot(other.get());
  // From here on source refers to a destroyed component, so only the count of sounds is checked.
  Destroy(&source.Owner());
  After(0.1);
  EXPECT_EQ(sound->Sounding(), 0);
}

TEST_F(Sounds, GroupsTurnThemDownAndStepBackForOneAnother) {
  SoundMixer& mixer = *assets->Find<SoundMixer>("sounds/mixer");
  source.Group = mixer.FindGroup("Music");
  source.Loop = true;
  source.Play();
  const float full = After(0.2).x;

  // -6.0206 decibels are a factor of 10^(-6.0206 / 20) = 0.5.
  EXPECT_TRUE(mixer.SetVolume("MusicVolume", -6.0206f));
  EXPECT_FALSE(mixer.SetVolume("NoVolume", 0));
  EXPECT_NEAR(After(0.2).x / full, 0.5f, 0.02f);
  mixer.SetVolume("MusicVolume", 0);
  mixer.SetVolume("MasterVolume", -80);
  EXPECT_LT(After(0.2).x, full / 1000);
  mixer.SetVolume("MasterVolume", 0);

  // The snapshot "pause" takes 9.5 dB, so half of it takes 4.75.
  const SoundMixer::Weighted half[] = {{assets->Find<SoundSnapshot>("sounds/snapshots/normal"), 0.5f},
                                       {assets->Find<SoundSnapshot>("sounds/snapshots/pause"), 0.5f}};
  mixer.Blend(half);
  EXPECT_NEAR(20 * std::log10(After(0.2).x / full), -4.75f, 0.5f);
  mixer.Blend({});

  SoundSource& hit = game.Add<SoundSource>("Hit");
  hit.Group = mixer.FindGroup("Hits");
  hit.Clip = source.Clip;
  // At volume 0 the hit adds nothing to the mix, so the 4 decibels lost are the music stepping
  // back for its group. Once the hit's second is over, the music returns to its full level.
  hit.Volume = 0;
  hit.Play();
  EXPECT_NEAR(20 * std::log10(After(0.3).x / full), -4, 0.5f);
  After(1.5);
  EXPECT_NEAR(After(0.2).x / full, 1, 0.02f);
}

TEST_F(Sounds, MusicFadesFromOnePieceIntoTheNext) {
  const auto low = Tone(0.5f, 220), high = Tone(0.5f, 880);
  MusicPlayer& music = game.Add<MusicPlayer>("Music");
  music.Play(low.get());
  // The piece lasts 0.5 s, so sound at 0.75 s shows that it repeats.
  EXPECT_GT(After(0.75).x, 0.1f);
  EXPECT_LT(Heard().x, 0.3f);
  After(1);
  music.Play(high.get());
  After(0.7);
  // During the change both pieces sound; the old one is dropped when its fade is over.
  EXPECT_EQ(sound->Sounding(), 2);
  After(1);
  EXPECT_EQ(sound->Sounding(), 1);
  music.Play(nullptr);
  After(2);
  EXPECT_EQ(sound->Sounding(), 0);
}

TEST_F(Sounds, MusicThatComesBackWhileItFadesOutIsNotBegunAnew) {
  const auto low = Tone(0.5f, 220), high = Tone(0.5f, 880);
  MusicPlayer& music = game.Add<MusicPlayer>("Music");
  music.Play(low.get());
  After(2);
  const float full = After(0.2).x;
  music.Play(high.get());
  After(0.2);
  music.Play(low.get());
  // A piece begun anew would have to fade in from silence. This one rises from where its short
  // fade had left it.
  EXPECT_GT(After(0.1).x, 0.8f * full);
}

TEST_F(Sounds, LayersJoinInStepAndFollowTheirClip) {
  SoundClip& running = *assets->Find<SoundClip>("sounds/music/running");
  const int all = 1 + static_cast<int>(running.Layers().size());
  ASSERT_GT(all, 1);
  // The inverted tone: played in step, both cancel out.
  Pcm turned = tone->Samples();
  // The tone's samples stay within 16000, so their negatives fit into 16 bits.
  for (std::int16_t& sample : turned.Samples) sample = static_cast<std::int16_t>(-sample);
  running.SetSamples(tone->Samples());
  running.Layers()[0]->SetSamples(std::move(turned));
  source.Clip = &running;
  source.Loop = true;
  source.Play();
  EXPECT_GT(After(0.3).x, 0.1f);
  // The layers sound from the start, even before SetLayer turns one up. This keeps them in step
  // with their clip.
  EXPECT_EQ(sound->Sounding(), all);
  source.SetLayer(0, 1);
  // The 2.2 s give the layer time to reach its full volume; only then does it cancel the clip
  // completely.
  EXPECT_LT(After(2.2).x, 0.001f);
  source.Pause();
  After(0.33);
  EXPECT_EQ(sound->Sounding(), 0);
  source.Play();
  EXPECT_LT(After(0.5).x, 0.001f);
  source.SetLayer(0, 0);
  EXPECT_GT(After(2.2).x, 0.1f);
  source.Stop();
  EXPECT_EQ(sound->Sounding(), 0);
}

TEST_F(Sounds, MusicReadWhileItPlaysLosesNoSampleAndStaysInStep) {
  const auto& running = *assets->Find<SoundClip>("sounds/music/running");
  std::vector<Ref<SoundClip>> pieces = running.Layers();
  pieces.push_back(assets->Find<SoundClip>("sounds/music/running"));
  // Owns the inverted copies for the whole test, as the players only refer to them.
  std::vector<Owned<SoundClip>> turned;
  std::vector<Ref<SoundSource>> against;
  int read = 0;
  for (const Ref<SoundClip>& piece : pieces) {
    read += piece->IsLong();
    Pcm samples = piece->Samples();  // the inverted copy is not streamed, unlike long pieces
    for (std::int16_t& sample : samples.Samples) sample = static_cast<std::int16_t>(-sample);
    turned.push_back(Make<SoundClip>("Turned"));
    turned.back()->SetSamples(std::move(samples));
    for (const Ref<SoundClip>& clip : {piece, Ref<SoundClip>(turned.back().get())}) {
      auto& player = game.Add<SoundSource>("Player");
      player.Clip = clip;
      player.Loop = true;
      player.Volume = 0.2f;
      player.Play();
      against.push_back(&player);
    }
  }
  // Makes sure that the test really covers long pieces, which are read while they play.
  EXPECT_GE(read, 7);
  const double length = running.Length();
  float loudest = 0;
  // Runs 5 s past the length, so that the jump from the end back to the start is covered as well.
  for (double time = 0; time < length + 5; time += 0.1) loudest = std::max(loudest, After(0.1).x);
  EXPECT_LT(loudest, 0.001f);
  // Every second player has an inverted copy. Without these the originals must be heard, which
  // proves that the silence came from cancelling and not from players that gave no sound.
  for (std::size_t i = 1; i < against.size(); i += 2) against[i]->Stop();
  EXPECT_GT(After(0.5).x, 0.01f);
}

TEST_F(Sounds, MusicBeginsAnewInStepAfterAFrameOfSeconds) {
  SoundClip& running = *assets->Find<SoundClip>("sounds/music/running");
  Pcm turned = running.Samples();
  for (std::int16_t& sample : turned.Samples) sample = static_cast<std::int16_t>(-sample);
  running.Layers()[0]->SetSamples(std::move(turned));
  source.Clip = &running;
  source.Loop = true;
  source.SetLayer(0, 1);
  source.Play();
  EXPECT_LT(After(3).x, 0.001f);
  // A single frame of 10 s puts the clip and its layer out of step. They must find each other
  // again within the next 3 s.
  game.Step(10);
  EXPECT_GT(Heard().x, 0.001f);  // during the long frame the layer went on alone
  EXPECT_LT(After(3).x, 0.001f);
  source.SetLayer(0, 0);
  EXPECT_GT(After(3).x, 0.001f);
}

TEST_F(Sounds, MusicPausedAfterAFrameOfSecondsIsSilent) {
  source.Clip = assets->Find<SoundClip>("sounds/music/running");
  source.Loop = true;
  source.Play();
  EXPECT_GT(After(1).x, 0.001f);
  game.Step(10);
  source.Pause();
  EXPECT_LT(After(1).x, 0.001f);
  source.Play();
  EXPECT_GT(After(1).x, 0.001f);
}

TEST(Limiter, HoldsLoudMomentsBelowTheCeilingAndLeavesTheOthersAlone) {
  constexpr int Rate = 44100;
  engine::Limiter limiter(Rate);
  LoudnessMeter all(Rate), calm(Rate);
  const auto play = [&](float volume, float seconds, LoudnessMeter* meter) {
    // Each piece is 10 ms, or 441 samples of a sine that takes 4 samples per round. 441 leaves a
    // remainder of 1 when divided by 4, so adding piece to the phase joins the pieces without a
    // break.
    for (int piece = 0; piece < seconds * 100; ++piece) {
      std::vector<float> samples;
      std::vector<std::int16_t> heard;
      // Its peaks lie between two samples, 3 decibels above the loudest one.
      for (int i = 0; i < Rate / 100; ++i)
        samples.insert(samples.end(), 2, volume * std::sin(Pi / 2 * (i + 0.5f + piece)));
      limiter.Process(samples);
      for (const float sample : samples) heard.push_back(static_cast<std::int16_t>(std::lround(32767 * sample)));
      all.Add(heard);
      if (meter) meter->Add(heard);
    }
  };
  play(0.5f, 1, &calm);
  // A volume of 0.5 is -6 decibels and lies below the ceiling, so it must come through unchanged.
  EXPECT_NEAR(calm.TruePeak(), -6, 0.1);
  play(3, 0.2f, nullptr);
  play(0.1f, 1, nullptr);
  play(1.2f, 0.2f, nullptr);
  EXPECT_LT(all.TruePeak(), -1);
  EXPECT_GT(all.TruePeak(), -2);
}

TEST(Notes, ReadAsWritten) {
  const WrittenMelody melody = ReadNotes("A4 . | A5+Bb3! - - x C4??");
  // The seven steps are A4, the dot, the chord, two dashes, x and C4; the bar line takes none. The
  // chord gives two notes, so there are five, and Bb3 lasts 3 steps through its dashes.
  EXPECT_EQ(melody.Length, 7);
  ASSERT_EQ(melody.Notes.size(), 5u);
  EXPECT_FLOAT_EQ(melody.Notes[0].Frequency, 440);
  EXPECT_FLOAT_EQ(melody.Notes[2].Frequency, 233.0819f);
  EXPECT_EQ(melody.Notes[2].Length, 3);
  EXPECT_GT(melody.Notes[2].Volume, melody.Notes[0].Volume);
  EXPECT_LT(melody.Notes[4].Volume, 0.5f * melody.Notes[0].Volume);
  EXPECT_THROW(ReadNotes("H4"), FormatError);
  EXPECT_THROW(ReadNotes("C"), FormatError);
}

TEST(SoundClips, AllAuthoredOnesSoundAndLoopsCloseWithoutAClick) {
  TestGame game;
  for (const std::string& address : assets->Addresses()) {
    // Other kinds of assets, such as the mixer and the snapshots, live under "sounds/" too. Find
    // gives null for them and they are passed over.
    const auto* clip = address.starts_with("sounds/") ? assets->Find<SoundClip>(address) : nullptr;
    if (!clip) continue;
    const auto& samples = clip->Samples().Samples;
    const auto channels = static_cast<std::size_t>(clip->Samples().Channels);
    int widest = 0;
    for (std::size_t i = channels; i < samples.size(); ++i) {
      // Steps back by the number of channels, so that a sample is compared with the one before it
      // on the same side.
      widest = std::max(widest, std::abs(samples[i] - samples[i - channels]));
    }
    EXPECT_GT(widest, 1000) << address;
    // Going from the last sample back to the first may be no greater a leap than the widest one
    // inside the clip, else the seam would click.
    EXPECT_LE(std::abs(samples[0] - samples[samples.size() - channels]), widest) << address;
  }
}

}  // namespace
}  // namespace engine
