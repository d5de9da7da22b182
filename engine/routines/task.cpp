/*
 * Ends coroutines early: a suspended task is destroyed on the spot, a running one is only marked
 * and ends at its next co_await, and a cancelled token makes its waiters ready.
 */
#include "engine/routines/task.h"

namespace engine {

static void EndTask(void* it) {
  auto* body = static_cast<TaskBody*>(it);
  if (body->running) {
    body->ending = true;
  } else {
    body->self.destroy();
  }
}

TaskBody::TaskBody() {
  ofScheduler.What = this;
  ofScheduler.End = EndTask;
  if (scheduler) ofScheduler.JoinEndOf(scheduler->allTasks_);
}

void TaskBody::BindTo(const Object& object) {
  ofSelf.What = this;
  ofSelf.End = EndTask;
  ofSelf.JoinEndOf(CoroutinesOf(object));
}

void CancelToken::Cancel() const {
  state_->cancelled = true;
  while (state_->waits.Linked()) {
    Bond& bond = static_cast<Bond&>(*state_->waits.After);
    // Taken out first, or the loop would never end.
    bond.Unlink();
    static_cast<Waiter*>(bond.What)->JoinEndOf(scheduler->tasks_);
  }
}

}  // namespace engine
