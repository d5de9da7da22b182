#include <benchmark/benchmark.h>

#include "engine/loop/test_game.h"
#include "engine/physics/character_capsule.h"
#include "engine/physics/colliders.h"
#include "engine/physics/queries.h"

namespace engine {
namespace {

// A road of crates in three lanes, a metre high, with `count` of them in all.
void Road(TestGame& game, int count) {
  for (int i = 0; i < count; ++i) {
    SceneObject& crate = game.Create("Crate");
    crate.SetLocalPosition({(i % 3 - 1) * 2.f, 0.5f, 6.f + i / 3 * 4.f});
    crate.Add<BoxCollider>();
  }
}

// With thousands of colliders around, a cast may take three times as long as with one.
void CapsuleCastAmong(benchmark::State& state) {
  TestGame game;
  Road(game, static_cast<int>(state.range(0)));
  Hit hits[20];
  for (auto _ : state) {
    benchmark::DoNotOptimize(CapsuleCast({-2, 1.4f, 0}, {-2, 0.4f, 0}, 0.4f, Forward, 8, hits).size());
  }
}
BENCHMARK(CapsuleCastAmong)->Arg(1)->Arg(5000);

void RayToTheGround(benchmark::State& state) {
  TestGame game;
  Road(game, 5000);
  for (auto _ : state) benchmark::DoNotOptimize(RayCast({-2, 5, 6}, -Up, 10).Distance);
}
BENCHMARK(RayToTheGround);

// A pooled object with two children is placed, found by a query and released. At most 2 µs, plus 3 µs for each
// collider.
void PooledLook(benchmark::State& state) {
  TestGame game;
  Road(game, 5000);
  SceneObject &segment = game.Create("Segment"), &pool = game.Create("Pool"), &look = game.Create("Look", &pool);
  pool.SetActive(false);
  for (int i = 0; i < 2; ++i) game.Create("Part", &look);
  for (int i = 0; i < state.range(0); ++i) look.Child(i % 2)->Add<BoxCollider>();
  ColliderRef found[8];
  for (float z = 0; auto _ : state) {
    look.SetParent(&segment, Keep::LocalPose);
    look.SetLocalPosition({0, 5, z = z < 2000 ? z + 4 : 0});
    benchmark::DoNotOptimize(OverlapSphere({0, 50, 0}, 1, found).size());
    look.SetParent(&pool, Keep::LocalPose);
  }
}
BENCHMARK(PooledLook)->Arg(0)->Arg(2)->Arg(4);

// One physics step with a runner among thousands of coins.
void ContactsAmongCoins(benchmark::State& state) {
  TestGame game;
  for (int i = 0; i < state.range(0); ++i) {
    SceneObject& coin = game.Create("Coin");
    coin.SetLocalPosition({(i % 3 - 1) * 2.f, 0.5f, static_cast<float>(i)});
    coin.Add<SphereCollider>().SetTrigger(true);
  }
  auto& runner = game.Add<CharacterCapsule>("Runner");
  for (float z = 0; auto _ : state) {
    runner.Owner().SetLocalPosition({0, 1, z = z < 4000 ? z + 0.2f : 0});
    game.Step(0.02);
  }
}
BENCHMARK(ContactsAmongCoins)->Arg(1)->Arg(5000);

void CharacterMoves(benchmark::State& state) {
  TestGame game;
  Road(game, 5000);
  game.Create("Ground").Add<BoxCollider>([](BoxCollider& b) { b.SetSize({20, 0, 10'000}); });
  auto& runner = game.Add<CharacterCapsule>("Runner");
  runner.Owner().SetLocalPosition({4, 1.02f, 0});
  for (auto _ : state) {
    runner.Move({0, -0.01f, 0.1f});
    if (runner.Owner().LocalPosition().z > 4000) runner.Owner().SetLocalPosition({4, 1.02f, 0});
  }
}
BENCHMARK(CharacterMoves);

}  // namespace
}  // namespace engine
