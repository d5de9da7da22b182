/*
 * Interpolates keyed joint movements and prepares clips after loading. A KeyTrack keeps its keys
 * sorted by time with a slope for each, which At feeds into a Hermite curve. OnLoad first fills in
 * reflected and mirrored joints, then softens their tracks with the clip's own Loops, because the
 * KeyTrack constructor assumes a clip that does not loop; last it sorts the events.
 */
#include "engine/animation/animation_clip.h"

#include <algorithm>
#include <cmath>

namespace engine {

// ---- keys ----

KeyTrack::KeyTrack(std::vector<Key> keys) : keys_(std::move(keys)) {
  // At looks for the first later key, so the order matters; keys with equal times keep the order
  // they came in.
  std::stable_sort(keys_.begin(), keys_.end(), [](const Key& a, const Key& b) { return a.At < b.At; });
  Soften(false);
}

void KeyTrack::Soften(bool loops) {
  loops_ = loops;
  const int count = static_cast<int>(keys_.size());
  // The key at this index. In a loop, the keys beyond either end are those of the pass before or after.
  const auto neighbour = [&](int i) {
    // With keys at 0.1, 0.5 and 0.9, index -1 gives the last key at 0.9 - 1 = -0.1 and index 3 the
    // first at 1.1, so times still rise across the seam.
    Key key = keys_[(i + count) % count];
    key.At += i < 0 ? -1 : i >= count ? 1 : 0;
    return key;
  };
  for (int i = 0; i < count; ++i) {
    Key& key = keys_[i];
    key.Slope = Vec3(0);
    // Without a loop the end keys lack a neighbour on one side and stay flat.
    if (!loops && (i == 0 || i == count - 1)) continue;
    const Key before = neighbour(i - 1), after = neighbour(i + 1);
    for (int axis = 0; axis < 3; ++axis) {
      key.Slope[axis] = SoftSlope(before.At, before.Value[axis], key.At, key.Value[axis], after.At, after.Value[axis]);
    }
  }
}

Vec3 KeyTrack::At(float share) const {
  if (keys_.empty()) return Vec3(0);
  if (keys_.size() == 1) return keys_[0].Value;
  std::size_t next = 0;
  while (next < keys_.size() && keys_[next].At <= share) ++next;
  if (!loops_) {
    if (next == 0) return keys_.front().Value;
    if (next == keys_.size()) return keys_.back().Value;
  }
  // In a loop the span may cross the end: with keys at 0.2 and 0.8, share 0.9 lies between the
  // second and the first, length is 0.2 - 0.8 + 1 = 0.4, from is 0.1, and the curve is read at
  // 0.25.
  const Key &a = keys_[next == 0 ? keys_.size() - 1 : next - 1], &b = keys_[next == keys_.size() ? 0 : next];
  const float length = b.At - a.At + (b.At > a.At ? 0 : 1);
  const float from = share - a.At + (share < a.At ? 1 : 0);
  Vec3 value;
  for (int axis = 0; axis < 3; ++axis) {
    // Slopes are per share of the clip, while the curve runs from 0 to 1 within the span, hence
    // the factor `length`.
    value[axis] = Hermite(a.Value[axis], a.Slope[axis] * length, b.Value[axis], b.Slope[axis] * length, from / length);
  }
  return value;
}

void Value<KeyTrack>::Read(KeyTrack& to, const DataNode& data, const Reader& reader) {
  std::vector<KeyTrack::Key> keys;
  for (std::size_t i = 0; i < data.Size(); ++i) {
    Vec4 key{0};
    Value<Vec4>::Read(key, data.At(i), reader.Inside(std::to_string(i)));
    if (key.x < 0 || key.x > 1) reader.Complain("a key lies outside of the clip, which runs from 0 to 1");
    // Returns before `to` is assigned, so the track keeps its former keys; equal times are refused
    // as well.
    if (!keys.empty() && key.x <= keys.back().At) return reader.Complain("the keys' times must rise");
    keys.push_back({key.x, Vec3(key.y, key.z, key.w), Vec3(0)});
  }
  to = KeyTrack(std::move(keys));
}

void Value<KeyTrack>::Write(const KeyTrack& from, DataWriter& data) {
  data.SetList();
  for (const KeyTrack::Key& key : from.Keys()) {
    DataWriter entry = data.Append();
    Value<Vec4>::Write(Vec4(key.At, key.Value), entry);
  }
}

// ---- the clip ----

void AnimationClip::Joint::Describe(TypeBuilder<Joint>& type) {
  type.Field("Name", &Joint::Name)
      .Field("Turn", &Joint::Turn)
      .Field("Move", &Joint::Move)
      .Field("Scale", &Joint::Scale)
      .Field("Alpha", &Joint::Alpha);
}
void AnimationClip::Signal::Describe(TypeBuilder<Signal>& type) {
  type.Field("At", &Signal::At).Field("Call", &Signal::Call);
}
void AnimationClip::Describe(TypeBuilder<AnimationClip>& type) {
  type.Field("Length", &AnimationClip::Length)
      .Field("Loops", &AnimationClip::Loops)
      .Field("Mirrored", &AnimationClip::Mirrored)
      .Field("Joints", &AnimationClip::Joints)
      .Field("Events", &AnimationClip::Events)
      .Field("Reflects", &AnimationClip::Reflects);
}

float AnimationClip::ShareAt(float normalizedTime) const {
  if (!Loops) return std::clamp(normalizedTime, 0.f, 1.f);
  // floor brings negative times into range, too: -0.25 gives 0.75.
  return normalizedTime - std::floor(normalizedTime);
}

static KeyTrack Mirror(const KeyTrack& track, Vec3 signs, float later) {
  std::vector<KeyTrack::Key> keys = track.Keys();
  for (KeyTrack::Key& key : keys) {
    key.At += later;
    // Keys pushed past the end come round: 0.7 plus 0.5 becomes 0.2, and the constructor sorts
    // again. Without a shift a key at 1 stays at 1.
    if (later > 0 && key.At >= 1) key.At -= 1;
    key.Value *= signs;
  }
  return KeyTrack(std::move(keys));
}

static AnimationClip::Joint Mirror(const AnimationClip::Joint& joint, std::string name, float later) {
  return {std::move(name), Mirror(joint.Turn, {1, -1, -1}, later), Mirror(joint.Move, {-1, 1, 1}, later),
          Mirror(joint.Scale, {1, 1, 1}, later), joint.Alpha};
}

// "ArmL" becomes "ArmR".
static std::string OtherSide(std::string name) {
  if (name.ends_with('L')) {
    name.back() = 'R';
  } else if (name.ends_with('R')) {
    name.back() = 'L';
  }
  return name;
}

void AnimationClip::Reflect(const AnimationClip& other) {
  Length = other.Length;
  Loops = other.Loops;
  for (const Joint& joint : other.Joints) Joints.push_back(Mirror(joint, OtherSide(joint.Name), 0));
  for (Signal event : other.Events) {
    // "StepLeft" becomes "StepRight". Only the first find is replaced, and "Right" is replaced
    // only in a name without "Left", so no name is turned back.
    if (const std::size_t left = event.Call.find("Left"), right = event.Call.find("Right"); left != event.Call.npos) {
      event.Call.replace(left, 4, "Right");
    } else if (right != event.Call.npos) {
      event.Call.replace(right, 5, "Left");
    }
    Events.push_back(event);
  }
}

void AnimationClip::OnLoad() {
  if (Reflects && Joints.empty()) Reflect(*Reflects);
  if (Mirrored) {
    const float later = Loops ? 0.5f : 0;
    // The count is taken first, so joints appended here are not visited. `left` is not used after
    // push_back, which may move the joints.
    for (std::size_t i = 0, written = Joints.size(); i < written; ++i) {
      const Joint& left = Joints[i];
      if (!left.Name.ends_with('L')) continue;
      const std::string name = OtherSide(left.Name);
      if (std::any_of(Joints.begin(), Joints.end(), [&](const Joint& j) { return j.Name == name; })) continue;
      Joints.push_back(Mirror(left, name, later));
    }
  }
  for (Joint& joint : Joints) {
    for (KeyTrack* track : {&joint.Turn, &joint.Move, &joint.Scale}) track->Soften(Loops);
  }
  // EachPassed calls events in list order, so within a pass they must stand by time.
  std::stable_sort(Events.begin(), Events.end(), [](const Signal& a, const Signal& b) { return a.At < b.At; });
}

void AnimationClip::CheckContent(const Reader& reader) const {
  // AnimationPlayer divides its time by Length.
  if (Length <= 0) reader.Complain("the clip has no length");
  for (const Signal& event : Events) {
    if (event.At < 0 || event.At > 1) reader.Complain("event " + event.Call + " lies outside of the clip");
  }
}

}  // namespace engine
