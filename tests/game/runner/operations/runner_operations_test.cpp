/*
 * Applies configurations to the operations that change a runner during a run and checks the effect
 * on its hearts, protection, tool and gestures. Make creates an operation, gives it an ID and lets
 * it serve the fixture's runner; ApplyConfiguration then does the work, and the Remove and
 * Decrement calls undo it. Several operations count how often a power was granted, so an effect
 * ends only with its last removal. Gesture tests also step the world, because actions run out with
 * time.
 */
#include "game/runner/operations/runner_operations.h"

#include <gtest/gtest.h>

#include "engine/errors/errors.h"
#include "game/runner/operations/damage_operations.h"
#include "game/runner/operations/gesture_actions.h"
#include "runner/runner_world.h"

namespace Vantor {
namespace {

struct RunnerOperations : testing::Test {
  template <class T>
  T& Make(int id) {
    auto operation = std::make_unique<T>();
    operation->ID = id;
    operation->Serve(world.runner());
    // The operation lives on the heap, so the reference returned below stays valid when the vector
    // grows.
    made.push_back(std::move(operation));
    return static_cast<T&>(*made.back());
  }
  int Hearts() { return world.runner().Health().HitPointsRemaining(); }
  int Room() { return world.runner().Health().MaxHitPoints(); }

  RunnerWorld world;
  // Declared after world, so the operations are destroyed before the runner they serve.
  std::vector<std::unique_ptr<RunnerOperation>> made;
};

TEST_F(RunnerOperations, ChangeHearts) {
  world.runner().PawnHealth().AddHealth(-2);
  auto& add = Make<AddHealthModifierOperation>(1);
  auto& special = Make<SpecialHealthModifierOperation>(2);
  // Takes the configuration by value, so `plain` and `generous` stay as they are, and
  // HitPointsIfMaxHealth is carried along.
  const auto change = [](auto configuration, HealthOperation operation, int amount) {
    configuration.Operation = operation;
    configuration.Amount = amount;
    return configuration;
  };
  const AddHealthModifierOperationConfiguration plain;
  SpecialHealthModifierOperationConfiguration generous;
  generous.HitPointsIfMaxHealth = 1;

  add.ApplyConfiguration(change(plain, HealthOperation::Partial, 1));
  EXPECT_EQ(Hearts(), 2);
  // Adds room without filling it: 2 hearts of 4. The special operation below raises both, to 3 of
  // 5.
  add.ApplyConfiguration(change(plain, HealthOperation::MaxHealth, 1));
  EXPECT_EQ(Hearts(), 2);
  EXPECT_EQ(Room(), 4);
  special.ApplyConfiguration(change(generous, HealthOperation::MaxHealth, 1));
  EXPECT_EQ(Hearts(), 3);
  EXPECT_EQ(Room(), 5);
  add.ApplyConfiguration(change(plain, HealthOperation::Full, 0));
  special.ApplyConfiguration(change(generous, HealthOperation::Partial, 1));  // the runner has all hearts already
  // Full brings 5 of 5, and the special operation still adds one on top.
  EXPECT_EQ(Hearts(), 6);
  EXPECT_THROW(special.ApplyConfiguration(AddCoinsModifierOperationConfiguration()), InvalidArgument);
}

TEST_F(RunnerOperations, ProtectUntilEachPowerHasEnded) {
  auto& protect = Make<AddDamageInvincibilityModifierOperation>(1);
  AddDamageInvincibilityModifierConfiguration of;
  // Power 7 is granted twice and so has to be removed twice.
  for (const int power : {7, 7, 8}) {
    of.PowerID = power;
    EXPECT_EQ(protect.ApplyConfiguration(of), power);
  }
  // After the first 7, one 7 and the 8 remain; 9 was never granted and changes nothing; the last 7
  // ends the protection.
  for (const int power : {7, 9, 8, 7}) {
    EXPECT_TRUE(world.runner().HasInvincibilityOfType(InvincibilityType::NoDamage));
    protect.RemoveModifier(power);
  }
  EXPECT_FALSE(world.runner().HasInvincibilityOfType(InvincibilityType::NoDamage));
}

TEST_F(RunnerOperations, ChangeTheDamageOfTheTool) {
  auto& tool = Make<ToolDamageModifierOperation>(1);
  const Damage& damage = world.runner().Owner().Find<PawnToolDamage>()->ToolDamage;
  const struct {
    AddToolDamageType How;
    int Amount;
    float Then;
  } cases[] = {
      {AddToolDamageType::Additive, 2, 3}, {AddToolDamageType::Multiplicative, 2, 6}, {AddToolDamageType::Fixed, 5, 5}};
  // The changes build on each other: 1 + 2 = 3, 3 * 2 = 6, and Fixed then sets 5 whatever came
  // before.
  for (const auto& c : cases) {
    ToolDamageModifierOperationConfiguration change;
    change.AddToolDamage = c.How;
    change.Amount = c.Amount;
    tool.ApplyConfiguration(change);
    EXPECT_EQ(damage.ModifiedValue, c.Then);
  }
  // Only the modified value moves; the raw one is kept.
  EXPECT_EQ(damage.RawValue(), 1);
}

TEST_F(RunnerOperations, ChangeTheDamageThatTheirOwnerRegisters) {
  DamageModifierOperation operation;
  operation.ID = 4;
  ModifiableOperations operations({&operation});
  Damage damage(3);
  // Ties the operation to this damage, so that the configuration with the same ID turns 3 into 5.
  operations.RegisterModifierOperationBase<DamageModifierOperation>(damage);
  DamageModifierOperationConfiguration change;
  change.OperationID = 4;
  change.Amount = 2;
  EXPECT_EQ(operations.ApplyConfiguration(change), 0);
  EXPECT_EQ(damage.ModifiedValue, 5);
  float danger = 1;
  // The set holds no operation of this type, which is an error and not a silent miss.
  EXPECT_THROW(operations.RegisterModifierOperationBase<ReduceDangerModifierOperation>(danger), InvalidArgument);
}

TEST_F(RunnerOperations, SwapLeftAndRightOnlyIfTheyAreMeant) {
  auto& swap = Make<ChallengeModeModifierOperation>(1);
  // A foreign configuration is answered with -1 here, where the health operation throws.
  EXPECT_EQ(swap.ApplyConfiguration(AddCoinsModifierOperationConfiguration()), -1);
  EXPECT_EQ(swap.ApplyConfiguration(ChallengeModeModifierOperationConfiguration()), 0);
  ChallengeModeModifierOperation early;
  EXPECT_EQ(early.ApplyConfiguration(ChallengeModeModifierOperationConfiguration()), -1) << "there is no runner yet";
}

// ---- gestures ----

struct Whistle final : Object, IGesture {
  const std::string& Name() const override { return name; }
  std::int32_t ID() const override { return 5; }
  // The tests hand the gesture to ProcessGestures themselves, so detection plays no part; ID 5 is
  // what ties it to an action.
  bool WasGestureMade(const TouchTimeline&, IReadOnlyTouchWithGestures*) override { return false; }
  std::string name = "Whistle";
};

TEST_F(RunnerOperations, AGestureWorksForAWhileAndThenRests) {
  auto& gestures = Make<AddGestureActionModifierOperation>(1);
  const auto whistle = MakeOwned<Whistle>();
  const std::vector<Ref<IGesture>> made{whistle.get()}, none;
  const auto isActive = [&](float seconds, bool whistles) {
    // Time passes first and the gestures come after it, so the answer holds for the end of the
    // step.
    world.Step(Seconds{seconds});
    GestureAction& action = *gestures.Find(3);
    return action.ProcessGestures(whistles ? made : none);
  };
  AddGestureActionOperationConfiguration action;
  action.GestureID = 5;
  action.ActionID = 3;
  action.AvailableDuration = 3;
  action.CooldownPeriod = 2;
  const Ref<FX> levels[] = {assets->Find<FX>("effects/runner/shielded"), assets->Find<FX>("effects/powers/magnet")};
  action.PowerLevels = {{levels[0]}, {levels[1]}};
  const auto isShown = [&](int level) {
    const auto effects = world.runner().Owner().FindAllInChildren<FX>();
    return std::ranges::any_of(effects, [&](const FX* effect) {
      // Compares only the beginning of the name, so an effect in the scene may carry more after
      // it.
      return effect->Name().starts_with(levels[level]->Name()) && effect->IsPlaying();
    });
  };
  EXPECT_EQ(gestures.ApplyConfiguration(action), 3);
  EXPECT_FALSE(isActive(0.1f, false));
  // Starts the 3 seconds. At 2.9 the action still works, at 3.1 it is over, at 4.1 it is resting
  // and refuses the whistle, and at 5.2 it starts again.
  EXPECT_TRUE(isActive(0, true));
  EXPECT_TRUE(isActive(2.9f, false));
  EXPECT_FALSE(isActive(0.2f, false));
  EXPECT_FALSE(isActive(1, true));
  EXPECT_TRUE(isActive(1.1f, true));
  EXPECT_TRUE(isShown(0));

  ModifyGestureActionOperationConfiguration longer;
  longer.ModifierValue = 2;
  gestures.UpdateModifier(3, longer);
  EXPECT_TRUE(isShown(1)) << "at once, for a gesture that works already";
  // The modifier of 2 stretches the 3 seconds to 5, counted from the second start.
  EXPECT_TRUE(isActive(4.9f, false));
  gestures.DecrementModifier(3);
  // Without the modifier the limit is 3 seconds again, and 4.9 have passed, so the action ends
  // with no further time.
  EXPECT_FALSE(isActive(0, false));
  gestures.RemoveModifier(3);
  EXPECT_FALSE(gestures.Find(3));
}

TEST_F(RunnerOperations, ALevelWithoutAnEffectShowsThatOfTheLevelBefore) {
  const Ref<FX> first = assets->Find<FX>("effects/runner/shielded"), third = assets->Find<FX>("effects/powers/magnet");
  PowerLevels levels({{first}, {}, {third}});
  const struct {
    int Change, Level;
    Ref<FX> Shown;
  } steps[] = {{1, 2, first}, {5, 3, third}, {-1, 2, first}, {-5, 1, first}};
  for (const auto& step : steps) {
    EXPECT_TRUE(levels.IncreaseLevel(step.Change));
    EXPECT_EQ(levels.CurrentLevel(), step.Level);
    EXPECT_EQ(levels.CurrentFX(), step.Shown);
  }
  // Already at the lowest level, so nothing changes and the answer is false.
  EXPECT_FALSE(levels.IncreaseLevel(-1));
}

TEST_F(RunnerOperations, AHeldGestureWorksUntilTheFingerLifts) {
  auto& gestures = Make<AddGestureActionModifierOperation>(1);
  const auto whistle = MakeOwned<Whistle>();
  const std::vector<Ref<IGesture>> made{whistle.get()}, none;
  AddGestureActionOperationConfiguration action;
  action.GestureID = 5;
  action.AvailableDuration = 3;
  action.ContinuousInput = true;
  gestures.ApplyConfiguration(action);
  for (int frame = 0; frame < 60; ++frame) {
    world.Frames(1);
    // ActionID was left at its default, and the action is found under 0.
    EXPECT_TRUE(gestures.Find(0)->ProcessGestures(made));
  }
  world.Frames(1);
  // One frame without the gesture is enough to end it.
  EXPECT_FALSE(gestures.Find(0)->ProcessGestures(none));
}

TEST_F(RunnerOperations, AGestureLastsAsLongAsOnePowerGivesIt) {
  auto& gestures = Make<AddGestureActionModifierOperation>(1);
  AddGestureActionOperationConfiguration action;
  action.ActionID = 3;
  // Two powers grant the same action, so the first removal must leave it in place for the other.
  for (int powers = 0; powers < 2; ++powers) gestures.ApplyConfiguration(action);
  gestures.RemoveModifier(3);
  EXPECT_TRUE(gestures.Find(3));
  gestures.RemoveModifier(3);
  EXPECT_FALSE(gestures.Find(3));
}

}  // namespace
}  // namespace Vantor
