/*
 * Checks that pooled scene objects are reused, reset, trimmed and reported as callers rely on. A
 * GameObjectPoolCollection finds the pool for a source object, makes a default one if none was
 * registered, and hands out copies that Release takes back. Individual tests register a
 * GameObjectPool or LookPool of their own to choose its sizes or to have released copies disabled.
 * PreloadPoolCollection does the same for asset keys, but needs a finished preload before it can
 * hand out a copy. The tests hold on to references to a copy across its release, and compare
 * addresses to prove that it is the same one.
 */
#include <gtest/gtest.h>

#include "engine/animation/animation_player.h"
#include "engine/animation/parent_constraint.h"
#include "engine/audio/sound_source.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/physics/colliders.h"
#include "engine/physics/rigid_body.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/particle_system.h"
#include "framework/effects/fx.h"
#include "framework/pools/debug_pool_reporter.h"
#include "framework/pools/game_object_pool.h"
#include "framework/pools/preload_pool_collection.h"

using namespace engine;
using namespace Ostrel::Nembra::GameCore;

namespace {

// Keeps just the latest logged line, so a test can compare a message word for word. Exceptions are
// not recorded.
struct LastLine final : LogHandler {
  void OnLog(LogType, const Object*, std::string_view text) override { Text = text; }
  void OnException(std::exception_ptr, const Object*, std::string_view) override {}
  // Reading also empties the text, so a later check cannot pass on an old message.
  std::string Last() { return std::exchange(Text, ""); }
  std::string Text;
};

// Shares one running game, a "Coin" to copy and a log catcher. The log is declared before the game
// and so outlives it. The destructor's body runs before the members are destroyed, which takes the
// handler off before the game shuts down.
struct GameObjectPools : testing::Test {
  GameObjectPools() {
    SetLogHandler(log);
    source = &game.Create("Coin");
  }
  ~GameObjectPools() override { SetLogHandler(nullptr); }
  SceneObject& Take(GameObjectPoolCollection& pools) { return pools.GetInstanceOf(*source, {1, 2, 3}, NoRotation); }
  std::shared_ptr<LastLine> log = std::make_shared<LastLine>();
  TestGame game;
  SceneObject* source;
};

TEST_F(GameObjectPools, HandTheSameCopyOutAgainStillActive) {
  GameObjectPoolCollection pools(true);
  SceneObject& coin = Take(pools);
  EXPECT_EQ(coin.Position(), Vec3(1, 2, 3));
  pools.Release(coin);
  // A default pool leaves released copies enabled, unlike the LookPool used further down.
  EXPECT_TRUE(coin.ActiveInScene());
  EXPECT_EQ(&Take(pools), &coin);
  // Takes are counted, not copies: one coin handed out twice makes 2.
  EXPECT_EQ(pools.GetPooledObjectUsageCount(), 2);
}

TEST_F(GameObjectPools, DestroyObjectsWithoutAPool) {
  GameObjectPoolCollection pools(false);
  SceneObject &stranger = game.Create("Stranger"), &coin = Take(pools);
  // The stranger came from no pool, so there is nowhere to put it back and it is destroyed.
  pools.Release(stranger);
  EXPECT_TRUE(stranger.Destroyed());
  EXPECT_TRUE(pools.DeletePoolForAsset(source->InstanceId()));
  EXPECT_FALSE(pools.DeletePoolForAsset(source->InstanceId()));
  // The coin is still out when its pool is deleted. Its release then ends like the stranger's.
  pools.Release(coin);
  EXPECT_TRUE(coin.Destroyed());
}

TEST_F(GameObjectPools, PassOverCopiesThatDiedWithTheirScene) {
  GameObjectPoolCollection pools(false);
  SceneObject& coin = Take(pools);
  pools.Release(coin);
  // The pool still holds the coin at this moment, so the next take has to notice that it is dead
  // and make another.
  Destroy(&coin);
  EXPECT_NE(&Take(pools), &coin);
}

TEST_F(GameObjectPools, TrimPoolsThatHoldMoreThanTwiceTheirUses) {
  GameObjectPoolCollection pools(true);
  SceneObject &many = game.Create("Many"), &kept = game.Create("Kept"), &emptied = game.Create("Emptied");
  // Gives an object a pool with the wanted number of idle copies and records uses without taking a
  // copy, so both numbers can be set freely.
  const auto fill = [&](SceneObject& object, int idle, int uses) {
    pools.RegisterPoolFor(object, std::make_unique<GameObjectPool>(object, false, idle, 4096, idle));
    while (uses-- > 0) pools.RecordUsage(object);
  };
  // 20 idle copies for 10 uses is exactly twice and may stay; 21 for 10 is over the limit.
  fill(kept, 20, 10);
  fill(emptied, 21, 10);
  fill(many, 2007, 2027);
  // Nothing is trimmed yet: 10 + 10 + 2027 uses make 2047, and the idle copies remain 20 + 21 +
  // 2007 = 2048.
  pools.ClearUnusedPools();  // 2047 uses
  EXPECT_EQ(pools.GetPooledObjectCountInactive(), 2048);
  // This is use 2048, which lets the trimming go ahead. "Emptied" loses its 21 copies, leaving 20
  // + 2007 = 2027, and the uses start again from 0.
  pools.RecordUsage(many);
  pools.ClearUnusedPools();
  EXPECT_EQ(pools.GetPooledObjectCountInactive(), 2027);
  EXPECT_EQ(pools.GetPooledObjectUsageCount(), 0);
  // "Kept" still has its pool, and a second one for the same object is refused.
  EXPECT_THROW(fill(kept, 1, 0), InvalidArgument);
}

TEST_F(GameObjectPools, GiveCopiesTheirSizeBackAndRefuseOneTwice) {
  GameObjectPool pool(*source, true, 16, 64, 8);
  // This pool starts with its third argument, 16, and the next with its last, 5.
  EXPECT_EQ(pool.CountInactive(), 16);
  EXPECT_EQ(LookPool(*source, false, 10, 64, 5).CountInactive(), 5);
  const Ref<SceneObject> coin = pool.Get();
  coin->SetLocalScale(Vec3(3));
  pool.Release(coin);
  EXPECT_FALSE(coin->ActiveInScene());
  // Stored twice, the copy could later be handed to two callers at once. After the refusal the
  // pool still works, and the next Get returns this copy.
  EXPECT_THROW(pool.Release(coin), InvalidOperation);
  EXPECT_EQ(pool.Get(), coin);
  EXPECT_TRUE(coin->ActiveInScene());
  // The scale of 3 set before the release is gone when the copy is taken again.
  EXPECT_EQ(coin->LocalScale(), One);
}

// Records where its object stands at the moment it wakes. A pool that woke a copy first and moved
// it afterwards would leave the wrong position here.
struct Waker : Component {
  void OnCreate() override { Woke.push_back(Owner().Position()); }
  void OnEnable() override { Woke.push_back(Owner().Position()); }
  std::vector<Vec3> Woke;
};

TEST_F(GameObjectPools, WakeCopiesWhereTheyAreTaken) {
  Register<Waker>("Waker");
  source->Add<Waker>();
  GameObjectPoolCollection pools(false);
  // With 0 copies made ahead, the first take has to create one, so OnCreate runs during the take
  // as well.
  pools.RegisterPoolFor(*source, std::make_unique<LookPool>(*source, false, 4, 4, 0));
  SceneObject& coin = Take(pools);
  const std::vector<Vec3>& woke = coin.Find<Waker>()->Woke;
  // Two entries, one from OnCreate and one from OnEnable, both already at the place asked for.
  EXPECT_EQ(woke, std::vector<Vec3>(2, {1, 2, 3}));
  pools.Release(coin);
  SceneObject& stretch = game.Create("Stretch");
  // The parent stands away from the origin to show that the position asked for is a world
  // position: the copy wakes at (7, 8, 9), not at (7, 8, 109).
  stretch.SetPosition({0, 0, 100});
  pools.GetInstanceOf(*source, {7, 8, 9}, NoRotation, &stretch);
  EXPECT_EQ(woke.back(), Vec3(7, 8, 9));
  EXPECT_EQ(coin.Parent(), &stretch);
}

// For both kinds of pool: those that disable released copies, and those that leave them enabled.
TEST_F(GameObjectPools, GiveUsedCopiesBackAsNew) {
  // Bowl has a tint and a pose of its own, Fire plays as soon as it starts, and Smoke begins
  // inactive, so the state to return to differs from plain defaults.
  assets->AddText("looks/brazier", R"({"guid": "7d1c5f0e-41d5-4f8e-9a53-0f6f0f3c9b02", "type": "Template", "root": {
    "name": "Brazier", "components": [{"type": "BoxCollider", "IsTrigger": true, "Size": [1, 2, 1]}],
    "children": [
      {"name": "Bowl", "position": [0, 1, 0], "components": [{"type": "MeshRenderer", "Tint": "#FF0000FF"}]},
      {"name": "Fire", "components": [{"type": "ParticleSystem", "Rate": 100, "Duration": 0.1, "Lifetime": [9, 9]},
                                      {"type": "SoundSource", "PlayOnStart": true, "Loop": true, "Clip": "sounds/coin"}]},
      {"name": "Smoke", "active": false}]}})");
  SceneObject& brazier = *assets->Find<SceneObject>("looks/brazier");
  for (const bool plain : {true, false}) {
    GameObjectPoolCollection pools(false);
    // Without this registration the collection makes its default pool, which leaves released
    // copies enabled. LookPool disables them, so the reset is tested both with and without a fresh
    // enabling.
    if (!plain) pools.RegisterPoolFor(brazier, std::make_unique<LookPool>(brazier, false, 4, 4, 0));
    SceneObject& look = pools.GetInstanceOf(brazier, Zero, NoRotation);
    SceneObject &bowl = *look.Child("Bowl"), &fire = *look.Child("Fire");
    auto& bowlMesh = *bowl.Find<MeshRenderer>();
    // Gives the fire time to start, so that the copy is released in the middle of its effects.
    game.Step(0.2);
    ASSERT_GT(fire.Find<ParticleSystem>()->LiveCount(), 0);
    ASSERT_TRUE(fire.Find<SoundSource>()->IsPlaying());

    const int own = bowlMesh.OwnMaterial().InstanceId();  // the copy is changed in every way that a pool has to undo
    bowlMesh.Tint = Colour(0, 0, 0, 0);
    bowl.SetLocalPose({5, 5, 5}, Euler({0, 90, 0}));
    fire.SetActive(false);
    look.Child("Smoke")->SetActive(true);
    look.Find<BoxCollider>()->SetEnabled(false);
    look.Find<BoxCollider>()->SetSize(Zero);
    look.Add<RigidBody>();
    pools.Release(look);

    // An assertion rather than an expectation, because the references to bowl and fire below mean
    // something only if the same copy came back.
    ASSERT_EQ(&pools.GetInstanceOf(brazier, {0, 0, 9}, NoRotation), &look);
    // The authored offset (0, 1, 0) plus the new place (0, 0, 9). This fails if either the bowl's
    // pose or the copy's own position is left stale.
    EXPECT_EQ(bowl.Position(), Vec3(0, 1, 9));
    EXPECT_EQ(bowlMesh.Tint, Colour(1, 0, 0, 1));
    // The copy's own material was dropped on the way, so asking again makes a new one.
    EXPECT_NE(bowlMesh.OwnMaterial().InstanceId(), own);
    EXPECT_FALSE(look.Child("Smoke")->ActiveInScene());
    EXPECT_TRUE(look.Find<BoxCollider>()->ActiveAndEnabled());
    EXPECT_EQ(look.Find<BoxCollider>()->Size(), Vec3(1, 2, 1));
    EXPECT_TRUE(look.Find<RigidBody>());  // components that code added stay on the copy
    EXPECT_TRUE(fire.Find<SoundSource>()->IsPlaying());
    game.Step(0.2);
    EXPECT_GT(fire.Find<ParticleSystem>()->LiveCount(), 0);
  }
}

// Each copy is released while its effect or animation still plays.
TEST_F(GameObjectPools, LetEffectsAndAnimationsBeginAnew) {
  // Wheel rises from 0 to 9 in y over one second, so 0.2 seconds in it is at about 1.8, well above
  // the 0.5 checked below.
  assets->AddText("clips/spin",
                  R"({"guid": "7d1c5f0e-41d5-4f8e-9a53-0f6f0f3c9b03", "type": "AnimationClip", "Length": 1,
    "Joints": [{"Name": "Wheel", "Move": [[0, 0, 0, 0], [1, 0, 9, 0]]}]})");
  // The dust does not play by itself, so live particles show that FX started it. Its state lasts 9
  // seconds, far longer than this test runs, so the effect cannot finish by itself.
  assets->AddText("looks/mill", R"({"guid": "7d1c5f0e-41d5-4f8e-9a53-0f6f0f3c9b04", "type": "Template", "root": {
    "name": "Mill", "components": [{"type": "FX", "PlayOnStart": true}, {"type": "AnimationPlayer", "Clip": "clips/spin"}],
    "children": [
      {"name": "Dust", "components": [{"type": "FXSubState", "Duration": 9},
                                      {"type": "ParticleSystem", "PlayOnStart": false, "Rate": 100, "Lifetime": [9, 9]}]},
      {"name": "Wheel"}, {"name": "Hook", "position": [0, 5, 0]},
      {"name": "Sack", "components": [{"type": "ParentConstraint", "Sources": [{"Object": "#Hook"}]}]}]}})");
  // Hides the fixture's coin of the same name.
  SceneObject& source = *assets->Find<SceneObject>("looks/mill");
  GameObjectPoolCollection pools(false);
  SceneObject& mill = pools.GetInstanceOf(source, Zero, NoRotation);
  auto& fx = *mill.Find<FX>();
  auto& dust = *mill.Child("Dust")->Find<ParticleSystem>();
  int finished = 0;
  // Counts reports of a finished effect. It must remain 0, so neither a release in mid-play nor a
  // Stop just before one may reach this listener.
  fx.Finished().Add([&] { ++finished; });
  // The first round releases a playing effect, the second one that was stopped. Both must play
  // again afterwards.
  for (const bool stops : {false, true}) {
    game.Step(0.2);
    EXPECT_GT(dust.LiveCount(), 0);
    EXPECT_GT(mill.Child("Wheel")->LocalPosition().y, 0.5f);
    EXPECT_EQ(mill.Child("Sack")->Position(), mill.Child("Hook")->Position());
    if (stops) fx.Stop();
    // Speed 0 would freeze the wheel, and the constraint is turned away from Hook towards the
    // template. The second round's checks hold only if the pool restores what the template says.
    mill.Find<AnimationPlayer>()->Speed = 0;
    mill.Find<AnimationPlayer>()->PlaysAtOnce = false;
    mill.Child("Sack")->Find<ParentConstraint>()->Sources[0].Object = &source;
    pools.Release(mill);
    ASSERT_EQ(&pools.GetInstanceOf(source, {0, 0, 9}, NoRotation), &mill);
  }
  game.Step(0.2);
  EXPECT_GT(dust.LiveCount(), 0);
  EXPECT_EQ(finished, 0);
}

TEST_F(GameObjectPools, LoadTemplatesOnceAndNameMissingOnes) {
  assets->AddText("enemies/crab",
                  R"({"guid": "7d1c5f0e-41d5-4f8e-9a53-0f6f0f3c9b01", "type": "Template", "root": {"name": "Crab"}})");
  const auto pools = MakeOwned<PreloadPoolCollection>();
  // The key exists, but nothing was preloaded, so the result is null and the log names the asset
  // and the context.
  EXPECT_FALSE(pools->GetInstanceOf("enemies/crab", Zero, NoRotation, false, "reef"));
  EXPECT_EQ(
      log->Last(),
      "[PreloadPoolCollection] assetReference '' '7d1c5f0e-41d5-4f8e-9a53-0f6f0f3c9b01'  (context: 'reef') not found");
  EXPECT_FALSE(pools->GetInstanceOf("enemies/crab", Zero, NoRotation, true, "reef"));
  const auto preload = pools->PreloadAsync("enemies/crab", "reef"),
             missing = pools->PreloadAsync("enemies/none", "reef");
  // Four frames are enough for both loads. The one for a missing asset completes too instead of
  // hanging.
  game.Frames(4);
  EXPECT_TRUE(preload.Done() && missing.Done());
  SceneObject* crab = pools->GetInstanceOf("enemies/crab", {0, 0, 5}, NoRotation, false, "reef");
  ASSERT_TRUE(crab);
  EXPECT_EQ(crab->Position(), Vec3(0, 0, 5));
  // Empties the log so that the next comparison sees only the message of the call below.
  log->Last();
  // A preload that found nothing is told apart from one that was never asked for: the message
  // differs from the first.
  EXPECT_FALSE(pools->GetInstanceOf("enemies/none", Zero, NoRotation, false, "reef"));
  EXPECT_EQ(
      log->Last(),
      "[PreloadPoolCollection] assetReference 'enemies/none' was null, this should not happen (context: 'reef') ");
}

TEST_F(GameObjectPools, AreReportedTheFullestFirst) {
  GameObjectPoolCollection pools(true);
  // Registered out of order, so the report has to sort by itself. The empty pool counts among the
  // 3 entries but gets no line, and 5 + 0 + 12 gives the 17 objects.
  for (const int idle : {5, 0, 12}) {
    SceneObject& object = game.Create("Source");
    pools.RegisterPoolFor(object, std::make_unique<LookPool>(object, false, 16, 64, idle));
  }
  DebugPoolReporter reporter(pools);
  reporter.LogReport();
  const std::string report = log->Last();
  EXPECT_NE(report.find("(entries:3) (objects:17)"), std::string::npos) << report;
  EXPECT_LT(report.find("Size:12"), report.find("Size:5"));
  EXPECT_EQ(report.find("Size:0"), std::string::npos);
}

}  // namespace
