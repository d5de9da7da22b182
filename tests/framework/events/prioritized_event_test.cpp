/*
 * Checks an event that calls its listeners from the highest precedence down and passes them one
 * shared argument object. Each listener appends to Order, so the text shows who ran and when.
 * Raise borrows the arguments from the event's pool, invokes the event and returns that text. The
 * tests also change the list during a call and destroy the owners of listeners, since both must
 * leave the event usable.
 */
#include "framework/events/prioritized_event.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/loop/test_game.h"

using namespace Ostrel::Nembra::Utilities;

namespace {

struct Speed : PooledPrioritizedEventArgs {
  std::string Order;
  // Pooled arguments are used again, so text left here would show up in a later Raise.
  void Reset() override { Order.clear(); }
};
using SpeedEvent = PooledPrioritizedEvent<Speed>;

SpeedEvent::Callback Says(const std::string& word) {
  return [word](const void*, Speed& speed) { speed.Order += word; };
}
// Marks its call with "!" and cancels, so listeners of lower precedence are not reached.
const auto Stop = [](const void*, Speed& speed) {
  speed.Order += "!";
  speed.Break();
};

struct Boots {
  void Buff(const void*, Speed& speed) { speed.Order += "boots"; }
};

std::string Raise(SpeedEvent& event) {
  auto speed = event.GetPooledItem();
  event.Invoke(nullptr, *speed);
  // The text is copied out before the borrowed item goes back to the pool at the end of the scope.
  return speed->Order;
}

TEST(PrioritizedEvent, StacksListenersByPrecedenceThenByAge) {
  SpeedEvent event;
  event.AddNotNullCheckedListener(1, Says("1"));
  event.AddNotNullCheckedListener(5, Says("A"));
  event.AddNotNullCheckedListener(5, Says("B"));
  event.AddNotNullCheckedListener(3, Says("3"));
  // 5 comes before 3 and 1. At equal precedence the older A goes before B.
  EXPECT_EQ(Raise(event), "AB31");
}

TEST(PrioritizedEvent, KnowsACallbackAgain) {
  SpeedEvent event;
  Boots left, right;
  event.AddNotNullCheckedListener(1, {&left, &Boots::Buff});
  // The same object and method again, so it does not count as a second listener. The right boots
  // are another object and do, which makes two calls.
  event.AddNotNullCheckedListener(9, {&left, &Boots::Buff});
  event.AddNotNullCheckedListener(5, {&right, &Boots::Buff});
  EXPECT_EQ(Raise(event), "bootsboots");
  event.RemoveListener({&left, &Boots::Buff});
  EXPECT_FALSE(event.HasListener({&left, &Boots::Buff}));
  EXPECT_EQ(Raise(event), "boots");
  const auto lambda = Says("x");
  event.AddNotNullCheckedListener(1, lambda);
  // A copy of one callback is recognised as the same, so "x" is heard once and a single removal is
  // enough.
  event.AddNotNullCheckedListener(2, lambda);
  EXPECT_EQ(Raise(event), "bootsx");
  event.RemoveListener(lambda);
  EXPECT_EQ(Raise(event), "boots");
  EXPECT_THROW(event.AddNotNullCheckedListener(1, nullptr), engine::NullArgument);
}

TEST(PrioritizedEvent, StopsWhenAListenerCancelsAndStartsAfreshTheNextTime) {
  for (const int after : {1, 2}) {
    SpeedEvent event;
    event.AddNotNullCheckedListener(2, Stop);
    for (int i = 0; i < after; ++i) event.AddNotNullCheckedListener(1, Says("late"));
    Speed speed;
    event.Invoke(nullptr, speed);
    // The same arguments are still cancelled from the first call. Invoke has to clear that, or the
    // second "!" would be missing.
    event.Invoke(nullptr, speed);
    EXPECT_EQ(speed.Order, "!!");
  }
}

TEST(PrioritizedEvent, DropsTheListenersOfTheDestroyed) {
  engine::TestGame game;
  engine::SceneObject& owner = game.Create("Power");
  SpeedEvent event;
  event.AddNullCheckedListener(1, &owner, Says("power"));
  // A null owner means that the listener belongs to nobody and stays.
  event.AddNullCheckedListener(2, nullptr, Says("always "));
  EXPECT_EQ(Raise(event), "always power");
  engine::Destroy(&owner);
  EXPECT_EQ(Raise(event), "always ");
  event.AddNullCheckedListener(1, &owner, Says("late"));  // a destroyed owner adds no listener
  EXPECT_EQ(Raise(event), "always late");
}

struct Coach final : engine::Component {
  void Cheer(const void*, Speed& speed) { speed.Order += "go"; }
};

TEST(PrioritizedEvent, NeverCallsAComponentThatIsGone) {
  engine::Register<Coach>("Coach");
  engine::TestGame game;
  auto& coach = game.Add<Coach>("Coach");
  SpeedEvent event;
  // No owner is passed. The callback is bound to a component, and that is enough for the event to
  // notice when it is gone.
  event.AddNotNullCheckedListener(1, {&coach, &Coach::Cheer});
  EXPECT_EQ(Raise(event), "go");
  engine::Destroy(&coach.Owner());
  game.Frames(2);
  EXPECT_EQ(Raise(event), "");
}

TEST(PrioritizedEvent, ALaterComponentAtTheSamePlaceIsAnotherOne) {
  engine::Register<Coach>("Coach");
  engine::TestGame game;
  SpeedEvent event;
  std::set<const void*> places;
  for (bool again = false; !again;) {  // until a new object takes a destroyed one's place in memory
    auto& coach = game.Add<Coach>("Coach");
    // insert reports false for an address seen before. Then the old and the new listener look
    // alike by address, and the event must tell them apart: the new one is added and called once,
    // the old one not at all.
    again = !places.insert(&coach).second;
    event.AddNotNullCheckedListener(1, {&coach, &Coach::Cheer});
    EXPECT_EQ(Raise(event), "go");
    engine::Destroy(&coach.Owner());
    game.Frames(1);
  }
}

TEST(PrioritizedEvent, AListenerMayTakeOthersAlongWhenItGoes) {
  engine::TestGame game;
  engine::SceneObject& owner = game.Create("Power");
  SpeedEvent event;
  const auto other = Says("other"), late = Says("late");
  event.AddNotNullCheckedListener(3, other);
  // Destroying this callback runs the deleter, which removes a listener on either side of it while
  // the event is still dropping this one. Raise has to cope with the list changing under it and
  // end up with none.
  event.AddNullCheckedListener(2, &owner, [farewell = std::shared_ptr<void>(nullptr, [&](void*) {
                                             event.RemoveListener(other);
                                             event.RemoveListener(late);
                                           })](const void*, Speed&) {});
  event.AddNotNullCheckedListener(1, late);
  engine::Destroy(&owner);
  Raise(event);
  EXPECT_FALSE(event.HasListener());
}

TEST(PrioritizedEvent, CallsTheListenersThatItHadWhenItBegan) {
  SpeedEvent event;
  event.AddNotNullCheckedListener(2, [&](const void*, Speed& speed) {
    speed.Order += "a";
    event.RemoveListeners();
    event.AddNotNullCheckedListener(1, Says("new"));
    // The nested Raise has its own arguments and finds only "new", which gives "a(new)". The outer
    // call then goes on to "b", though that listener was removed meanwhile.
    if (speed.Order == "a") speed.Order += "(" + Raise(event) + ")";
  });
  event.AddNotNullCheckedListener(1, Says("b"));
  EXPECT_EQ(Raise(event), "a(new)b");
}

TEST(PrioritizedEvent, KeepsAtMost64ArgumentsForLater) {
  SpeedEvent event;
  {
    std::vector<SpeedEvent::Item> items;
    // All 70 are held at once, so each is a separate object. When the block ends they come back
    // together and 6 are let go.
    for (int i = 0; i < 70; ++i) items.push_back(event.GetPooledItem());
    items[0]->Break();
  }
  EXPECT_EQ(event.CountInactive(), 64);
  // The cancelled state of an item must not reach its next user.
  EXPECT_FALSE(event.GetPooledItem()->Cancelled());
}

}  // namespace
