#include <mutex>
#include <new>
#include <vector>

#include "engine/log/log.h"
#include "engine/loop/cost_of.h"
#include "engine/loop/time.h"
#include "engine/routines/routine.h"
#include "engine/routines/task.h"
#include "engine/routines/waiter.h"

namespace engine {

// ---- frames of coroutines ----

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#define COROUTINE_FRAMES_ARE_NOT_REUSED
#endif
#endif

namespace {
constexpr std::size_t Grain = 64, Sizes = 32;
struct FreeFrames {
  std::vector<void*> OfSize[Sizes];
};
[[maybe_unused]] FreeFrames& Free() {
  static FreeFrames& frames = *new FreeFrames;
  return frames;
}

struct PostedCalls {
  std::mutex Guard;
  std::vector<std::function<void()>> Calls;
};
PostedCalls& Posted() {  // never freed: other threads may still post after the scheduler is gone
  static PostedCalls& posted = *new PostedCalls;
  return posted;
}
}  // namespace

void* FramePool::Take(std::size_t size) {
  const std::size_t grains = (size + Grain - 1) / Grain;
#ifndef COROUTINE_FRAMES_ARE_NOT_REUSED
  if (grains < Sizes && !Free().OfSize[grains].empty()) {
    void* frame = Free().OfSize[grains].back();
    Free().OfSize[grains].pop_back();
    return frame;
  }
#endif
  return ::operator new(grains* Grain);
}

void FramePool::Give(void* frame, [[maybe_unused]] std::size_t size) {
#ifndef COROUTINE_FRAMES_ARE_NOT_REUSED
  const std::size_t grains = (size + Grain - 1) / Grain;
  if (grains < Sizes) return Free().OfSize[grains].push_back(frame);
#endif
  ::operator delete(frame);
}

// ---- waiting ----

void Waiter::Sleep(Kind kind, double seconds) {
  For = kind;
  SinceFrame = engine::Time::Frame();
  Due = seconds + (kind == RealTime ? engine::Time::UnscaledNow() : engine::Time::Now());
  JoinEndOf(ByHand ? scheduler->byHand_ : scheduler->sleepers_);
}

void Waiter::SleepToEndOfFrame() {
  For = Frame;
  JoinEndOf(ByHand ? scheduler->byHand_ : scheduler->frameEnd_);
}

void ReleaseRoutines(Link& waiters, std::exception_ptr error, bool stopped) {
  while (waiters.Linked()) {
    Waiter& waiter = static_cast<Waiter&>(*waiters.After);
    waiter.Thrown = error;
    waiter.Stopped = stopped;
    waiter.JoinEndOf(scheduler->released_);
  }
}

void ReleaseTasks(Link& waiters) {  // a task keeps its error for everyone who awaits it
  while (waiters.Linked()) static_cast<Waiter&>(*waiters.After).JoinEndOf(scheduler->tasks_);
}

// ---- the moments of a frame ----

void Scheduler::Post(std::function<void()> call) {
  const std::lock_guard lock(Posted().Guard);
  Posted().Calls.push_back(std::move(call));
}

void Scheduler::RunPosted() {
  std::vector<std::function<void()>> calls;
  {
    const std::lock_guard lock(Posted().Guard);
    calls.swap(Posted().Calls);
  }
  for (const auto& call : calls) {
    try {
      call();
    } catch (...) {
      LogException(std::current_exception(), "A call posted to the main thread");
    }
  }
}

void Scheduler::Drain(Link& ready) {
  while (ready.Linked()) {
    Waiter& waiter = static_cast<Waiter&>(*ready.After);
    waiter.Unlink();
    waiter.Go();
  }
}

void Scheduler::ContinueTasks() {
  const CostOf cost("tasks");
  RunPosted();
  Drain(tasks_);
}

void Scheduler::ContinueRoutines() {
  const CostOf cost("routines");
  Drain(released_);
  Wake(sleepers_);
  // Coroutines that await a routine which has just ended go on in the same frame.
  while (tasks_.Linked() || released_.Linked()) {
    Drain(tasks_);
    Drain(released_);
  }
}

void Scheduler::ContinueAtEndOfFrame() { Wake(frameEnd_); }

void Scheduler::Wake(Link& sleepers) {
  wakeEnd_.JoinEndOf(sleepers);  // marks the end: waits that begin meanwhile come behind it
  for (Link* at = sleepers.After; at != &wakeEnd_;) {
    Waiter& w = static_cast<Waiter&>(*at);
    bool due = &sleepers == &frameEnd_ || Time::Frame() > w.SinceFrame;
    switch (w.For) {
      case Waiter::Time: due = due && Time::Now() >= w.Due; break;
      case Waiter::RealTime: due = due && Time::UnscaledNow() >= w.Due; break;
      case Waiter::Question: try { due = due && w.Ask(w.Asked);
        } catch (...) {
          w.Thrown = std::current_exception();
          due = true;
        }
        break;
      default: break;
    }
    if (!due) {
      at = at->After;
      continue;
    }
    wakeHere_.JoinEndOf(*at->After);  // marks the place in the ring, since w may take its neighbours out
    w.Unlink();
    w.Go();
    at = wakeHere_.After;
  }
  wakeHere_.Unlink();
  wakeEnd_.Unlink();
}

// ---- the end ----

void Scheduler::EndEverything() {
  // A coroutine that ends may start new ones, so this repeats until nothing is left.
  while (allRuns_.Linked() || allTasks_.Linked()) {
    EndAll(allRuns_);
    EndAll(allTasks_);
  }
  while (tasks_.Linked()) tasks_.After->Unlink();
  while (released_.Linked()) released_.After->Unlink();
}

Scheduler::~Scheduler() { EndEverything(); }

}  // namespace engine
