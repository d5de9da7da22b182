/*
 * Works out how loud and how clear each group is. Decibels are added along the chain of parents,
 * brightness is multiplied. Settings, snapshots and ducking each write a value of their own, so
 * none undoes another. Ducking compares frame numbers: NotePlaying has to mark the playing groups
 * before UpdateDucking runs in the same frame.
 */
#include "engine/audio/sound_mixer.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/time.h"

namespace engine {

void SoundGroup::Describe(TypeBuilder<SoundGroup>& type) {
  type.Field("Parent", &SoundGroup::Parent_)
      .Field("Volume", &SoundGroup::Volume_)
      .Field("Setting", &SoundGroup::Setting_)
      .Field("DuckedBy", &SoundGroup::DuckedBy_)
      .Field("DuckedVolume", &SoundGroup::DuckedVolume_);
}

float SoundGroup::Decibels() const {
  const float own = Volume_ + set_ + mixed_ + ducked_;
  return Parent_ ? own + Parent_->Decibels() : own;
}

float SoundGroup::Brightness() const { return Parent_ ? brightness_ * Parent_->Brightness() : brightness_; }

void SoundGroup::NotePlaying() {
  lastPlayingFrame_ = Time::Frame();
  // Marks the parents too, so a group that is ducked by a parent also reacts to sounds in its
  // children.
  if (Parent_) Parent_->NotePlaying();
}

void SoundGroup::UpdateDucking() {
  if (Parent_) Parent_->UpdateDucking();
  // Several sounds or child groups may ask in one frame; only the first call moves the volume, or
  // it would fade too fast.
  if (std::exchange(lastDuckingFrame_, Time::Frame()) == Time::Frame()) return;
  const bool isDucked = DuckedBy_ && DuckedBy_->lastPlayingFrame_ == Time::Frame();
  const float seconds = isDucked ? 0.1f : 0.6f;
  // The whole way takes 0.1 seconds down and 0.6 back: for -9 decibels that is 90 and 15 decibels
  // a second. Unscaled time keeps this speed when the game runs slower.
  ducked_ = MoveTowards(ducked_, isDucked ? DuckedVolume_ : 0, std::abs(DuckedVolume_) * Time::UnscaledDelta() / seconds);
}

void SoundSnapshot::Entry::Describe(TypeBuilder<Entry>& type) {
  type.Field("Group", &Entry::Group).Field("Volume", &Entry::Volume).Field("Brightness", &Entry::Brightness);
}
void SoundSnapshot::Describe(TypeBuilder<SoundSnapshot>& type) { type.Field("Groups", &SoundSnapshot::Groups_); }

void SoundMixer::Describe(TypeBuilder<SoundMixer>& type) { type.Field("Groups", &SoundMixer::Groups_); }

bool SoundMixer::SetVolume(std::string_view setting, float decibels) {
  bool found = false;
  for (const Ref<SoundGroup>& group : Groups_) {
    if (!group || group->Setting_ != setting) continue;
    group->set_ = decibels;
    found = true;
  }
  return found;
}

SoundGroup* SoundMixer::FindGroup(std::string_view name) const {
  const auto found =
      std::find_if(Groups_.begin(), Groups_.end(), [&](auto& group) { return group && group->Name() == name; });
  return found == Groups_.end() ? nullptr : found->Get();
}

void SoundMixer::Blend(std::span<const Weighted> snapshots) {
  float all = 0;
  // A null snapshot counts here as well, so its weight pulls towards no change.
  for (const Weighted& one : snapshots) all += one.Weight;
  for (const Ref<SoundGroup>& group : Groups_) {
    if (!group) continue;
    // Starts afresh at each call, so blends do not pile up and an empty list clears the last one.
    group->mixed_ = 0;
    group->brightness_ = 1;
    for (const Weighted& one : snapshots) {
      if (!one.Snapshot || all <= 0) continue;
      for (const SoundSnapshot::Entry& entry : one.Snapshot->Groups()) {
        if (entry.Group != group) continue;
        // With weights 1 and 3, an entry of -8 decibels in the first snapshot adds -2.
        group->mixed_ += entry.Volume * one.Weight / all;
        group->brightness_ += (entry.Brightness - 1) * one.Weight / all;
      }
    }
  }
}

}  // namespace engine
