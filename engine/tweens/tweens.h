#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/tweens/tween.h"

namespace engine {

// What a Tween is a handle of: one movement, or a sequence of items.
struct TweenBody {
  struct Item {  // one step of a sequence
    float At;
    std::shared_ptr<TweenBody> Tween;
    std::function<void()> Call;  // called at that time; empty for a step with a tween
    bool Done = false;
  };

  // Plays to a moment, in seconds since the tween was made, with all calls and steps on the way.
  void GoTo(float time);
  void Finish();
  void Kill(bool complete);
  // True while the target is destroyed but still in memory: the tween then stands still, and only the target's
  // OnDestroy may complete it.
  bool Orphaned() const { return HasTarget && !Target && Target.EvenDestroyed(); }
  void Rewind();  // goes back to the start for another loop
  void ShowAt(float time);  // sets the values of that moment, forward or backward, without any call
  float Length() const;  // seconds of one pass
  float TotalLength() const;  // seconds with the delay and all loops; of an endless tween one loop counts
  void Insert(Item item);

  Ref<Object> Target;
  bool HasTarget = false;
  std::unique_ptr<Motion> What;  // null: a sequence
  std::vector<Item> Items;  // the steps of a sequence in the order of their times
  float LastAppended = 0;  // where the sequence's latest appended tween begins

  float Seconds = 0, Delay = 0;
  int Loops = 1;  // -1: without end
  LoopStyle Style = LoopStyle::Restart;
  bool Unscaled = false, Relative = false;
  Ease How = Ease::OutQuad;
  Curve Custom;  // replaces How unless it is empty
  std::function<void()> Start, Complete;

  float Time = 0;
  int Pass = 0;
  bool Playing = true, Begun = false, Nested = false;
  Link Waiters;

 private:
  void Play(float time);
  void Show(float share);
  void PlayItems(float time, bool toTheEnd);
};

// All tweens that play. Frame calls Update once.
class Tweens {
 public:
  void Update();
  void Add(std::shared_ptr<TweenBody> body) { playing_.push_back(std::move(body)); }
  template <class F>
  void Each(F call) {
    for (std::size_t i = 0; i < playing_.size(); ++i) call(std::shared_ptr(playing_[i]));
  }

 private:
  std::vector<std::shared_ptr<TweenBody>> playing_;
};
inline constinit Tweens* tweens = nullptr;

}  // namespace engine
