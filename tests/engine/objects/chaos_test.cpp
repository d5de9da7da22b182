/*
 * Plays sixty seeded games in which components act at random from inside their own callbacks,
 * coroutines and destructors, and checks that the callbacks still arrive in a legal order. Chaos
 * keeps flags of what has happened to it, tests them in its callbacks and then calls BeRude, which
 * creates, moves, switches, copies or destroys something and so can cause further callbacks.
 * Everything shares the global table: its generator makes the rolls depend on the seed, and its
 * Depth bounds the nesting. The table is set once its game exists and cleared before either is
 * destroyed.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/loop/test_game.h"
#include "engine/routines/task.h"
#include "said.h"

// Callbacks, routines and destructors that create, destroy and disable objects at random. Mainly for the sanitisers.
namespace engine {
namespace {

struct Table {
  std::mt19937 Dice;
  std::vector<Ref<SceneObject>> Objects;
  std::vector<RoutineHandle> Handles;
  // Eight entries match the Roll(8) that picks one. The vector keeps its size, so a reference into
  // it stays valid while other calls run.
  std::vector<TaskSource<int>> Answers = std::vector<TaskSource<int>>(8);
  int Depth = 0;
};
Table* table = nullptr;

int Roll(int n) { return static_cast<int>(table->Dice() % static_cast<unsigned>(n)); }
void BeRude();

struct Chaos : Component {
  // Its value matters only to the Until condition. The many increments touch the component's
  // memory, so a sanitiser notices a component that was freed while a coroutine still used it.
  int calls = 0;
  bool created = false, enabled = false, gone = false;

  void Expect(bool ok, const char* what) { EXPECT_TRUE(ok) << what; }
  // The flags change before BeRude runs, because BeRude may disable or destroy this very component
  // and the nested callback then tests the same flags.
  void OnCreate() override { Expect(!created && !gone, "created twice"), created = true, BeRude(); }
  void OnEnable() override { Expect(created && !enabled && !gone, "enabled twice"), enabled = true, BeRude(); }
  void OnDisable() override { Expect(enabled && !gone, "disabled twice"), enabled = false, BeRude(); }
  void OnDestroy() override {
    Expect(created && !gone && !enabled, "destroyed twice or enabled"), gone = true, BeRude();
  }
  void OnStart() override { Expect(enabled && !Destroyed(), "started when off"), BeRude(); }
  void OnUpdate() override { Expect(enabled && !Destroyed(), "updated when off"), BeRude(); }
  void OnLateUpdate() override { Expect(enabled && !Destroyed(), "late when off"), BeRude(); }

  struct Guard {  // its destructor still uses the component's fields
    Chaos* Self;
    ~Guard() { ++Self->calls, BeRude(); }
  };
  Routine Life(int left) {
    Guard guard{this};
    for (int i = 0; i < 4; ++i) {
      ++calls;
      BeRude();
      switch (Roll(8)) {
        case 0: co_await NextFrame(); break;
        case 1: co_await Seconds(0.02); break;
        case 2: co_await EndOfFrame(); break;
        case 3:
          if (left > 0) co_await Life(left - 1);
          break;
        case 4: {
          SceneObject* o = table->Objects[Roll(static_cast<int>(table->Objects.size()))].Get();
          Chaos* c = o ? o->Find<Chaos>() : nullptr;
          if (c && left > 0) co_await c->Life(left - 1);
          break;
        }
        case 5: co_await Until([this] { return ++calls % 3 == 0; }); break;
        case 6: try { calls += co_await Work(left);
          } catch (const std::exception&) {
          }
          break;
        case 7:
          if (Roll(4) == 0) throw Error("x");
          // The handle is copied before the wait, since Handles may grow or lose entries
          // meanwhile. It may even belong to this same routine.
          if (!table->Handles.empty())
            co_await RoutineHandle(table->Handles[Roll(static_cast<int>(table->Handles.size()))]);
          break;
      }
      ++calls;
    }
  }
  Task<int> Work(int left) {
    Guard guard{this};
    ++calls;
    BeRude();
    if (left > 0 && Roll(2)) calls += co_await Work(left - 1);
    if (Roll(2)) co_await NextFrame();
    ++calls;
    if (Roll(5) == 0) throw Error("y");
    // Waits until case 13 of BeRude happens to answer the chosen source.
    co_return co_await table->Answers[Roll(8)].Get();
  }
};

void BeRude() {
  // At Depth 0 Roll(1) gives 0, so an outermost call goes ahead. At 1, 2 and 3 the chance falls to
  // 1/2, 1/3 and 1/4, and at 4 it ends.
  if (!table || table->Depth > 3 || Roll(table->Depth + 1)) return;
  ++table->Depth;
  const auto any = [] {
    return table->Objects.empty() ? nullptr : table->Objects[Roll(static_cast<int>(table->Objects.size()))].Get();
  };
  SceneObject *a = any(), *b = any();
  auto& objects = table->Objects;
  // An Error is caught here so that Depth is still lowered at the end. Otherwise a few refused
  // moves would silence BeRude for the rest of the seed.
  try {
    switch (Roll(15)) {
      case 0:
      case 1:
        if (objects.size() >= 60) break;
        objects.push_back(&world->Create("o", b));
        if (objects.back()) objects.back()->Add<Chaos>();
        break;
      case 2: Destroy(a); break;
      case 3:
      case 4:
        if (a) a->SetActive(!a->ActiveItself());
        break;
      case 5:
        if (a) a->SetParent(b, Keep::LocalPose);
        break;
      case 6:
        if (a && !a->Components().empty()) a->Components()[0]->SetEnabled(!a->Components()[0]->Enabled());
        break;
      case 7:
      case 8:
      case 9:
        if (Chaos* c = a ? a->Find<Chaos>() : nullptr) table->Handles.push_back(c->StartRoutine(c->Life(3)));
        break;
      case 10:
        if (!table->Handles.empty()) table->Handles[Roll(static_cast<int>(table->Handles.size()))].Stop();
        break;
      case 11:
        if (a && a->Components().size() > 1)
          Destroy(a->Components().back());
        else if (a)
          a->Add<Chaos>();
        break;
      case 12:
        if (a && objects.size() < 60) objects.push_back(&Instantiate(*a, b));
        break;
      case 13: {
        TaskSource<int>& answer = table->Answers[Roll(8)];
        answer.Set(1);
        answer = {};
        break;
      }
      case 14:
        if (a) a->SetSiblingIndex(Roll(4));
        break;
    }
  } catch (const Error&) {
  }
  --table->Depth;
}

TEST(Chaos, HarmsNothing) {
  Register<Chaos>("Chaos");
  const auto log = LogWatch::Start();
  for (unsigned seed = 0; seed < 60; ++seed) {
    // Declared before the game and so destroyed after it.
    Table mine;
    mine.Dice.seed(seed);
    TestGame game;
    table = &mine;
    for (int frame = 0; frame < 120; ++frame) {
      // Four actions a frame, or up to 60 while fewer than 15 objects are listed.
      for (int i = 0; i < 4 || (i < 60 && mine.Objects.size() < 15); ++i) BeRude();
      game.Step(0.016);
      std::erase_if(mine.Objects, [](const auto& o) { return !o; });
      if (mine.Handles.size() > 50) mine.Handles.erase(mine.Handles.begin(), mine.Handles.begin() + 25);
    }
    // The table is still set here, so callbacks during the restart misbehave too.
    game.Restart();
    table = nullptr;
  }
  SetLogHandler(nullptr);
}

}  // namespace
}  // namespace engine
