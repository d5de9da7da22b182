#pragma once
#include <span>
#include <string>
#include <string_view>

#include "engine/data/data_asset.h"

namespace engine {

// Sounds that are turned up and down together.
class SoundGroup : public DataAsset {
 public:
  static void Describe(TypeBuilder<SoundGroup>& type);
};

// How loud and how muffled each group is in one situation: in a pause, under water.
class SoundSnapshot : public DataAsset {
 public:
  static void Describe(TypeBuilder<SoundSnapshot>& type);
};

// The desk that all sound goes through.
class SoundMixer : public DataAsset {
 public:
  static void Describe(TypeBuilder<SoundMixer>& type);

  // Volumes that settings change, by the name that a group gives its own: "MusicVolume". False for an unknown name.
  bool SetVolume(std::string_view name, float decibels);
  Ref<SoundGroup> FindGroup(std::string_view name) const;  // the first of that name

  struct Weighted {
    Ref<SoundSnapshot> Snapshot;
    float Weight;
  };
  void Blend(std::span<const Weighted> snapshots);  // at once; who wants a transition calls it every frame
};

}  // namespace engine
