/*
 * Checks when coroutine routines and tasks run, wait, stop and fail, by letting them append short
 * words to one shared text that the tests compare. Actor supplies the coroutines; a test starts
 * them on the fixture's object, advances the game with Step and reads the text with Said, which
 * also empties it, so an expectation covers only what was said since the last reading. Guards add
 * a word with ~ when a coroutine's locals are destroyed, which shows the moment and order in which
 * it ends.
 */
#include "engine/routines/routine.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/routines/task.h"
#include "said.h"

namespace engine {
namespace {

struct Actor : Component {
  RoutineHandle handle;
  int Lives = 3;
  bool open = false;
  Ref<Actor> other;
  TaskSource<int> answer;

  Routine Walk() {
    Guard guard{"walk"};
    Say("a");
    co_await NextFrame();
    Say("b");
    co_await Sub(1);
    Say("c");
    co_await Seconds(1);
    Say("d");
  }
  Routine Sub(int frames) {
    Guard guard{"sub"};
    Say("[");
    for (int i = 0; i < frames; ++i) co_await NextFrame();
    // Lives is read after the wait, so a Sub resumed after its actor is gone would touch a dead
    // object.
    Say("]" + std::to_string(Lives));
  }
  Routine Throwing() {
    co_await NextFrame();
    throw Error("thrown");
  }
  Routine Catching() {
    // C++ allows no co_await inside a catch handler, so this flag carries the failure out to where
    // the next waits can stand.
    bool failed = false;
    try {
      co_await Throwing();
    } catch (const Error& e) {
      Say(e.what());
      failed = true;
    }
    co_await Sub(0);
    if (failed) co_await Throwing();
  }
  Routine StopsItself() {
    Guard g{"self"};
    co_await NextFrame();
    // Stopping from inside does not cut the running code short: it goes on to its next co_await
    // and is destroyed there. Sub(0) would say [ if it began, and the test expects only "still
    // ~self ".
    handle.Stop();
    Say("still");
    co_await Sub(0);
    Say("never");
  }
  Routine LeavesItself() {
    Guard g{"self"};
    co_await NextFrame();
    // Switching the object off ends its routines for good. Switching it on again at once does not
    // revive this one, which is dropped at the next co_await although that condition is already
    // true.
    Owner().SetActive(false);
    Owner().SetActive(true);  // as pools do when they reuse an object
    Say("still");
    co_await Until([] { return true; });
    Say("never");
  }
  Routine StopsHandle() {
    Say("first");
    handle.Stop();
    Say("still");
    co_await NextFrame();
    Say("never");
  }
  Routine Deep(int depth) {
    if (depth > 0)
      co_await Deep(depth - 1);
    else
      co_await NextFrame();
  }
  Routine Nothing() { co_return; }
  Routine Loop() {
    for (int i = 0; i < 100'000; ++i) co_await Nothing();
    Say("looped");
  }
  Routine WaitsForOther() {
    Guard g{"mine"};
    // Awaiting a routine gives true if it ran to its end and false if it was stopped. Sub belongs
    // to the other actor here, so destroying that actor stops it while this routine goes on.
    Say(co_await other->Sub(9) ? "ended" : "stopped");
    co_await NextFrame();
    Say("on");
  }
  Routine WaitsForHandle() { Say(co_await handle ? "ended" : "stopped"); }
  Routine Asks() {
    co_await Until([this] { return open; });
    Say("open");
    co_await EndOfFrame();
    Say("end");
    // The routine is already at the end of a frame, so this waits for the end of the next one and
    // "end2" comes one step later.
    co_await EndOfFrame();
    Say("end2");
  }
  Task<int> Twice() {
    Guard g{"twice"};
    const int n = co_await answer.Get();
    // Lives cancels out, so an answer of 21 gives 42, but reading it uses the actor after the
    // wait.
    co_return n * 2 + Lives - Lives;
  }
  Task<int> Fails() {
    co_await NextFrame();
    throw Error("task broke");
  }
  Routine AwaitsTwice(Task<int> task) {
    std::string text;
    try {
      text = std::to_string(co_await task);
    } catch (const Error& e) {
      // Cancellation of the awaited task arrives here as well, as an Error whose text is
      // "Cancelled".
      text = e.what();
    }
    Say("got " + text);
  }
  Task<> KillsItself() {
    Guard g{"killed"};
    Destroy(this);
    Say("still");
    co_await NextFrame();
    Say("never");
  }
  Routine UntilCancelled(CancelToken token) {
    std::string how = "over";
    try {
      co_await Cancellable(Seconds(100), token);
    } catch (const Cancelled&) {
      how = "cancelled";
    }
    Say(how);
  }
};

// Members are made in the order they are declared, and that order matters: the type is registered
// before an Actor is added, and the game exists before a is made in it. The constructor's body
// runs last and drops words left over from an earlier test.
struct Routines : testing::Test {
  Routines() { said.clear(); }
  ~Routines() override { SetLogHandler(nullptr); }
  const bool registered = (Register<Actor>("Actor"), true);
  std::shared_ptr<LogWatch> log = LogWatch::Start();
  TestGame game;
  Actor& a = game.Add<Actor>("A");
};

TEST_F(Routines, LoseNoFrameBetweenNestedOnes) {
  a.handle = a.StartRoutine(a.Walk());
  EXPECT_EQ(Said(), "a ");
  game.Step(0.5);
  EXPECT_EQ(Said(), "b [ ");
  game.Step(0.5);
  EXPECT_EQ(Said(), "]3 ~sub c ");
  // The wait for one second began in the step before, so it takes two steps of 0.5: after the
  // first the routine still runs, after the second it says d.
  game.Step(0.5);
  EXPECT_TRUE(a.handle.Running());
  game.Step(0.5);
  EXPECT_EQ(Said(), "d ~walk ");
  EXPECT_FALSE(a.handle.Running());
  a.StartRoutine(a.Loop());
  EXPECT_EQ(Said(), "looped ");
  // The innermost of the nested routines waits one frame, then all 10,000 levels must finish in a
  // single step, so returning to the awaiting level may cost neither a frame nor much stack.
  const RoutineHandle deep = a.StartRoutine(a.Deep(10'000));
  game.Step(0.1);
  EXPECT_FALSE(deep.Running());
}

TEST_F(Routines, AskOnceAFrameAndWaitForItsEnd) {
  a.StartRoutine(a.Asks());
  game.Step(0.1);
  a.open = true;
  game.Step(0.1);
  EXPECT_EQ(Said(), "open end ");
  game.Step(0.1);
  EXPECT_EQ(Said(), "end2 ");
}

TEST_F(Routines, RestInAPauseUnlessTheyWaitInRealTime) {
  struct Waits {
    static Routine Game() {
      co_await Seconds(0.1);
      Say("game");
    }
    static Routine Real() {
      co_await RealSeconds(0.1);
      Say("real");
    }
  };
  Time::SetScale(0);
  a.StartRoutine(Waits::Game());
  a.StartRoutine(Waits::Real());
  game.Frames(3, 0.1);
  EXPECT_EQ(Said(), "real ");
  Time::SetScale(1);
  game.Frames(2, 0.1);
  EXPECT_EQ(Said(), "game ");
}

TEST_F(Routines, GiveTheirErrorToTheRoutineThatAwaitsThem) {
  const RoutineHandle h = a.StartRoutine(a.Catching());
  game.Step(0.1);
  EXPECT_EQ(Said(), "thrown [ ]3 ~sub ");
  EXPECT_TRUE(h.Running() && log->Lines.empty());
  // The second Throwing is awaited outside the try block, so its error leaves the outermost
  // routine, ends it and is logged under the object's name.
  game.Step(0.1);
  EXPECT_FALSE(h.Running());
  EXPECT_EQ(log->Last(), "A routine of A: thrown");
}

TEST_F(Routines, StopInEveryWay) {
  a.handle = a.StartRoutine(a.Walk());
  a.StartRoutine(a.WaitsForHandle());
  game.Step(0.1);
  Said();
  a.handle.Stop();
  EXPECT_EQ(Said(), "~sub ~walk ");  // destructors run innermost first, before the call returns
  // A routine that waits for a handle is not resumed inside Stop but in the next step.
  game.Step(0.1);
  EXPECT_EQ(Said(), "stopped ");
  a.handle = a.StartRoutine(a.StopsItself());
  game.Step(0.1);
  EXPECT_EQ(Said(), "still ~self ");
  // This form fills the handle before the body runs, so the Stop in the body's first stretch
  // reaches the new routine. A handle assigned from the return value would still name the old one
  // then, and "never" would follow a step later.
  a.StartRoutine(a.handle, a.StopsHandle());
  EXPECT_EQ(Said(), "first still ");
  a.handle = a.StartRoutine(a.LeavesItself());
  game.Step(0.1);
  EXPECT_EQ(Said(), "still ~self ");
  a.handle = a.StartRoutine(a.Walk());
  // Disabling the component leaves its routines running; only deactivating the object ends them.
  a.SetEnabled(false);
  EXPECT_TRUE(a.handle.Running());
  a.Owner().SetActive(false);
  EXPECT_FALSE(a.handle.Running());
  EXPECT_EQ(Said(), "a ~walk ");
  a.StartRoutine(a.Walk());
  EXPECT_EQ(log->Last(), "A: no routine starts on an inactive object");
}

TEST_F(Routines, EndWithTheObjectWhoseFieldsTheyUse) {
  Actor& b = game.Add<Actor>("B");
  a.other = &b;
  a.StartRoutine(a.WaitsForOther());
  EXPECT_EQ(Said(), "[ ");
  game.Step(0.1);
  Destroy(&b);
  EXPECT_EQ(Said(), "~sub ");
  game.Step(0.1);
  EXPECT_EQ(Said(), "stopped ");
  game.Step(0.1);
  EXPECT_EQ(Said(), "on ~mine ");
}

TEST_F(Routines, StepByHand) {
  {
    Routine walk = a.Walk();
    // A routine does nothing until it is stepped, and Step returns true while it has more to do.
    // The third call leaves it waiting for a second, which game.Step(9) then lets pass.
    EXPECT_TRUE(walk.Step() && walk.Step() && walk.Step());
    EXPECT_EQ(Said(), "a b [ ]3 ~sub c ");
    game.Step(9);
    EXPECT_FALSE(walk.Step());
    EXPECT_EQ(Said(), "d ~walk ");
    // One routine is left unfinished, so the end of the block destroys it and its guard speaks.
    // The other throws out of Step to the caller, as no routine awaits it.
    Routine given = a.Walk(), thrown = a.Throwing();
    given.Step();
    thrown.Step();
    EXPECT_THROW(thrown.Step(), Error);
  }
  EXPECT_EQ(Said(), "a ~walk ");
}

TEST_F(Routines, ShareATask) {
  Task<int> twice = a.Twice();
  for (int i = 0; i < 2; ++i) a.StartRoutine(a.AwaitsTwice(twice));
  a.answer.Set(21);
  // Set only stores the answer; the waiting task goes on in the next step.
  EXPECT_FALSE(twice.Done());
  game.Step(0.1);
  EXPECT_EQ(Said(), "~twice got 42 got 42 ");
  a.StartRoutine(a.AwaitsTwice(twice));
  EXPECT_EQ(Said(), "got 42 ");  // awaiting a finished task takes no frame
  Task<int> fails = a.Fails();
  for (int i = 0; i < 2; ++i) a.StartRoutine(a.AwaitsTwice(fails));
  game.Step(0.1);
  EXPECT_EQ(Said(), "got task broke got task broke ");
  EXPECT_TRUE(fails.Failed() && log->Lines.empty());
  a.Fails();
  game.Step(0.1);
  EXPECT_EQ(log->Last(), "A task that nobody awaited: task broke");
}

TEST_F(Routines, GetCancelledWhereTheWorkIsGivenUp) {
  const CancelToken token;
  a.StartRoutine(a.UntilCancelled(token));
  token.Cancel();
  game.Step(0.1);
  EXPECT_EQ(Said(), "cancelled ");
  Actor& b = game.Add<Actor>("B");
  a.StartRoutine(a.AwaitsTwice(b.Twice()));
  Destroy(&b);
  game.Step(0.1);
  EXPECT_EQ(Said(), "~twice got Cancelled ");
  // The returned task is dropped, yet it runs at once up to its co_await and ends there with its
  // object. That counts as no error, unlike the unawaited failure in ShareATask, so nothing is
  // logged.
  a.KillsItself();
  EXPECT_EQ(Said(), "still ~killed ");
  EXPECT_TRUE(log->Lines.empty());
}

TEST_F(Routines, EndWithTheGame) {
  a.StartRoutine(a.Walk());
  a.Twice();
  Said();
  game.Restart();
  EXPECT_EQ(Said(), "~walk ~twice ");
  EXPECT_TRUE(log->Lines.empty());
}

TEST_F(Routines, HearFromOtherThreadsOnTheMainOne) {
  // Post only queues the function; it runs in the next Step on the main thread, so Say needs no
  // lock.
  std::thread other([] { scheduler->Post([] { Say("posted"); }); });
  other.join();
  EXPECT_EQ(Said(), "");
  game.Step(0.1);
  EXPECT_EQ(Said(), "posted ");
}

}  // namespace
}  // namespace engine
