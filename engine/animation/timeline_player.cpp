/*
 * Plays a Timeline: moves the object bound to each track through the clips of the track, and calls
 * the operations of its markers. Ready matches tracks and Bindings by name and fills bound_, one
 * entry for each track in the same order. While the state is Playing, Advance moves time_ on and
 * shows the poses; RaiseEvents calls the markers between raisedUntil_ and time_ and stops the
 * player at the end. RaiseEvents reads bound_ without filling it, so Advance has to come first for
 * a new Asset.
 */
#include "engine/animation/timeline_player.h"

#include <algorithm>

#include "engine/animation/joint_pose.h"

namespace engine {

void Timeline::Piece::Describe(TypeBuilder<Piece>& type) {
  type.Field("At", &Piece::At).Field("Speed", &Piece::Speed).Field("Clip", &Piece::Clip);
}
void Timeline::Marker::Describe(TypeBuilder<Marker>& type) {
  type.Field("At", &Marker::At).Field("Call", &Marker::Call);
}
void Timeline::Track::Describe(TypeBuilder<Track>& type) {
  type.Field("Name", &Track::Name).Field("Clips", &Track::Clips).Field("Markers", &Track::Markers);
}
void Timeline::Describe(TypeBuilder<Timeline>& type) {
  type.Field("Tracks", &Timeline::Tracks).Field("Length", &Timeline::Length);
}

float Timeline::End() const {
  if (Length > 0) return Length;
  // Without a Length the latest end of a clip or marker counts. A clip of 3 seconds at 2 with
  // Speed 2 ends at 2 + 3 / 2 = 3.5. Clips with a Speed of 0 or less are left out.
  float end = 0;
  for (const Track& track : Tracks) {
    for (const Piece& piece : track.Clips) {
      if (piece.Clip && piece.Speed > 0) end = std::max(end, piece.At + piece.Clip->Length / piece.Speed);
    }
    for (const Marker& marker : track.Markers) end = std::max(end, marker.At);
  }
  return end;
}

void TimelinePlayer::Binding::Describe(TypeBuilder<Binding>& type) {
  type.Field("Track", &Binding::Track).Field("Target", &Binding::Target);
}
void TimelinePlayer::Describe(TypeBuilder<TimelinePlayer>& type) {
  type.Base<Animated>()
      .Field("Asset", &TimelinePlayer::Asset)
      .Field("Bindings", &TimelinePlayer::Bindings)
      .Field("PlaysAtOnce", &TimelinePlayer::PlaysAtOnce)
      .Field("Speed", &TimelinePlayer::Speed)
      .Field("Stopped", &TimelinePlayer::Stopped);
  // Play has two overloads; the cast picks the one without an argument.
  type.Operation("Play", static_cast<void (TimelinePlayer::*)()>(&TimelinePlayer::Play))
      .Operation("Stop", &TimelinePlayer::Stop);
}

TimelinePlayer::TimelinePlayer() = default;
TimelinePlayer::~TimelinePlayer() = default;

// ---- what the tracks move ----

static SceneObject* ObjectOf(Object* target) {
  if (const auto* component = dynamic_cast<Component*>(target)) return &component->Owner();
  return dynamic_cast<SceneObject*>(target);
}

void TimelinePlayer::Bind(Bound& bound, const Timeline::Track& track, Object* target) {
  bound = {.Target = target};
  SceneObject* object = ObjectOf(target);
  if (!object) return;
  bound.Pose = std::make_unique<JointPose>(*object);
  for (const Timeline::Piece& piece : track.Clips) {
    // A piece without a clip gets an empty list, so that Joints[c] still belongs to Clips[c].
    bound.Joints.push_back(piece.Clip ? bound.Pose->Bind(*piece.Clip) : std::vector<int>());
  }
}

void TimelinePlayer::Ready() {
  // Binds anew only when Asset has changed. So what SetBinding has set lasts, and a later change
  // to Bindings has no effect until then.
  if (ready_ == Asset) return;
  ready_ = Asset;
  bound_.clear();
  if (!Asset) return;
  bound_.resize(Asset->Tracks.size());
  for (std::size_t i = 0; i < bound_.size(); ++i) {
    const Timeline::Track& track = Asset->Tracks[i];
    const auto authored =
        std::find_if(Bindings.begin(), Bindings.end(), [&](const auto& b) { return b.Track == track.Name; });
    if (authored != Bindings.end()) Bind(bound_[i], track, authored->Target.Get());
  }
}

TimelinePlayer::Bound* TimelinePlayer::Find(const Timeline::Track& track) {
  Ready();
  for (std::size_t i = 0; i < bound_.size(); ++i) {
    // Compares addresses: the track has to be the element of Asset->Tracks itself, as a copy of it
    // is not found.
    if (&Asset->Tracks[i] == &track) return &bound_[i];
  }
  return nullptr;
}
void TimelinePlayer::SetBinding(const Timeline::Track& track, Ref<Object> target) {
  if (Bound* bound = Find(track)) Bind(*bound, track, target.Get());
}
void TimelinePlayer::ClearBinding(const Timeline::Track& track) { SetBinding(track, nullptr); }

// ---- playing ----

void TimelinePlayer::Play() {
  // A paused player keeps its time and goes on from there; one that plays already just plays on.
  if (state_ == State::Stopped) time_ = raisedUntil_ = 0;
  state_ = State::Playing;
}
void TimelinePlayer::Play(Ref<Timeline> timeline) {
  Stop();
  Asset = timeline;
  Play();
}
void TimelinePlayer::Pause() {
  if (state_ == State::Playing) state_ = State::Paused;
}
void TimelinePlayer::Resume() {
  if (state_ == State::Paused) state_ = State::Playing;
}
void TimelinePlayer::Stop() {
  if (state_ == State::Stopped) return;
  // Set before the event is raised, so a handler sees a stopped player and may call Play.
  state_ = State::Stopped;
  Stopped(*this);
}

void TimelinePlayer::OnEnable() {
  Animated::OnEnable();
  if (PlaysAtOnce) Play();
}
void TimelinePlayer::OnDisable() {
  Animated::OnDisable();
  Stop();
}

void TimelinePlayer::OnRenew(const Component& original) {
  TakeFieldsOf(original);
  ready_ = nullptr;  // drops bindings made for the former use of the object
}

void TimelinePlayer::Advance(float seconds) {
  if (state_ != State::Playing || !Asset) return;
  Ready();
  // Held at the end, so the last pose is still shown, and RaiseEvents finds the end by time_ >=
  // end.
  time_ = std::min(time_ + seconds * Speed, Asset->End());
  for (std::size_t i = 0; i < bound_.size(); ++i) {
    const Bound& bound = bound_[i];
    const Timeline::Track& track = Asset->Tracks[i];
    int playing = -1;  // the latest clip that has begun; it holds its last pose until the next begins
    for (std::size_t c = 0; c < track.Clips.size(); ++c) {
      // The last match in the list wins, whatever its At, so clips have to be listed in order of
      // time.
      if (track.Clips[c].Clip && track.Clips[c].At <= time_) playing = static_cast<int>(c);
    }
    if (playing < 0 || !bound.Pose) continue;
    const Timeline::Piece& piece = track.Clips[playing];
    bound.Pose->Reset();
    // Seconds since the clip began, times its speed, as a share of its length: at time 3, a clip
    // of 4 seconds that began at 2 with Speed 2 is at (3 - 2) * 2 / 4 = 0.5.
    bound.Pose->Mix(*piece.Clip, bound.Joints[playing],
                    piece.Clip->ShareAt((time_ - piece.At) * piece.Speed / piece.Clip->Length), 1);
    bound.Pose->EndLayer(1);
    bound.Pose->Show();
  }
}

void TimelinePlayer::RaiseEvents() {
  if (state_ != State::Playing || !Asset) return;
  // A called operation may destroy this player or give it another Asset; both are checked after
  // each call, before a member is used again.
  const Ref<TimelinePlayer> self = this;
  const Ref<Timeline> asset = Asset;
  const float from = std::exchange(raisedUntil_, time_), end = asset->End();
  const bool over = time_ >= end;
  for (std::size_t i = 0; i < asset->Tracks.size(); ++i) {
    for (const Timeline::Marker& marker : asset->Tracks[i].Markers) {
      // From 1 to 1.5 seconds a marker at 1 is called and one at 1.5 waits for the next time, so
      // none is called twice. At the end there is no next time, so a marker right on it is called
      // now.
      if (marker.At < from || (over ? marker.At > end : marker.At >= raisedUntil_)) continue;
      SceneObject* target = ObjectOf(bound_[i].Target.Get());
      CallOperations(target ? *target : Owner(), marker.Call);
      // A pause does not break off the loop: raisedUntil_ has already moved on, and the markers
      // left would be lost.
      if (!self || state_ == State::Stopped || Asset != asset) return;
    }
  }
  if (over) Stop();
}

}  // namespace engine
