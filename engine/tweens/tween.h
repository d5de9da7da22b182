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

// A value on its way to a goal. It plays from the next tween phase on, which follows OnUpdate, and ends silently with
// the object it changes. This is a handle: keep it to kill the tween, or drop it.
//   FadeTo(group, 1, 0.25f).SetUnscaled().OnComplete([this] { Shown(); });
//   co_await MoveTo(card, table, 0.5f).SetEase(Ease::OutBack);
class Tween {
 public:
  Tween() = default;  // none: not playing, and killing it does nothing
  explicit Tween(std::shared_ptr<TweenBody> body) : body_(std::move(body)) {}

  Tween& SetEase(Ease ease);  // OutQuad at first
  Tween& SetEase(Curve curve);  // over 0 to 1, and may leave that range
  Tween& SetDelay(float seconds);
  Tween& SetLoops(int passes, LoopStyle style = LoopStyle::Restart);  // -1: without end
  Tween& SetUnscaled(bool on = true);  // goes on in a pause
  Tween& SetRelative();  // the goal counts from where it starts
  Tween& OnStart(std::function<void()> call);  // once its delay is over
  Tween& OnStep(std::function<void()> call);  // after each change
  Tween& OnComplete(std::function<void()> call);  // not when it is killed, nor when its object goes

  bool Playing() const;  // from its making to its end, delay included
  void Kill(bool complete = false);  // completing: jumps to the end and tells so
  void Complete() { Kill(true); }

  // co_await goes on when it has ended in any way.
  bool Done() const { return !Playing(); }
  void Wait(Waiter& waiter) const;
  void Result() const {}

  friend bool operator==(const Tween&, const Tween&) = default;

 protected:
  friend class Sequence;
  std::shared_ptr<TweenBody> body_;
};

// Several tweens one after another or side by side, with pauses and calls between them. Its own clock, loops and delay
// hold for all of them.
//   Sequence s = StartSequence(this);
//   s.Append(ScaleTo(card, 1.2f, 0.1f)).Join(FadeTo(glow, 1, 0.1f)).AppendInterval(0.3f).AppendCall([this] { Flip();
//   });
class Sequence : public Tween {
 public:
  Sequence() = default;

  Sequence& Append(const Tween& tween);  // after all there is so far
  Sequence& Join(const Tween& tween);  // together with the tween appended last
  Sequence& Insert(float at, const Tween& tween);  // seconds from the start
  Sequence& AppendInterval(float seconds);
  Sequence& AppendCall(std::function<void()> call);
  Sequence& InsertCall(float at, std::function<void()> call);

 private:
  friend Sequence StartSequence(Ref<Object> owner);
  explicit Sequence(std::shared_ptr<TweenBody> body) : Tween(std::move(body)) {}
};
Sequence StartSequence(Ref<Object> owner);  // ends silently with its owner; null: with the game

// Kills whatever changes this object or a component of it.
void KillTweens(const SceneObject& target, bool complete = false);
void KillTweens(const Component& target, bool complete = false);

// ---- what moves: each starts from what it finds when its delay is over ----

Tween MoveTo(SceneObject& object, Vec3 position, float seconds);  // in the world
Tween MoveLocalTo(SceneObject& object, Vec3 position, float seconds);
Tween MoveLocalTo(SceneObject& object, int axis, float position,
                  float seconds);  // 0, 1, 2: x, y, z; the others stay free
Tween MoveTo(RectTransform& rectangle, Vec2 anchoredPosition, float seconds);
Tween ScaleTo(SceneObject& object, Vec3 scale, float seconds);
inline Tween ScaleTo(SceneObject& object, float scale, float seconds) { return ScaleTo(object, Vec3(scale), seconds); }
Tween TurnTo(SceneObject& object, Quat localRotation, float seconds);  // the short way
Tween TurnBy(SceneObject& object, Vec3 degrees, float seconds);  // about its own axes, also several times round
Tween FadeTo(CanvasGroup& group, float alpha, float seconds);
Tween FadeTo(Graphic& graphic, float alpha, float seconds);

// Swings out by `strength` and back, with so many vibrations; elasticity 0 only swings to the one side.
Tween PunchScale(SceneObject& object, Vec3 strength, float seconds, int vibrations = 10, float elasticity = 1);
Tween PunchPosition(SceneObject& object, Vec3 strength, float seconds, int vibrations = 10, float elasticity = 1);
// Trembles within `strength`, about so many times, fading out or to the very end. Comes back to its place.
Tween ShakePosition(SceneObject& object, Vec3 strength, float seconds, int vibrations = 10, bool fades = true);
Tween ShakeRotation(SceneObject& object, Vec3 degrees, float seconds, int vibrations = 10, bool fades = true);

// Any value: ValueTo(image, &Image::FillAmount, &Image::SetFillAmount, 1.f, 0.5f), or with two lambdas.
template <class Target, class Get, class Set, class T>
Tween ValueTo(Target& target, Get get, Set set, T goal, float seconds);

// ---- bodies ----

// One kind of movement. Begin reads where it starts; Show puts the value that far along, which may lie outside of 0
// and 1.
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
