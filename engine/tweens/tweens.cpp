/*
 * Advances tweens frame by frame, and the steps inside sequences. Tweens::Update adds the frame's
 * delta to a top-level body's Time, and GoTo turns that running total into a pass and a position
 * within it, which drives either a Motion or the items of a sequence. Nested tweens get their time
 * from their sequence instead. Callbacks may kill the tween that is calling them, so Playing is
 * tested again after they return.
 */
#include "engine/tweens/tweens.h"

#include <algorithm>
#include <limits>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/routines/waiter.h"

namespace engine {

static void Call(const std::function<void()>& listener, const Ref<Object>& target) {
  if (!listener) return;
  try {
    const std::function<void()> call = listener;  // a copy: the tween may be freed by the call
    call();
  } catch (...) {
    LogException(std::current_exception(), target ? target->Name() + " (tween)" : "A tween", target.Get());
  }
}

void Tweens::Update() {
  const std::size_t count = playing_.size();  // tweens made meanwhile begin in the next frame
  // By index and with a copied pointer, because a callback may add tweens and so reallocate the
  // list.
  for (std::size_t i = 0; i < count; ++i) {
    const std::shared_ptr<TweenBody> body = playing_[i];
    if (!body->Playing || body->Nested || body->Orphaned()) continue;
    body->Time += body->Unscaled ? Time::UnscaledDelta() : Time::Delta();
    body->GoTo(body->Time);
  }
  // A nested tween leaves this list but lives on in its sequence's item.
  std::erase_if(playing_, [](const std::shared_ptr<TweenBody>& body) {
    if (body->Nested) return true;
    if (body->Playing) return false;
    body->What = nullptr;  // handles may be kept for ever, so the movement is freed here
    body->Items.clear();
    body->Start = body->Complete = nullptr;
    return true;
  });
}

// ---- one tween ----

float TweenBody::Length() const {
  if (What) return Seconds;
  float end = Seconds;
  for (const Item& item : Items) end = std::max(end, item.At + (item.Tween ? item.Tween->TotalLength() : 0));
  return end;
}
float TweenBody::TotalLength() const { return Delay + Length() * static_cast<float>(std::max(Loops, 1)); }

// An exception ends this tween alone: a sequence around it goes on.
void TweenBody::GoTo(float time) {
  try {
    Play(time);
  } catch (...) {
    LogException(std::current_exception(), Target ? Target->Name() + " (tween)" : "A tween", Target.Get());
    Kill(false);
  }
}

void TweenBody::Play(float time) {
  if (!Playing) return;
  if (HasTarget && !Target.EvenDestroyed()) return Kill(false);
  if (time < Delay) return;
  if (!Begun) {
    Begun = true;
    if (What) What->Begin(Relative);
    Call(Start, Target);
    if (!Playing) return;
  }
  const float length = Length(), played = time - Delay;
  // With Delay 0.2, a length of 0.5 and 2 loops, time 0.9 gives pass 1 at 0.2. Time 1.3 is over:
  // it stays in pass 1 at 0.5, so the last pass ends exactly on its final value.
  const bool over = Loops >= 0 && played >= length * static_cast<float>(Loops);
  const int pass = over ? std::max(Loops, 1) - 1 : length > 0 ? static_cast<int>(played / length) : 0;
  const float inPass = over ? length : played - static_cast<float>(pass) * length;
  const bool backward = Style == LoopStyle::BackAndForth && pass % 2 == 1;
  // Steps that the old pass had not reached are completed first, calls included. A backward pass
  // needs the items in their finished state, so only a forward one rewinds.
  if (!What && pass != Pass) {
    PlayItems(length, true);
    if (!Playing) return;
    if (!backward) Rewind();
  }
  Pass = pass;
  if (backward) {
    ShowAt(Delay + length - inPass);
  } else if (What) {
    Show(length > 0 ? inPass / length : 1);
  } else {
    PlayItems(inPass, over);
  }
  if (over && Playing) Finish();
}

void TweenBody::Show(float share) { What->Show(Custom.Empty() ? Eased(How, share) : Custom.At(share)); }

void TweenBody::ShowAt(float time) {
  if (!Begun || (HasTarget && !Target.EvenDestroyed())) return;
  const float length = Length(), played = std::clamp(time - Delay, 0.f, length);
  if (What) return Show(length > 0 ? played / length : 1);
  for (auto item = Items.rbegin(); item != Items.rend(); ++item) {
    if (item->Tween) item->Tween->ShowAt(played - item->At);
  }
}

void TweenBody::PlayItems(float time, bool toTheEnd) {
  // Calls may change Items, hence the index and the second bounds check below.
  for (std::size_t i = 0; i < Items.size() && Playing; ++i) {
    if (Items[i].Done || (Items[i].At > time && !toTheEnd)) continue;
    if (const std::shared_ptr<TweenBody> tween = Items[i].Tween) {
      if (tween->Orphaned() && !toTheEnd) continue;
      toTheEnd ? tween->Kill(true) : tween->GoTo(time - Items[i].At);
      if (i < Items.size()) Items[i].Done = !tween->Playing;
    } else {
      // Marked before the call, so that a call which completes the sequence does not run itself
      // again.
      Items[i].Done = true;
      Call(Items[i].Call, Target);
    }
  }
}

// Last item first, so that where several change one value, the earliest one's start value remains.
// Begun stays set: start values are not read again.
void TweenBody::Rewind() {
  for (auto item = Items.rbegin(); item != Items.rend(); ++item) {
    item->Done = false;
    if (!item->Tween) continue;
    TweenBody& tween = *item->Tween;
    tween.Rewind();
    tween.ShowAt(0);
    tween.Playing = true;
    tween.Pass = 0;
  }
}

void TweenBody::Finish() {
  Playing = false;
  Call(Complete, Target);
  ReleaseTasks(Waiters);
}

void TweenBody::Kill(bool complete) {
  if (!Playing) return;
  if (!complete || (HasTarget && !Target.EvenDestroyed())) {
    Playing = false;
    return ReleaseTasks(Waiters);
  }
  // Makes the current pass the last, since an endless tween would never be over at infinity.
  if (Loops < 0) Loops = Pass + 1;
  GoTo(std::numeric_limits<float>::infinity());
}

// Items with equal times keep the order in which they were inserted.
void TweenBody::Insert(Item item) {
  const auto after =
      std::upper_bound(Items.begin(), Items.end(), item.At, [](float at, const Item& other) { return at < other.At; });
  Items.insert(after, std::move(item));
}

}  // namespace engine
