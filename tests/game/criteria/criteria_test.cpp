/*
 * Checks how game events become counts for criteria clients, and how criteria are read from JSON
 * and from text properties. The client here states its wishes in Wanted and writes down each call
 * it receives, so a test starts a run, reports events, stops the run and compares one text.
 * Reported events are handed out when the event system ends its frame, which therefore has to
 * happen before the run is stopped.
 */
#include <gtest/gtest.h>

#include "engine/data/json_text.h"
#include "engine/loop/test_game.h"
#include "engine/text/format.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "game/criteria/criteria_system.h"
#include "game/game_events.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/runner/events/elevation_event_provider.h"
#include "said.h"

namespace Vantor::Criteria {
namespace {

using enum CriteriaTrigger;

// Wanted has to be filled before a run starts, because the trackers are made from it. The results
// come out in the same order.
struct Client final : Object, ICriteriaClient {
  struct Static final : CriteriaStaticValueTracker {
    std::int64_t CurrentValue() const override { return 0; }
  };
  Client() { CriteriaSystem::RegisterClient(*this); }
  const std::string& Name() const override { return name; }

  RunTrackers GetRunValueTrackers() override {
    RunTrackers trackers;
    for (const Criterion& criterion : Wanted) {
      trackers.push_back(std::make_shared<CriteriaRunValueTracker>());
      // Copies only the criterion part of the tracker and leaves its counting fields as they were
      // constructed.
      static_cast<Criterion&>(*trackers.back()) = criterion;
    }
    return trackers;
  }
  Task<> OnRunTrackersUpdated(RunTrackers trackers) override {
    Say("run");
    for (const auto& tracker : trackers) Say(Format("{0}", tracker->RunValue));
    // Thrown only after the values are written down, so the text shows that the client was called
    // even when it fails.
    if (Fails) throw InvalidOperation("The backend is away");
    co_return;
  }
  StaticTrackers GetStaticTrackersForCriteria(CriteriaTrigger trigger) override {
    // The tracker is offered for one trigger alone, so events for other triggers must not reach
    // the client.
    return trigger == PetMerged ? StaticTrackers{tracker} : StaticTrackers();
  }
  Task<> OnStaticTrackersUpdate(StaticTrackers trackers) override {
    Say(Format("{0}/{1}", trackers[0]->ValueChange, trackers[0]->TotalValue));
    co_return;
  }

  std::vector<Criterion> Wanted;
  bool Fails = false;
  std::shared_ptr<Static> tracker = std::make_shared<Static>();
  std::string name = "Client";
};

class CriteriaTest : public testing::Test {
 protected:
  // Reading the text also empties it, which drops whatever an earlier test left behind.
  CriteriaTest() { Said(); }
  ~CriteriaTest() override { SetLogHandler(nullptr); }
  void Happens(int event, float change = 1, float total = 0) {
    GameEventSystem::Report(event, change, total);
    GameEventSystem::Inst().EndFrame();
  }

  TestGame game;
  Client client;
};

TEST_F(CriteriaTest, ARunIsCountedWhileItMeetsTheConditions) {
  client.Wanted = {{.Criteria = Jump},
                   {.Criteria = Jump, .Modifiers = {CriteriaModifier::NoCoins}},
                   {.Criteria = CollectCoins, .Modifiers = {CriteriaModifier::NoCoins}},
                   {.Criteria = SpendAirtime},
                   {.Criteria = RunCompleted, .Modifiers = {CriteriaModifier::OneHeart}},
                   {.Criteria = RunCompleted, .Modifiers = {CriteriaModifier::NoCoins}},
                   {.Criteria = RunCompleted, .Filter = CriteriaFilter::UsingPet},
                   {.Criteria = PetMerged}};
  Happens(GameEvents::Jump);  // events in the hub do not count
  CriteriaSystem::StartTrackingRun();
  // Collecting 0 coins does not break the NoCoins condition, so the jump after it still counts
  // there.
  Happens(GameEvents::CollectCoins, 0);
  Happens(GameEvents::Jump);
  Happens(GameEvents::AirtimeChanged, 0.5f);
  Happens(GameEvents::CollectCoins, 3);
  Happens(GameEvents::Jump);
  CriteriaSystem::StopTrackingRun();
  CriteriaSystem::StopTrackingRun();
  Happens(GameEvents::Jump);
  // Both jumps in the run count for the plain criterion, but only the one before the 3 coins
  // counts under NoCoins. The 0.5 of airtime arrives as 500. The run ends with one heart but with
  // coins and no pet, which gives 1 0 0. The second stop adds nothing.
  EXPECT_EQ(Said(), "run 2 1 0 500 1 0 0 0 ");
}

TEST_F(CriteriaTest, HeightsCountUpwardsAndDownwards) {
  client.Wanted = {{.Criteria = ElevationGained}, {.Criteria = ElevationReached}, {.Criteria = ElevationDived}};
  CriteriaSystem::StartTrackingRun();
  ElevationEventProvider heights;
  for (const float height : {12.f, 4.f, 15.f, -8.f}) heights.ElevationChanged(height);
  GameEventSystem::Inst().EndFrame();
  CriteriaSystem::StopTrackingRun();
  // Only climbs are added up: 12 from the ground and 11 from 4 to 15 make 23. The highest point is
  // 15, and the dive is the 8 below zero, not the whole fall from 15.
  EXPECT_EQ(Said(), "run 23 15 8 ");
}

TEST_F(CriteriaTest, APerkIsCountedByItsName) {
  client.Wanted = {{.Criteria = ChoosePerk, .Filter = CriteriaFilter::UsingPerk},
                   {.Criteria = ChoosePerk, .Filter = CriteriaFilter::UsingPerk, .FilterId = "Perk_Magnet"}};
  CriteriaSystem::StartTrackingRun();
  for (const char* const perk : {"Perk_Magnet", "Perk_Shield"}) {
    GameEventSystem::Report(GameEvents::PerkChoiceComplete, PerkChoice::PerkChosenEventData(1, perk));
  }
  GameEventSystem::Inst().EndFrame();
  CriteriaSystem::StopTrackingRun();
  // Without an id the filter accepts either perk, with an id only the named one.
  EXPECT_EQ(Said(), "run 2 1 ");
}

TEST_F(CriteriaTest, OneClientsTroubleIsNotTheOthers) {
  const auto log = LogWatch::Start();
  client.Fails = true;
  { const Client gone; }
  Client other;
  CriteriaSystem::StartTrackingRun();
  CriteriaSystem::StartTrackingRun();  // a new run discards the counts of the former one
  CriteriaSystem::StopTrackingRun();
  // Two clients are called, one of which throws. The client destroyed before the run must not be
  // called any more.
  EXPECT_EQ(Said(), "run run ");
  Happens(MetaGameEvents::PetMerged, 1, 7);
  Happens(MetaGameEvents::PetMerged, 0.4f, 0.7f);
  Happens(MetaGameEvents::EggHatched, 1, 7);
  // Each of the two clients hears of the first merge. The change of 0.4 amounts to nothing in
  // whole numbers and is not passed on, and no client offers a tracker for hatched eggs.
  EXPECT_EQ(Said(), "1/7 1/7 ");
}

TEST_F(CriteriaTest, ANewSystemKnowsNoClients) {
  CriteriaSystem::StartTrackingRun();
  // The reset drops the run in progress together with the registered clients, so neither the stop
  // nor the merge reaches anyone.
  CriteriaSystem::ResetInstance();
  CriteriaSystem::StopTrackingRun();
  Happens(MetaGameEvents::PetMerged, 1, 7);
  EXPECT_EQ(Said(), "");
}

TEST_F(CriteriaTest, WordsAreReadLeniently) {
  const auto log = LogWatch::Start();
  using enum CriteriaModifier;
  // Case does not matter here, a filter may be given as a number, and an unknown modifier is kept
  // as Unknown. That one makes the criterion uncountable, since its condition could not be
  // checked.
  const auto json = FromJson<Criterion>(R"({"criteria": "Criteria_JUMP", "modifiers": ["nocoins", "NoShoes"],
      "filter": 3, "filter_id": "pet_a", "single_run": true, "order": 1})");
  EXPECT_EQ(json.Criteria, Jump);
  EXPECT_EQ(json.Modifiers, (std::vector{NoCoins, CriteriaModifier::Unknown}));
  EXPECT_EQ(json.Filter, CriteriaFilter::UsingPet);
  EXPECT_FALSE(json.CanBeCounted());
  EXPECT_EQ(log->Lines.size(), 1u);
  const std::string written = ToJson(Criterion{.Criteria = Jump, .Filter = CriteriaFilter::UsingPet});
  EXPECT_NE(written.find("Criteria_Jump"), std::string::npos) << written;
  EXPECT_EQ(FromJson<Criterion>(written).Filter, CriteriaFilter::UsingPet);
  // An explicit null means no criterion, while a prefix without a word after it is an unknown one.
  EXPECT_EQ(FromJson<Criterion>(R"({"criteria": null})").Criteria, CriteriaTrigger::None);
  EXPECT_EQ(FromJson<Criterion>(R"({"criteria": "Criteria_"})").Criteria, CriteriaTrigger::Unknown);
  // Modifiers that are not an array are dropped with a message, and the criterion counts without
  // them.
  EXPECT_TRUE(FromJson<Criterion>(R"({"criteria": "Jump", "modifiers": "NoCoins"})").CanBeCounted());
  EXPECT_EQ(log->Last(), "Expected an array for Modifiers but got String. Defaulting to empty array.");

  // Here all values are text. The modifiers are split at commas, with empty parts and spaces
  // around the words ignored.
  const auto quest = Criterion::FromProperties(
      {{"criteria", "Criteria_Slide"}, {"modifiers", ",NoCoins, NoPerks,,"}, {"single_run", "True"}});
  EXPECT_EQ(quest.Criteria, Slide);
  EXPECT_EQ(quest.Modifiers, (std::vector{NoCoins, NoPerks}));
  EXPECT_EQ(quest.FilterId, std::nullopt);
  EXPECT_TRUE(quest.SingleRun);
  EXPECT_TRUE(quest.CanBeCounted());
  // Properties are read more strictly than JSON: the missing prefix and the lower-case modifier,
  // both accepted above, together give a criterion that cannot be counted.
  EXPECT_FALSE(Criterion::FromProperties({{"criteria", "Jump"}, {"modifiers", "nocoins"}}).CanBeCounted());
}

}  // namespace
}  // namespace Vantor::Criteria
