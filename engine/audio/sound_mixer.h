#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/assets.h"

namespace engine {

// Sounds with a common volume, in decibels: 0 changes nothing, -6 halves them.
class SoundGroup final : public DataAsset {
 public:
  static void Describe(TypeBuilder<SoundGroup>& type);

  float Decibels() const;  // sum of its volumes and those of its parents
  float Brightness() const;  // 1 clear to 0 muffled

 private:
  friend class SoundMixer;
  friend class Sound;
  void NotePlaying();  // called for each frame in which one of its sounds plays
  void UpdateDucking();  // moves towards DuckedVolume while DuckedBy plays, and back afterwards

  Ref<SoundGroup> Parent_;  // the group around this one, whose volume is added to this group's
  float Volume_ = 0;  // decibels
  std::string Setting_;  // the name under which code sets its volume: "MusicVolume"
  Ref<SoundGroup> DuckedBy_;  // while that group plays, this one is turned down
  float DuckedVolume_ = -9;  // decibels while DuckedBy plays

  float set_ = 0, mixed_ = 0, ducked_ = 0;  // decibels
  float brightness_ = 1;
  std::uint64_t lastPlayingFrame_ = 0, lastDuckingFrame_ = 0;
};

// Volume and brightness of groups in one situation, such as a pause. Groups that it leaves out stay as they are.
class SoundSnapshot final : public DataAsset {
 public:
  static void Describe(TypeBuilder<SoundSnapshot>& type);

  struct Entry {
    static void Describe(TypeBuilder<Entry>& type);
    Ref<SoundGroup> Group;
    float Volume = 0;  // decibels
    float Brightness = 1;  // 1 clear to 0 muffled
  };
  const std::vector<Entry>& Groups() const { return Groups_; }

 private:
  std::vector<Entry> Groups_;
};

// All groups of a game.
class SoundMixer final : public DataAsset {
 public:
  static void Describe(TypeBuilder<SoundMixer>& type);

  // For all groups with that Setting. False when no group has it.
  bool SetVolume(std::string_view setting, float decibels);
  SoundGroup* FindGroup(std::string_view name) const;  // the first of that name, or null

  struct Weighted {
    Ref<SoundSnapshot> Snapshot;
    float Weight;
  };
  // Takes effect at once; a transition calls it every frame with new weights.
  void Blend(std::span<const Weighted> snapshots);

 private:
  std::vector<Ref<SoundGroup>> Groups_;
};

}  // namespace engine
