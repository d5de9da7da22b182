#pragma once
#include <cmath>
#include <functional>
#include <memory>
#include <type_traits>

#include "engine/math/colour.h"
#include "engine/math/curve.h"
#include "engine/objects/scene_object.h"
#include "engine/tweens/ease.h"

namespace engine {

class CanvasGroup;
class Graphic;
class RectTransform;
struct TweenBody;
struct Waiter;

enum class LoopStyle : std::uint8_t { Restart, BackAndForth };

// Handle of an animated value: keep it to kill the tween, or drop it. A tween plays from the next Tweens::Update on,
// which follows OnUpdate, and ends without OnComplete when the object it changes is destroyed.
//   FadeTo(group, 1, 0.25f).SetUnscaled().OnComplete([this] { Shown(); });
//   co_await MoveTo(card, table, 0.5f).SetEase(Ease::OutBack);
class Tween {
 public:
  Tween() = default;  // an empty handle: not playing, and killing it does nothing
  explicit Tween(std::shared_ptr<TweenBody> body) : body_(std::move(body)) {}

  Tween& SetEase(Ease ease);  // OutQuad by default
  Tween& SetEase(Curve curve);  // times 0 to 1; its values may leave that range
  Tween& SetDelay(float seconds);
  Tween& SetLoops(int passes, LoopStyle style = LoopStyle::Restart);  // -1: endless
  Tween& SetUnscaled(bool on = true);  // goes on in a pause
  Tween& SetRelative();  // the goal is an offset from the value at the start
  Tween& OnStart(std::function<void()> call);  // called once the delay is over
  // Called at the end, but not when the tween is killed or its object destroyed.
  Tween& OnComplete(std::function<void()> call);

  bool Playing() const;  // true from the tween's creation to its end, delay included
  void Kill(bool complete = false);  // `complete` jumps to the end and calls OnComplete
  void Complete() { Kill(true); }

  // co_await goes on when the tween has ended, for whatever reason.
  bool Done() const { return !Playing(); }
  void Wait(Waiter& waiter) const;
  void Result() const {}

  friend bool operator==(const Tween&, const Tween&) = default;

 protected:
  friend class Sequence;
  std::shared_ptr<TweenBody> body_;
};

// Several tweens one after another or side by side, with pauses and calls between them. Delay, loops and clock of the
// sequence apply to all of them together.
//   Sequence s = StartSequence(this);
//   s.Append(ScaleTo(card, 1.2f, 0.1f)).Join(FadeTo(glow, 1, 0.1f)).AppendInterval(0.3f).AppendCall([this] { Flip();
//   });
class Sequence : public Tween {
 public:
  Sequence() = default;

  Sequence& Append(const Tween& tween);  // after everything added so far
  Sequence& Join(const Tween& tween);  // together with the tween appended last
  Sequence& Insert(float at, const Tween& tween);  // seconds from the start
  Sequence& AppendInterval(float seconds);
  Sequence& AppendCall(std::function<void()> call);
  Sequence& InsertCall(float at, std::function<void()> call);

 private:
  friend Sequence StartSequence(Ref<Object> owner);
  explicit Sequence(std::shared_ptr<TweenBody> body) : Tween(std::move(body)) {}
};
Sequence StartSequence(Ref<Object> owner);  // ends with its owner, without OnComplete; null: with the game

// Kills all tweens that change this object or a component of it.
void KillTweens(const SceneObject& target, bool complete = false);
void KillTweens(const Component& target, bool complete = false);

// ---- kinds of movement: each starts from the value that it finds once its delay is over ----

Tween MoveTo(SceneObject& object, Vec3 position, float seconds);  // in world space
Tween MoveLocalTo(SceneObject& object, Vec3 position, float seconds);
// Moves along one axis (0, 1, 2: x, y, z) and leaves the others free.
Tween MoveLocalTo(SceneObject& object, int axis, float position, float seconds);
Tween MoveTo(RectTransform& rectangle, Vec2 anchoredPosition, float seconds);
Tween ScaleTo(SceneObject& object, Vec3 scale, float seconds);
inline Tween ScaleTo(SceneObject& object, float scale, float seconds) { return ScaleTo(object, Vec3(scale), seconds); }
Tween TurnTo(SceneObject& object, Quat localRotation, float seconds);  // the short way
// About its own axes; more than 360 turns it several times round.
Tween TurnBy(SceneObject& object, Vec3 degrees, float seconds);
Tween FadeTo(CanvasGroup& group, float alpha, float seconds);
Tween FadeTo(Graphic& graphic, float alpha, float seconds);

// Swings out by `strength` and back, with so many vibrations. With elasticity 0 it swings to one side only.
Tween PunchScale(SceneObject& object, Vec3 strength, float seconds, int vibrations = 10, float elasticity = 1);
Tween PunchPosition(SceneObject& object, Vec3 strength, float seconds, int vibrations = 10, float elasticity = 1);
// Shakes within `strength`, about so many times, and comes back to its place. With `fades` the shaking dies away.
Tween ShakePosition(SceneObject& object, Vec3 strength, float seconds, int vibrations = 10, bool fades = true);
Tween ShakeRotation(SceneObject& object, Vec3 degrees, float seconds, int vibrations = 10, bool fades = true);

// Changes any value: ValueTo(image, &Image::FillAmount, &Image::SetFillAmount, 1.f, 0.5f), or with two lambdas.
template <class Target, class Get, class Set, class T>
Tween ValueTo(Target& target, Get get, Set set, T goal, float seconds);

// ---- bodies ----

// One kind of movement. Begin reads the start value; Show sets the value at a share of the way, which may lie outside
// of 0 and 1.
struct Motion {
  virtual ~Motion() = default;
  virtual void Begin(bool relative) = 0;
  virtual void Show(float share) = 0;
};
Tween StartTween(Ref<Object> target, std::unique_ptr<Motion> motion, float seconds);

template <class T>
T Between(const T& from, const T& to, float share) {
  if constexpr (std::is_integral_v<T>) {
    return static_cast<T>(std::lround(from + (static_cast<double>(to) - from) * share));
  } else if constexpr (std::is_same_v<T, Colour>) {
    return {Between(from.R, to.R, share), Between(from.G, to.G, share), Between(from.B, to.B, share),
            Between(from.A, to.A, share)};
  } else if constexpr (std::is_same_v<T, Quat>) {
    return glm::slerp(from, to, share);
  } else {
    return from + (to - from) * share;
  }
}

template <class Target, class Get, class Set, class T>
struct ValueMotion final : Motion {
  ValueMotion(Target& target, Get get, Set set, T goal)
      : What(&target), Read(std::move(get)), Write(std::move(set)), Goal(goal) {}
  void Begin(bool relative) override {
    if constexpr (std::invocable<Get&>) {
      From = Read();
    } else {
      From = std::invoke(Read, *What);
    }
    To = Goal;
    if constexpr (!std::is_same_v<T, Quat> && requires { Goal + From; }) {
      if (relative) To = static_cast<T>(Goal + From);
    }
  }
  void Show(float share) override {
    const T value = share == 1 ? To : Between(From, To, share);
    if constexpr (std::invocable<Set&, T>) {
      Write(value);
    } else {
      std::invoke(Write, *What, value);
    }
  }
  Target* What;
  Get Read;
  Set Write;
  T Goal, From{}, To{};
};

template <class Target, class Get, class Set, class T>
Tween ValueTo(Target& target, Get get, Set set, T goal, float seconds) {
  return StartTween(&target,
                    std::make_unique<ValueMotion<Target, Get, Set, T>>(target, std::move(get), std::move(set), goal),
                    seconds);
}

}  // namespace engine
