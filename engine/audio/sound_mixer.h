#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/assets.h"

namespace engine {

// Sounds that are turned up and down together. Volumes are decibels: 0 leaves them as they are, -6 halves them.
class SoundGroup final : public DataAsset {
 public:
  static void Describe(TypeBuilder<SoundGroup>& type);

  float Decibels() const;  // of all that turns it up or down, its parents included
  float Brightness() const;  // 1 clear to 0 muffled

 private:
  friend class SoundMixer;
  friend class Sound;
  void Sounds();  // something in it does, in this frame
  void StepBack();  // for the group that ducks it: quickly, and slowly forward again

  Ref<SoundGroup> Parent_;  // turns this group up and down along with itself
  float Volume_ = 0;  // decibels
  std::string Setting_;  // the name under which code sets its volume: "MusicVolume"
  Ref<SoundGroup> DuckedBy_;  // steps back while anything in that group sounds
  float DuckedVolume_ = -9;  // decibels, then

  float set_ = 0, mixed_ = 0, ducked_ = 0;  // decibels
  float brightness_ = 1;
  std::uint64_t soundsIn_ = 0, steppedIn_ = 0;  // frames
};

// How loud and how muffled groups are in one situation: in a pause, under water. Groups it leaves out are as usual.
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

// The desk that the groups of a game stand on.
class SoundMixer final : public DataAsset {
 public:
  static void Describe(TypeBuilder<SoundMixer>& type);

  // By the name that a group gives its setting. False when there is none.
  bool SetVolume(std::string_view setting, float decibels);
  SoundGroup* FindGroup(std::string_view name) const;  // the first of that name, or null

  struct Weighted {
    Ref<SoundSnapshot> Snapshot;
    float Weight;
  };
  // At once. Who wants a transition calls it every frame.
  void Blend(std::span<const Weighted> snapshots);

 private:
  std::vector<Ref<SoundGroup>> Groups_;
};

}  // namespace engine
