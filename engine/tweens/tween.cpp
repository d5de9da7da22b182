/*
 * Builds and steers movements over time. A Tween or Sequence is a handle that shares its TweenBody
 * with the list `tweens`, which gets the body as soon as it is made; setters chained later change
 * that same body. A sequence holds other bodies and calls, each at a time of its own. Simple
 * movements hand a getter and a setter to ValueTo, while punches, shakes and TurnBy run on Swing,
 * which adds an offset to the state noted when it begins. Killing by target walks the list and
 * goes down into sequences.
 */
#include "engine/tweens/tween.h"

#include <algorithm>

#include "engine/math/noise.h"
#include "engine/routines/waiter.h"
#include "engine/tweens/tweens.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/graphic.h"
#include "engine/ui/rect_transform.h"

namespace engine {

// ---- handles ----

template <class F>
static Tween& With(Tween& tween, TweenBody* body, F change) {
  // A handle without a body ignores the change, so a chain of setters works on it as well.
  if (body) change(*body);
  return tween;
}
Tween& Tween::SetEase(Ease ease) {
  return With(*this, body_.get(), [&](TweenBody& b) { b.How = ease; });
}
Tween& Tween::SetEase(Curve curve) {
  return With(*this, body_.get(), [&](TweenBody& b) { b.Custom = std::move(curve); });
}
Tween& Tween::SetDelay(float seconds) {
  // A negative delay counts as none.
  return With(*this, body_.get(), [&](TweenBody& b) { b.Delay = std::max(0.f, seconds); });
}
Tween& Tween::SetLoops(int passes, LoopStyle style) {
  return With(*this, body_.get(), [&](TweenBody& b) { b.Loops = passes, b.Style = style; });
}
Tween& Tween::SetUnscaled(bool on) {
  return With(*this, body_.get(), [&](TweenBody& b) { b.Unscaled = on; });
}
Tween& Tween::SetRelative() {
  return With(*this, body_.get(), [&](TweenBody& b) { b.Relative = true; });
}

// Adds a listener behind the existing ones: a panel may extend the tween that its base class has made.
static void Also(std::function<void()>& before, std::function<void()> call) {
  if (!before) return void(before = std::move(call));
  // Wraps the old listener and the new one in a single call. A third wraps that pair again, so
  // they run in the order in which they were added.
  before = [first = std::move(before), then = std::move(call)] {
    first();
    then();
  };
}
Tween& Tween::OnStart(std::function<void()> call) {
  return With(*this, body_.get(), [&](TweenBody& b) { Also(b.Start, std::move(call)); });
}
Tween& Tween::OnComplete(std::function<void()> call) {
  return With(*this, body_.get(), [&](TweenBody& b) { Also(b.Complete, std::move(call)); });
}

bool Tween::Playing() const { return body_ && body_->Playing; }
void Tween::Kill(bool complete) {
  if (const auto body = body_) body->Kill(complete);  // a copy, since a listener may drop this handle
}
void Tween::Wait(Waiter& waiter) const {
  waiter.For = Waiter::Outside;
  waiter.JoinEndOf(body_->Waiters);
}

Tween StartTween(Ref<Object> target, std::unique_ptr<Motion> motion, float seconds) {
  auto body = std::make_shared<TweenBody>();
  body->Target = target;
  // A tween is marked as having a target in every case, whereas a sequence is marked only when it
  // was given an owner.
  body->HasTarget = true;
  body->What = std::move(motion);
  // A negative length counts as 0.
  body->Seconds = std::max(0.f, seconds);
  tweens->Add(body);
  return Tween(std::move(body));
}

// ---- sequences ----

Sequence StartSequence(Ref<Object> owner) {
  auto body = std::make_shared<TweenBody>();
  body->Target = owner;
  body->HasTarget = static_cast<bool>(owner);
  tweens->Add(body);
  return Sequence(std::move(body));
}

Sequence& Sequence::Append(const Tween& tween) {
  if (!body_) return *this;
  // Takes the length before the new tween goes in, as this is where it starts. With a length of 2,
  // Append(a) puts `a` at 2, and a Join(b) right after it puts `b` at 2 as well.
  body_->LastAppended = body_->Length();
  return Join(tween);
}
Sequence& Sequence::Join(const Tween& tween) { return body_ ? Insert(body_->LastAppended, tween) : *this; }
Sequence& Sequence::Insert(float at, const Tween& tween) {
  if (!body_ || !tween.body_) return *this;
  // The tween has been in `tweens` since it was made, so it must be marked as part of a sequence.
  tween.body_->Nested = true;
  body_->Insert({.At = at, .Tween = tween.body_});
  return *this;
}
Sequence& Sequence::AppendInterval(float seconds) {
  // The pause is not an item; it only extends the sequence's own time: a length of 2 and a pause
  // of 0.5 set Seconds to 2.5. LastAppended stays, so a Join after the pause still starts with the
  // tween before it.
  if (body_) body_->Seconds = body_->Length() + seconds;
  return *this;
}
Sequence& Sequence::AppendCall(std::function<void()> call) {
  // The call goes at the present end, after whatever was appended so far.
  return body_ ? InsertCall(body_->Length(), std::move(call)) : *this;
}
Sequence& Sequence::InsertCall(float at, std::function<void()> call) {
  if (body_) body_->Insert({.At = at, .Call = std::move(call)});
  return *this;
}

// ---- killing by target ----

static void KillIf(TweenBody& body, const auto& isMeant, bool complete) {  // also tweens in sequences
  // Kill may run listeners. Going by index, with the size read anew and the pointer copied, holds
  // up even if they change the items.
  for (std::size_t i = 0; i < body.Items.size(); ++i) {
    if (const auto tween = body.Items[i].Tween) KillIf(*tween, isMeant, complete);
  }
  // A sequence has no Motion of its own, so it is passed over even when its owner is the target;
  // only the tweens inside it are killed.
  if (body.What && isMeant(body)) body.Kill(complete);
}
void KillTweens(const SceneObject& target, bool complete) {
  const auto moves = [&](const TweenBody& body) {
    const Object* const moved = body.Target.Get();
    const auto* component = dynamic_cast<const Component*>(moved);
    // Tweens of the object itself count, and so do those of any component on it. A target that is
    // gone gives null and matches neither.
    return moved == &target || (component && &component->Owner() == &target);
  };
  // The pointer comes by value, which keeps the body alive while it is being killed.
  tweens->Each([&](std::shared_ptr<TweenBody> body) { KillIf(*body, moves, complete); });
}
void KillTweens(const Component& target, bool complete) {
  // Matches this component alone; tweens of its object or of other components there go on.
  const auto moves = [&](const TweenBody& body) { return body.Target.Get() == &target; };
  tweens->Each([&](std::shared_ptr<TweenBody> body) { KillIf(*body, moves, complete); });
}

// ---- kinds ----

Tween MoveTo(SceneObject& object, Vec3 position, float seconds) {
  return ValueTo(object, &SceneObject::Position, &SceneObject::SetPosition, position, seconds);
}
Tween MoveLocalTo(SceneObject& object, Vec3 position, float seconds) {
  return ValueTo(object, &SceneObject::LocalPosition, &SceneObject::SetLocalPosition, position, seconds);
}
Tween MoveLocalTo(SceneObject& object, int axis, float position, float seconds) {
  const auto get = [axis](const SceneObject& o) { return o.LocalPosition()[axis]; };
  const auto set = [axis](SceneObject& o, float value) {
    // Reads the other axes afresh at each step, so one tween for x and another for y can run on
    // the same object together.
    Vec3 place = o.LocalPosition();
    place[axis] = value;
    o.SetLocalPosition(place);
  };
  return ValueTo(object, get, set, position, seconds);
}
Tween MoveTo(RectTransform& rectangle, Vec2 anchoredPosition, float seconds) {
  return ValueTo(rectangle, &RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition, anchoredPosition,
                 seconds);
}
Tween ScaleTo(SceneObject& object, Vec3 scale, float seconds) {
  return ValueTo(object, &SceneObject::LocalScale, &SceneObject::SetLocalScale, scale, seconds);
}
Tween TurnTo(SceneObject& object, Quat localRotation, float seconds) {
  return ValueTo(object, &SceneObject::LocalRotation, &SceneObject::SetLocalRotation, localRotation, seconds);
}
Tween FadeTo(CanvasGroup& group, float alpha, float seconds) {
  return ValueTo(group, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha, alpha, seconds);
}
Tween FadeTo(Graphic& graphic, float alpha, float seconds) {
  return ValueTo(graphic, &Graphic::Alpha, &Graphic::SetAlpha, alpha, seconds);
}

namespace {

// Movements that are added to the place that the object has when they begin.
enum class Place { Position, Rotation, Scale };

// Shows a movement as an offset from the position, rotation or scale noted in Begin. Each Show
// starts from that noted state and not from the last step, so offsets do not pile up and an offset
// of zero leads back to the start.
struct Swing final : Motion {
  using Offset = std::function<Vec3(float share)>;
  Swing(SceneObject& object, Place place, bool returns, Offset offset)
      : Object(&object), What(place), Returns(returns), At(std::move(offset)) {}
  void Begin(bool) override {
    // Must come before the readings below, which have to find the object where the other swing has
    // put it back.
    if (Returns) EndOthers();
    Position = Object->LocalPosition();
    Rotation = Object->LocalRotation();
    Scale = Object->LocalScale();
  }
  void Show(float share) override {
    const Vec3 offset = At(share);
    if (What == Place::Position) Object->SetLocalPosition(Position + offset);
    // The offset stands to the right of the noted rotation, so it turns about the object's own
    // axes.
    if (What == Place::Rotation) Object->SetLocalRotation(Rotation * Euler(offset));
    if (What == Place::Scale) Object->SetLocalScale(Scale + offset);
  }
  // A swing of that kind that still goes on ends first. Else this one would return to the size or place of that moment.
  void EndOthers() const {
    // Punches and shakes of the same Place count as one kind. This swing is in the list too and
    // must not end itself, and one that has not begun has noted no state yet, so it is left alone.
    const auto isSame = [this](const TweenBody& body) {
      const auto* const other = dynamic_cast<const Swing*>(body.What.get());
      return other && other != this && other->Object == Object && other->What == What && other->Returns && body.Begun;
    };
    // Asks for completion and not a mere stop, since the offset of a returning swing is zero only
    // at its end.
    tweens->Each([&](std::shared_ptr<TweenBody> body) { KillIf(*body, isSame, true); });
  }
  SceneObject* Object;
  Place What;
  bool Returns;  // to where the object was
  Offset At;
  Vec3 Position{0}, Scale{1};
  Quat Rotation{1, 0, 0, 0};
};
Tween StartSwing(SceneObject& object, Place place, bool returns, Swing::Offset offset, float seconds) {
  return StartTween(&object, std::make_unique<Swing>(object, place, returns, std::move(offset)), seconds);
}

Tween Punch(SceneObject& object, Place place, Vec3 strength, float seconds, int vibrations, float elasticity) {
  // `count` is the number of half waves, at least 1 so that nothing is divided by zero. The first
  // peak lies in the middle of the first half wave: at 0.1 for 5 vibrations.
  const float count = static_cast<float>(std::max(vibrations, 1)), firstPeak = 0.5f / count;
  return StartSwing(
      object, place, true,
      [=](float share) {
        // The minimum holds full strength up to the first peak, then the wave fades evenly to 0.
        // With 5 vibrations, share 0.3 gives -1 * 0.7 / 0.9, about -0.78; an elasticity of 0.5
        // halves that, and 0 keeps the swing to one side.
        const float wave = std::sin(share * count * Pi) * std::min(1.f, (1 - share) / (1 - firstPeak));
        return share >= 1 ? Vec3(0) : strength * (wave < 0 ? wave * elasticity : wave);
      },
      seconds);
}

Tween Shake(SceneObject& object, Place place, Vec3 strength, float seconds, int vibrations, bool fades) {
  // The object's id goes into the noise along with the time, so that the path depends on the
  // object too.
  const auto lane = static_cast<std::uint32_t>(object.InstanceId());
  // Linear easing is set at the end so that the noise is passed through at an even pace.
  return StartSwing(
             object, place, true,
             [=](float share) {
               // Without this, a shake that does not fade would leave the object wherever the
               // noise had it last.
               if (share >= 1) return Vec3(0);
               return strength * Wander3(share * static_cast<float>(vibrations), lane) * (fades ? 1 - share : 1);
             },
             seconds)
      .SetEase(Ease::Linear);
}

}  // namespace

Tween TurnBy(SceneObject& object, Vec3 degrees, float seconds) {
  // Does not return, so it neither ends other swings nor goes back. The angles are scaled before
  // they become a rotation, so 360 degrees makes a whole turn, with 180 at half time.
  return StartSwing(
      object, Place::Rotation, false, [=](float share) { return degrees * share; }, seconds);
}
Tween PunchScale(SceneObject& object, Vec3 strength, float seconds, int vibrations, float elasticity) {
  return Punch(object, Place::Scale, strength, seconds, vibrations, elasticity);
}
Tween PunchPosition(SceneObject& object, Vec3 strength, float seconds, int vibrations, float elasticity) {
  return Punch(object, Place::Position, strength, seconds, vibrations, elasticity);
}
Tween ShakePosition(SceneObject& object, Vec3 strength, float seconds, int vibrations, bool fades) {
  return Shake(object, Place::Position, strength, seconds, vibrations, fades);
}
Tween ShakeRotation(SceneObject& object, Vec3 degrees, float seconds, int vibrations, bool fades) {
  // The strength reaches Euler as angles about the three axes, not as a distance.
  return Shake(object, Place::Rotation, degrees, seconds, vibrations, fades);
}

}  // namespace engine
