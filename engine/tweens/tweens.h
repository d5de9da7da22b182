#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/tweens/tween.h"

namespace engine {

// What a Tween is a handle of: one movement, or the items of a sequence.
struct TweenBody {
  struct Item {  // of a sequence
    float At;
    std::shared_ptr<TweenBody> Tween;
    std::function<void()> Call;  // instead
    bool Done = false;
  };

  // To a moment since it was made. Whatever lies on the way there is called.
  void GoTo(float time);
  void Finish();
  void Kill(bool complete);
  // Its object is destroyed but still there: time stands still, only the object's OnDestroy may complete it.
  bool Orphaned() const { return HasTarget && !Target && Target.EvenDestroyed(); }
  void Rewind();  // for another pass
  void ShowAt(float time);  // forward or backward, calling nobody
  float Length() const;  // seconds of one pass
  float TotalLength() const;  // with its delay and all passes; an endless one counts once
  void Insert(Item item);

  Ref<Object> Target;
  bool HasTarget = false;
  std::unique_ptr<Motion> What;  // null: a sequence
  std::vector<Item> Items;  // by time
  float LastAppended = 0;  // where the sequence's latest appended tween begins

  float Seconds = 0, Delay = 0;
  int Loops = 1;  // -1: without end
  LoopStyle Style = LoopStyle::Restart;
  bool Unscaled = false, Relative = false;
  Ease How = Ease::OutQuad;
  Curve Custom;  // instead, unless it is empty
  std::function<void()> Start, Step, Complete;

  float Time = 0;
  int Pass = 0;
  bool Playing = true, Begun = false, Nested = false;
  Link Waiters;

 private:
  void Play(float time);
  void Show(float share);
  void PlayItems(float time, bool toTheEnd);
};

// All tweens that play: the frame's moment for them.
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
