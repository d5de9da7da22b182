#pragma once
#include <cmath>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/math/curve.h"

namespace engine {

// Three numbers that change softly from key to key. In data: [[at, x, y, z], …].
class KeyTrack {
 public:
  struct Key {
    float At;  // share of the clip: 0 its start, 1 its end
    Vec3 Value, Slope;
  };

  KeyTrack() = default;
  explicit KeyTrack(std::vector<Key> keys);  // the slopes follow from the values

  bool Empty() const { return keys_.empty(); }
  const std::vector<Key>& Keys() const { return keys_; }
  Vec3 At(float share) const;  // 0, 0, 0 without keys
  void Soften(bool loops);  // slopes that join each key softly to its neighbours; in a loop also the last to the first

 private:
  std::vector<Key> keys_;
  bool loops_ = false;
};

template <>
struct Value<KeyTrack> {
  static void Read(KeyTrack& to, const DataNode& data, const Reader& reader);
  static void Copy(KeyTrack& to, const KeyTrack& from, const Copier&) { to = from; }
  static void Write(const KeyTrack& from, DataWriter& data);
};

// Keyed movements of joints, each measured from the place the joint has in its template.
class AnimationClip final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AnimationClip>& type);

  struct Joint {
    static void Describe(TypeBuilder<Joint>& type);
    // An object anywhere below the animated one, or a path with slashes; empty: the animated object itself.
    std::string Name;
    KeyTrack Turn;  // degrees about z, then x, then y
    KeyTrack Move;  // metres in the axes of the parent; canvas units on a canvas
    KeyTrack Scale;  // times as large
    Curve Alpha;  // alpha of the object's canvas group or graphic, as a factor for that of the template
  };
  struct Signal {
    static void Describe(TypeBuilder<Signal>& type);
    float At = 0;  // share of the clip
    std::string Call;  // an operation of a component beside the animator
  };

  float Length = 1;  // seconds
  bool Loops = false;
  // Saves half of the keys: a joint "…R" without keys moves as its "…L" does, mirrored, and in a loop half a clip
  // later.
  bool Mirrored = false;
  std::vector<Joint> Joints;
  std::vector<Signal> Events;
  // The clip that this one shows mirrored. Left and right change places in the names of its events, too.
  Ref<AnimationClip> Reflects;

  // Turns passes of the clip (1.5: halfway through the second) into a share of it. A clip that does not loop stays at
  // 1.
  float ShareAt(float normalizedTime) const;
  // Calls `call` for each event between two such times.
  template <class F>
  void EachPassed(float before, float now, F call) const {
    if (Events.empty() || now <= before) return;
    const float first = Loops ? std::floor(before) : 0, last = Loops ? std::floor(now) : 0;
    for (float pass = first; pass <= last; ++pass) {
      for (const Signal& event : Events) {
        const float at = pass + event.At;
        // An event at the very end counts in the step that reaches it: the next step may belong to another clip.
        if (event.At >= 1 ? before < at && at <= now : before <= at && at < now) call(event);
      }
    }
  }

  void OnLoad() override;
  void CheckContent(const Reader& reader) const;

 private:
  void Reflect(const AnimationClip& other);
};

}  // namespace engine
