/*
 * Exercises the event bus, which stores reports and hands them out when EndFrame is called. Tests
 * register listeners that log their name and the event's value, report some events and compare the
 * text that Deliver returns. That text shows who was called and in what order, also when listeners
 * add, remove or destroy others or throw during the delivery. The last tests cover the tallies,
 * event names and argument lists.
 */
#include "framework/events/game_event_system.h"

#include <gmock/gmock.h>

#include "engine/loop/test_game.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_tallies.h"
#include "framework/events/game_events_helper.h"
#include "framework/events/name_set.h"
#include "said.h"

using namespace Ostrel::Nembra::GameCore;

namespace {

struct Bus : testing::Test {
  engine::TestGame game;
  std::shared_ptr<LogWatch> log = LogWatch::Start();
  int hit = GameEventSystem::GetEventId("Hit");

  // Reports its name and the value of each event.
  EventDescription Listen(std::string name, std::function<void()> also = {}) {
    // Copies its captures because the bus keeps the callback after Listen has returned. An event
    // without arguments arrives as null and is logged as "-".
    return GameEventSystem::ListenFor(hit, [=](const IGameEventData* data) {
      Say(name + (data ? std::to_string(GameEventsHelper::FirstParamInt(
                             dynamic_cast<const GenericGameEventData&>(*data).RawData()))
                       : "-"));
      if (also) also();
    });
  }
  void Report(std::initializer_list<int> values) {
    for (const int value : values) GameEventSystem::Report(hit, static_cast<float>(value), 0);
  }
  std::string Deliver() {
    // Throws away older entries, so the result holds this delivery alone.
    Said();
    GameEventSystem::Inst().EndFrame();
    return Said();
  }
  ~Bus() override { engine::SetLogHandler(nullptr); }
};

// Has its own data type instead of an argument list. The tallies add up ValueChange, not Total.
struct Enemy final : IGameEventData, IGameEventData::IValueProvider {
  int EventID() const override { return GameEventSystem::GetEventId("EnemyKilled"); }
  float ValueChange() const override { return 2.5f; }
  float Total() const override { return 7; }
};

}  // namespace

TEST_F(Bus, ServesOneListenerAfterTheOtherInTheOrderOfReports) {
  Listen("a");
  Listen("b");
  Report({1, 2});
  GameEventSystem::Report(hit);
  GameEventSystem::Report(CoreEvents::TapGesture, 9, 0);
  // Listener a gets its whole batch before b gets anything. The tap has no listener and leaves no
  // trace.
  EXPECT_EQ(Deliver(), "a1 a2 a- b1 b2 b- ");
  EXPECT_EQ(Deliver(), "");
}

TEST_F(Bus, DeliversReportsMadeDuringADeliveryInTheNextFrame) {
  Listen("a", [&] {
    Report({5});
    Listen("late");
  });
  Report({1});
  // Neither the new report nor the new listener joins the delivery that is under way. Both wait
  // for the next one, which gives "a5 late5 ".
  EXPECT_EQ(Deliver(), "a1 ");
  EXPECT_EQ(Deliver(), "a5 late5 ");
}

TEST_F(Bus, AListenerThatRemovesItselfStillGetsItsBatch) {
  // Optional because the callback needs the description that Listen returns only afterwards.
  std::optional<EventDescription> listener;
  // Runs for each of the three events, so removing a listener that is already gone must do no
  // harm.
  listener = Listen("a", [&] { GameEventSystem::StopListening(hit, *listener); });
  Report({1, 2, 3});
  EXPECT_EQ(Deliver(), "a1 a2 a3 ");
  Report({4});
  EXPECT_EQ(Deliver(), "");
}

TEST_F(Bus, NeverCallsAListenerWhoseOwnerIsGone) {
  engine::SceneObject& post = game.Create("Post");
  auto owner = std::make_unique<int>();
  Listen("a", [&] {
    if (!owner) return;
    // The address is the key for the removal, so this comes before the reset. "post" is not
    // removed by hand: the bus has to see that its owner was destroyed.
    GameEventSystem::StopListening(hit, owner.get());
    owner.reset();
    engine::Destroy(&post);
  });
  Listen("plain").SetOwner(owner.get());
  Listen("post").SetOwner(&post);
  Report({1});
  EXPECT_EQ(Deliver(), "a1 ");
}

TEST_F(Bus, AListenerMayTakeOthersAlongWhenItGoes) {
  const EventDescription other = Listen("other");
  std::optional<EventDescription> late;
  const int owner = 0;
  // The pointer is null, but its deleter still runs when the last copy of the callback is
  // destroyed. So removing this listener removes two more from within that removal.
  GameEventSystem::ListenFor(hit, [farewell = std::shared_ptr<void>(nullptr, [&](void*) {
                                     GameEventSystem::StopListening(hit, other);
                                     GameEventSystem::StopListening(hit, *late);
                                   })](const IGameEventData*) {
  }).SetOwner(&owner);
  late = Listen("late");
  GameEventSystem::StopListening(hit, &owner);
  Report({1});
  EXPECT_EQ(Deliver(), "");
}

TEST_F(Bus, AFailingListenerLosesItsOtherEventsOfTheFrame) {
  Listen("a", [] { throw engine::InvalidOperation("broken"); });
  Listen("b");
  Report({1, 2});
  // The exception costs a its second event, while b still gets both.
  EXPECT_EQ(Deliver(), "a1 b1 b2 ");
  EXPECT_EQ(log->Last(), "A listener for the game event hit: broken");
}

TEST_F(Bus, RemovesTheLatestListenerOfAnOwnerEachTime) {
  engine::SceneObject& post = game.Create("Post");
  Listen("a").SetOwner(&post);
  Listen("b").SetOwner(&post);
  // Takes away b, the later of the two, and leaves a.
  GameEventSystem::StopListening(hit, &post);
  Report({1});
  EXPECT_EQ(Deliver(), "a1 ");
  GameEventSystem::StopListening(hit, &post);
  // One removal more than there are listeners, which does nothing.
  GameEventSystem::StopListening(hit, &post);
  Report({1});
  EXPECT_EQ(Deliver(), "");
}

TEST_F(Bus, CountsABatchBeforeAnyoneHearsOfIt) {
  const int killed = Enemy().EventID();
  GameEventSystem::ListenFor(killed, [=](const IGameEventData* data) {
    EXPECT_NE(dynamic_cast<const Enemy*>(data), nullptr);
    Say(std::to_string(GameEventTallies::GetLifetimeCount(killed)));
  });
  GameEventsHelper::Report(Enemy());
  GameEventsHelper::Report(Enemy());
  // Both calls see a count of 2, not 1 and then 2, because the batch is counted before it is
  // delivered. The value is 2 * 2.5 = 5.
  EXPECT_EQ(Deliver(), "2 2 ");
  EXPECT_EQ(GameEventTallies::GetLifetimeValue(killed), 5);
  GameEventTallies::ResetTallies();
  EXPECT_EQ(GameEventTallies::GetLifetimeCount(killed), 0);
  EXPECT_EQ(GameEventTallies::GetLifetimeValue(-1), 0);
}

TEST_F(Bus, KnowsEventsByNameInAnyCase) {
  EXPECT_EQ(GameEventSystem::GetEventId("JUMPPADUSED"), CoreEvents::JumpPadUsed);
  EXPECT_EQ(GameEventSystem::GetEventName(CoreEvents::JumpPadUsed), "jumppadused");
  EXPECT_EQ(GameEventSystem::GetEventName(0), "default") << "an event field that nobody registered";
  EXPECT_EQ(GameEventSystem::GetEventName(-3), "Event(-3)");
  EXPECT_EQ(log->Last(), "[NameSet] invalid index: '-3'");
  // An unknown id is logged, not thrown.
  GameEventSystem::Report(4711, 1, 1);
  EXPECT_THAT(log->Last(), testing::StartsWith("[NameSet] index '4711' out of range 0-"));
}

TEST_F(Bus, ReadsArgumentListsAsNumbers) {
  const GenericGameEventData data(hit, {3, std::string("text")});
  EXPECT_EQ(data.ValueChange(), 3);
  // Text in the place of a number reads as 0.
  EXPECT_EQ(data.Total(), 0);
  // The fraction is cut off towards zero, so 0.0025 s, or 2.5 ms, becomes 2 below. Cast is strict
  // and refuses 2.5 as an int.
  EXPECT_EQ(GameEventsHelper::FirstParamInt({-2.9}), -2);
  EXPECT_EQ(GameEventsHelper::FirstParamAsMilliseconds({0.0025f}), 2);
  EXPECT_THROW(GameEventsHelper::Cast<int>({2.5f}), engine::InvalidCast);
}
