/*
 * Runs coroutines that await each other as one stack of bodies. Advance resumes the innermost body
 * until it waits; a body that ends hands over to its parent. Cut marks a body to be ended, and
 * Advance destroys it with all it awaits. Finish reports the result and deletes the Run, so no
 * member may be touched after a call that can reach it.
 */
#include "engine/routines/routine.h"

#include "engine/log/log.h"

namespace engine {

static std::coroutine_handle<Run::Body> HandleOf(Run::Body& body) {
  return std::coroutine_handle<Run::Body>::from_promise(body);
}

Routine::Routine(promise_type* body) : body_(body) {
  // Also runs on a move, so that the body can reach its present owner.
  if (body) body->holder = this;
}
Routine::Routine(Routine&& other) noexcept : Routine(std::exchange(other.body_, nullptr)) {}

void Routine::Destroy() {
  if (body_) HandleOf(*std::exchange(body_, nullptr)).destroy();
}

void Routine::Drop() {
  Run* run = body_ ? body_->run : nullptr;
  if (!run || run->outer != body_) return Destroy();
  // The run takes the body over, because a Cut during Advance is carried out later, when this
  // Routine may be gone.
  run->root.body_ = std::exchange(body_, nullptr);  // stepped by hand, and dropped before its end
  run->outer->holder = &run->root;
  run->Cut(*run->outer);
}

bool Routine::Step() {
  if (!body_) return false;
  Run* run = body_->run ? body_->run : new Run(body_);
  run->ByHand = true;
  if (run->Linked() && run->For == Waiter::Outside) return true;
  std::exception_ptr error;
  run->caller = &error;
  // Gives up the present wait, so that Advance resumes the body at once.
  run->Unlink();
  run->Advance();
  if (error) std::rethrow_exception(error);
  // An empty body_ means that Finish has deleted the run, so this test must precede the next line.
  if (!body_) return false;
  run->caller = nullptr;
  return true;
}

void Routine::promise_type::BindTo(const Object& self) {
  ofSelf.What = this;
  ofSelf.End = [](void* it) {
    auto* body = static_cast<promise_type*>(it);
    if (body->run) {
      body->run->Cut(*body);
    } else {
      body->holder->Drop();
    }
  };
  ofSelf.JoinEndOf(CoroutinesOf(self));
}

void Nested::await_suspend(std::coroutine_handle<>) {
  // Here inner stays the parent. Advance then ends what was cut, or resumes the parent, which gets
  // false for an empty child.
  if (run.Ending() || !child.body_) return;
  child.body_->run = &run;
  child.body_->parent = &parent;
  run.inner = child.body_;
}

bool Nested::await_resume() {
  if (!child.body_) return false;  // stopped before its end
  if (child.body_->error) std::rethrow_exception(child.body_->error);
  return true;
}

Run::Run(Body* body) : outer(body), inner(body) {
  body->run = this;
  ofScheduler.What = this;
  ofScheduler.End = [](void* it) {
    auto* run = static_cast<Run*>(it);
    if (run->outer) run->Cut(*run->outer);
  };
  ofScheduler.JoinEndOf(scheduler->allRuns_);
}

void Run::Start(Routine routine, Object& starter, Link& itsRuns, RoutineHandle& handle) {
  if (!routine.body_) return;
  Run* run = new Run(routine.body_);
  run->root.body_ = std::exchange(routine.body_, nullptr);
  run->outer->holder = &run->root;
  run->starter = &starter;
  run->ofOwner.What = run;
  run->ofOwner.End = run->ofScheduler.End;
  run->ofOwner.JoinEndOf(itsRuns);
  // The handle is filled first, because Advance may reach the end and delete the run.
  handle.run_ = run;
  handle.life_ = run->life;
  run->Advance();
}

void Run::Cut(Body& body) {
  bool encloses = !cut;
  // The outermost mark wins. If A awaits B and B awaits C, then after Cut(B) a Cut(A) moves the
  // mark to A, but a Cut(C) changes nothing.
  for (Body* b = cut; b; b = b->parent) encloses |= b == &body;
  if (encloses) cut = &body;
  // During Advance the mark is enough: its loop sees it once the body suspends.
  if (!running) Advance();
}

// Runs nested bodies in one loop, so that the stack does not grow and none of them costs a frame.
void Run::Advance() {
  running = true;
  while (inner && (cut || !Linked())) {
    if (!cut) {
      HandleOf(*inner).resume();
      continue;
    }
    Body* body = std::exchange(cut, nullptr);
    Unlink();
    inner = body->parent;
    if (body == outer) {
      // Tells Finish that the routine was stopped. Its life ends before the body is destroyed, so
      // scope guards already see it as not running.
      outer = nullptr;
      life.End();
    }
    body->holder->Destroy();  // innermost first, scope guards included
    // Being linked again ends the loop, so the awaiting body does not go on within this call
    // unless it is cut too.
    if (inner) JoinEndOf(scheduler->released_);
  }
  running = false;
  if (!inner) Finish();
}

void Run::Finish() {
  const std::exception_ptr error = outer ? outer->error : nullptr;
  life.End();
  // Noted before the waiters are released. An exception that neither a waiter nor Step receives
  // goes to the log.
  const bool heard = waiters.Linked() || caller;
  ReleaseRoutines(waiters, error, !outer);
  if (caller) *caller = error;
  if (error && !heard) {
    const Object* who = starter.EvenDestroyed();
    LogException(error, who ? "A routine of " + who->Name() : "A routine", who);
  }
  // After a normal end the body still exists. Destroying it through its holder empties the Routine
  // that Step looks at.
  if (outer) std::exchange(outer, nullptr)->holder->Destroy();
  life.Free();
  delete this;
}

void RoutineHandle::Stop() {
  // After the end run_ points to a deleted Run, so Running must be asked first.
  if (Running()) run_->Cut(*run_->outer);
}
void RoutineHandle::Wait(Waiter& waiter) const {
  waiter.For = Waiter::Outside;
  // Uses run_ without a test, so call it only while Done is false.
  waiter.JoinEndOf(run_->waiters);
}

}  // namespace engine
