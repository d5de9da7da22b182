#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/storage/files.h"
#include "services/backend/achievements_system.h"
#include "services/backend/answers.h"
#include "services/backend/outbox.h"
#include "signed_in.h"
#include "storage/trouble.h"

namespace services {

using Changes = SignedIn;

TEST_F(Changes, ANewPlayerHasTheStartGifts) {
  EXPECT_EQ(Coins(), 100);
  EXPECT_EQ(Phone->Economy->Balance("gems"), 20);
  EXPECT_NE(Lookup(Phone->Economy->Wallet(), "eventCoin5"), nullptr);  // balances of 0 are listed, too
  EXPECT_EQ(Owned("Gear_CoinBooster_Common"), 3);
  EXPECT_EQ(Phone->Inventory->Items().front()->Category(), "gear");
  EXPECT_EQ(*Lookup(Phone->Stats->PublicStats(), "Highscore"), 0);
}

TEST_F(Changes, ARunnerStartsAtLevelOneAndOneThatNobodyHasAtNone) {
  const ChangeResult given = Await(Phone->Inventory->Grant({{"character_hadra", 1}}));
  EXPECT_EQ(Phone->Inventory->FindItem(given.GrantedInstances.at(0))->NumericProperty("level"), 1);
  EXPECT_EQ(Phone->Inventory->FindDefinition("character_hadra")->NumericProperty("level"), std::nullopt);
}

TEST_F(Changes, HappenWholeOrNotAtAll) {
  const std::string piece = Phone->Inventory->Items().front()->InstanceId();
  const struct {
    const char* What;
    Change Refused;
    std::int64_t Status;
  } cases[] = {
      {"more coins than there are", {.Currencies = {{"coins", -101}}, .GrantItems = {{"egg_topaz", 1}}}, 409},
      {"an unknown currency", {.Currencies = {{"coins", 5}, {"doubloons", 5}}}, 404},
      {"an unknown item", {.Currencies = {{"coins", -5}}, .GrantItems = {{"egg_of_columbus", 1}}}, 404},
      {"an item used twice", {.Currencies = {{"coins", 5}}, .ConsumeInstances = {{piece, 2}}}, 409},
      {"more eggs than there are", {.ConsumeItems = {{"egg_topaz", 1}}, .ConsumeInstances = {{piece, 1}}}, 409},
      {"another player's item", {.Currencies = {{"coins", 5}}, .ConsumeInstances = {{"99999", 1}}}, 404},
      {"a negative gift", {.Currencies = {{"coins", 5}}, .GrantItems = {{"egg_topaz", -1}}}, 400},
      {"an update of what is used up",
       {.ConsumeInstances = {{piece, 1}}, .Updates = {{piece, {.Numbers = {{"level", 2}}}}}},
       404},
  };
  for (const auto& [what, refused, status] : cases) {
    EXPECT_EQ(StatusOf(Phone->Server->Apply(refused)), status) << what;
    Await(Phone->Economy->Refresh());
    Await(Phone->Inventory->Refresh());
    EXPECT_EQ(Coins(), 100) << what;
    EXPECT_EQ(Owned("Gear_CoinBooster_Common"), 3) << what;
    EXPECT_EQ(Owned("egg_topaz"), 0) << what;
  }
}

TEST_F(Changes, WriteOnlyTextsAndNumbersOnAnItem) {
  const std::string piece = Phone->Inventory->Items().front()->InstanceId();
  for (const char* const kind : {"strings", "numbers"}) {
    Json change = ToJson(Change{.Updates = {{piece, {}}}, .RequestId = kind});
    change["updates"][piece][kind]["note"] = kind == std::string("strings") ? Json(0) : Json("0");
    EXPECT_EQ(StatusOf(Phone->Service->Ask("change", change, Phone->Server->Session()->AuthToken)), 400) << change;
  }
}

TEST_F(Changes, BasedOnWhatAnotherGameHasAlteredCostNothingAndTheTruthIsLoaded) {
  const std::string piece = Phone->Inventory->Items().front()->InstanceId();
  const auto paid = [&](ItemProperties was, ItemProperties now) {
    return Change{
        .Currencies = {{"coins", -10}}, .Updates = {{piece, std::move(now)}}, .Was = {{piece, std::move(was)}}};
  };
  const ItemProperties bare{.Strings = {{"note", ""}}, .Numbers = {{"level", 0}}};
  const ItemProperties second{.Strings = {{"note", "first"}}, .Numbers = {{"level", 2}}};
  EXPECT_EQ(StatusOf(Phone->Server->Apply(paid(bare, second))), 0) << "neither was there";

  Json byOther = ToJson(paid(second, {.Numbers = {{"level", 3}}}));
  byOther["request"] = "of the other game";
  Await(Phone->Service->Ask("change", byOther, Phone->Server->Session()->AuthToken));
  EXPECT_EQ(StatusOf(Phone->Server->Apply(paid(second, {.Numbers = {{"level", 3}}}))), 412);
  Game.Run(3);
  EXPECT_EQ(Phone->Inventory->FindItem(piece)->NumericProperty("level"), 3);
  EXPECT_EQ(Coins(), 80);

  Json ofOlderGame = ToJson(paid({}, {.Numbers = {{"level", 4}}}));
  ofOlderGame["request"] = "of an older game";
  ofOlderGame.erase("was");
  Await(Phone->Service->Ask("change", ofOlderGame, Phone->Server->Session()->AuthToken));
  Await(Phone->Economy->Refresh());
  EXPECT_EQ(Coins(), 70);
}

TEST_F(Changes, AreSeenAtOnceByThoseThatAwaitOrObserveThem) {
  struct Watcher final : engine::Object {
    const std::string& Name() const override { return Phone->Server->Name(); }
    void Changed(InventorySystem& inventory) {
      Seen.push_back(std::to_string(inventory.Items().size()) + " items, " +
                     std::to_string(Phone->Economy->Balance("coins")) + " coins");
    }
    Device* Phone;
    std::vector<std::string> Seen;
  } watcher;
  watcher.Phone = Phone.get();
  const std::size_t before = Phone->Inventory->Items().size();
  Phone->Inventory->Observe(&watcher, &Watcher::Changed);
  const ChangeResult result =
      Await(Phone->Server->Apply({.Currencies = {{"coins", -40}}, .GrantItems = {{"pet_mossmoth", 1}}}));
  EXPECT_EQ(watcher.Seen, (std::vector{std::to_string(before) + " items, 100 coins",
                                       std::to_string(before + 1) + " items, 60 coins"}));
  ASSERT_EQ(result.GrantedInstances.size(), 1u);
  EXPECT_EQ(Phone->Inventory->FindItem(result.GrantedInstances[0])->Id(), "pet_mossmoth");
}

TEST_F(Changes, AnItemCanNameANewOneInTheSameChange) {
  const std::string piece = Phone->Inventory->Items().front()->InstanceId();
  Phone->Service->LoseAnswers = 1;
  const ChangeResult result =
      Await(Phone->Server->Apply({.GrantItems = {{"pet_mossmoth", 2}}, .NameGranted = {{piece, "a"}, {piece, "b"}}}));
  for (const char* key : {"a", "b"}) {
    EXPECT_EQ(Phone->Inventory->FindItem(piece)->StringProperty(key), result.GrantedInstances.at(0));
  }
  EXPECT_EQ(StatusOf(Phone->Server->Apply({.GrantItems = {{"pet_mossmoth", 1}}, .NameGranted = {{"99999", "a"}}})),
            404);
  EXPECT_EQ(Owned("pet_mossmoth"), 2);
}

TEST_F(Changes, AnAnswerHasAnItemOnceHoweverOftenTheRequestNamesIt) {
  const std::string piece = Phone->Inventory->Items().front()->InstanceId();
  Change change{.GrantItems = {{"pet_mossmoth", 1}}, .RequestId = "many names"};
  for (int i = 0; i < 300; ++i) change.NameGranted.emplace_back(piece, "slot " + std::to_string(i));
  EXPECT_EQ(Await(Phone->Server->Ask(NakamaSystem::ChangeMade, ToJson(change)))["items"].size(), 2U);
  EXPECT_EQ(StatusOf(Phone->Inventory->Update({{"0" + piece, {.Numbers = {{"level", 2}}}}})), 404);
}

TEST_F(Changes, AnUpdateLeavesTheOtherPropertiesAlone) {
  const ItemPtr gear = Phone->Inventory->Items().front();
  Await(Phone->Inventory->Update({{gear->InstanceId(), {.Strings = {{"note", "mine"}}, .Numbers = {{"level", 4}}}}}));
  Await(Phone->Inventory->Update({{gear->InstanceId(), {.Numbers = {{"isEquipped", 1}}}}}));
  SignIn();
  const ItemPtr now = Phone->Inventory->FindItem(gear->InstanceId());
  EXPECT_EQ(now->NumericProperty("level"), 4);
  EXPECT_EQ(now->NumericProperty("isEquipped"), 1);
  EXPECT_EQ(now->StringProperty("note"), "mine");
  EXPECT_EQ(now->StringProperty("power"), gear->StringProperty("power"));
}

TEST_F(Changes, LoseNothingAndLeaveTheBagReadableHoweverMuchTheyBring) {
  InventorySystem& bag = *Phone->Inventory;
  const std::size_t before = bag.Items().size();
  for (int i = 0; i < 3; ++i) Await(bag.Grant({{"pet_mossmoth", 1000}}));
  Await(bag.Refresh());
  EXPECT_LE(bag.Items().size(), before + 300);
  EXPECT_EQ(StatusOf(bag.Consume({{"pet_mossmoth", 3000}}, {})), 0);
  EXPECT_EQ(Owned("pet_mossmoth"), 0);

  const std::string gear = bag.Items().front()->InstanceId();
  EXPECT_EQ(StatusOf(bag.Update({{gear, {.Strings = {{"note", std::string(3'000'000, 'x')}}}}})), 413);
  Entries<double> numbers;
  for (int i = 0; i < 1000; ++i) numbers.emplace_back(std::to_string(i), i);
  EXPECT_EQ(StatusOf(bag.Update({{gear, {.Numbers = numbers}}})), 413);
  EXPECT_EQ(StatusOf(Phone->Stats->Update({{.Name = std::string(1000, 'x'), .Value = 1}})), 400);
}

TEST_F(Changes, LeaveTheBagReadableHoweverManyKindsTheyBring) {
  InventorySystem& bag = *Phone->Inventory;
  std::vector<std::string> kinds;
  for (const ItemPtr& item : bag.Catalog())
    if (item->Category() == "gear" && Owned(item->Id()) == 0) kinds.push_back(item->Id());
  kinds.resize(12);
  for (const std::string& kind : kinds) Await(bag.Grant({{kind, 300}}));
  Await(bag.Refresh());
  EXPECT_LE(bag.Items().size(), 3000 + kinds.size());
  for (const std::string& kind : kinds) EXPECT_EQ(Owned(kind), 300) << kind;
}

TEST_F(Changes, ARequestWithoutAnAnswerIsSentAgainAndBookedOnce) {
  Phone->Service->LoseAnswers = 2;
  const engine::Task<ChangeResult> eggs =
      Phone->Server->Apply({.Currencies = {{"coins", -10}}, .GrantItems = {{"pet_mossmoth", 1}}});
  EXPECT_EQ(Await(eggs).GrantedInstances.size(), 1u);
  EXPECT_EQ(Coins(), 90);
  EXPECT_EQ(Owned("pet_mossmoth"), 1);
  Phone->Service->LoseRequests = 1;
  Await(Phone->Economy->Grant({{"coins", 5}}));
  EXPECT_EQ(Coins(), 95);
}

TEST_F(Changes, NothingOvertakesARequestThatIsSentAgain) {
  const std::string gear = Phone->Inventory->Items().front()->InstanceId();
  Phone->Service->LoseRequests = 1;
  const auto first = Phone->Inventory->Update({{gear, {.Numbers = {{"level", 2}}}}});
  Game.Run(0.1);
  const auto second = Phone->Inventory->Update({{gear, {.Numbers = {{"level", 3}}}}});
  Await(second);
  EXPECT_TRUE(first.Done());
  EXPECT_EQ(Phone->Inventory->FindItem(gear)->NumericProperty("level"), 3);
}

TEST_F(Changes, AnswersComeOnALaterFrameAndInOrder) {
  Phone->Service->Delay = 0.2;
  const auto slow = Phone->Economy->Grant({{"coins", 1}});
  Phone->Service->Delay = 0;
  const auto fast = Phone->Economy->Grant({{"coins", 1}});
  EXPECT_FALSE(slow.Done() || fast.Done());
  Game.Run(0.1);
  EXPECT_FALSE(slow.Done() || fast.Done());
  Game.Run(0.2);
  EXPECT_TRUE(slow.Done() && fast.Done());
  EXPECT_EQ(Coins(), 102);
}

TEST_F(Changes, OnesBookedWithoutAnyAnswerAreSeenOnceTheBackendIsBack) {
  Phone->Service->LoseAnswers = 6;  // loses all answers but that of the last try
  EXPECT_EQ(StatusOf(Phone->Server->Apply({.Currencies = {{"coins", -10}}, .GrantItems = {{"pet_mossmoth", 1}}})), -1);
  Game.Run(5);
  EXPECT_EQ(Coins(), 90);
  EXPECT_EQ(Owned("pet_mossmoth"), 1);
}

TEST_F(Changes, OfflineTheyFailWithoutTheLongWait) {
  Phone->Service->SetOnline(false);
  const auto grant = Phone->Economy->Grant({{"coins", 1}});
  Game.Frames(5);
  EXPECT_NE(grant.Error(), nullptr);
  Phone->Service->SetOnline(true);
  EXPECT_EQ(StatusOf(Phone->Economy->Grant({{"coins", 1}})), 0);
}

TEST_F(Changes, OnesThatMustNotGetLostAreBookedOnceWhenTheBackendIsBack) {
  Phone->Service->SetOnline(false);
  Phone->Server->ApplySurely({.Currencies = {{"coins", 7}}, .GrantItems = {{"pet_mossmoth", 1}}});
  Phone->Stats->Update({{"NumberOfRuns", 1, StatOperator::Delta}});
  Game.Frames(5);
  SignIn();  // the game was ended before the answer came
  Phone->Service->LoseAnswers = 9;  // more answers than a normal request would wait for
  Game.Run(120);
  EXPECT_EQ(Coins(), 107);
  EXPECT_EQ(Owned("pet_mossmoth"), 1);
  EXPECT_EQ(*Lookup(Phone->Stats->PublicStats(), "NumberOfRuns"), 1);
  SignIn();
  Game.Frames(10);
  EXPECT_EQ(Coins(), 107);
  Phone->Service->RefuseRequests = 1;  // an error that passes
  Phone->Server->ApplySurely({.Currencies = {{"coins", 1}}});
  Game.Run(5);
  EXPECT_EQ(Coins(), 108);
}

TEST_F(Changes, APowerCutWhileARequestIsWrittenLeavesThoseBefore) {
  Phone->Service->SetOnline(false);
  Phone->Server->ApplySurely({.Currencies = {{"coins", 7}}});
  Phone.reset();
  for (const char* file : {"outbox.newer.json", "outbox.json"}) EXPECT_TRUE(engine::ReadFile(Game.DataFolder() / file));
  engine::WriteFile(Game.DataFolder() / "outbox.newer.json", "[{\"user\":");
  SignIn();
  Game.Run(1);
  EXPECT_EQ(Coins(), 107);
}

TEST_F(Changes, BesideDamagedOnesAreStillSent) {
  Phone->Service->SetOnline(false);
  Phone->Server->ApplySurely({.Currencies = {{"coins", 7}}});
  const std::string sound = *engine::ReadFile(Game.DataFolder() / "outbox.newer.json");
  Phone.reset();
  Json requests = Json::parse(sound);
  for (const Json& damage : {Json{{"user", nullptr}}, Json{{"arguments", {{"currencies", {{"coins", "x"}}}}}}}) {
    requests.insert(requests.begin(), requests.back());
    requests.front()["arguments"]["request"] = "damaged";
    requests.front().merge_patch(damage);
  }
  for (const char* file : {"outbox.newer.json", "outbox.json"})
    engine::WriteFile(Game.DataFolder() / file, requests.dump());
  SignIn();
  Game.Run(1);
  EXPECT_EQ(Coins(), 107);
  EXPECT_TRUE(Phone->Server->Outbox().IsEmpty());
}

TEST_F(Changes, OnesThatDidNotFitOnTheDiskAreKeptOnceThereIsRoom) {
  Phone->Service->SetOnline(false);
  {
    const FullDisk disk(4);
    Phone->Server->ApplySurely({.Currencies = {{"coins", 7}}});
    EXPECT_FALSE(Phone->Server->Outbox().IsKept());
  }
  Game.Run(3);
  EXPECT_TRUE(Phone->Server->Outbox().IsKept());
  SignIn();  // the game was ended before the answer came
  Game.Run(1);
  EXPECT_EQ(Coins(), 107);
}

TEST_F(Changes, FindRoomAlsoWhenTheDiskIsFullForTheSecondTime) {
  const auto reserve = Game.DataFolder() / "outbox.reserve";
  {
    const FullDisk disk(4);
    Phone->Server->ApplySurely({.Currencies = {{"coins", 7}}});
    EXPECT_FALSE(std::filesystem::exists(reserve));
  }
  Game.Run(3);
  EXPECT_TRUE(std::filesystem::exists(reserve));
}

TEST_F(Changes, OfTwoGamesOnOneFolderAreAllKept) {
  Device other;
  Await(other.Server->Initialize());
  for (Device* const device : {Phone.get(), &other}) device->Service->SetOnline(false);
  Phone->Server->ApplySurely({.Currencies = {{"coins", 7}}});
  other.Server->ApplySurely({.Currencies = {{"coins", 5}}});
  SignIn();  // both changes were still under way
  Game.Run(1);
  EXPECT_EQ(Coins(), 112);
}

TEST_F(Changes, MissingItemsAreGivenOnceThoughTwoDevicesNoticeIt) {
  Device other;
  Await(other.Server->Initialize());
  const auto missing = [](const InventorySystem& inventory) {
    const bool has = std::ranges::any_of(inventory.Items(), [](const ItemPtr& i) { return i->Id() == "pet_mossmoth"; });
    return has ? Amounts() : Amounts{{"pet_mossmoth", 1}};
  };
  const auto first = Phone->Inventory->GrantMissing(missing), second = other.Inventory->GrantMissing(missing);
  Await(first);
  Await(second);
  Await(Phone->Inventory->Refresh());
  EXPECT_EQ(Owned("pet_mossmoth"), 1);
  Await(Phone->Inventory->Consume({{"pet_mossmoth", 1}}));
  Await(Phone->Inventory->GrantMissing(missing));
  EXPECT_EQ(Owned("pet_mossmoth"), 1) << "it was gone again";
}

TEST_F(Changes, PaymentsWaitForEarlierIncome) {
  Phone->Service->RefuseRequests = 1;
  Phone->Server->ApplySurely({.Currencies = {{"coins", 50}}});
  Phone->Server->ApplySurely({.Currencies = {{"coins", -120}}});
  Game.Run(10);
  EXPECT_EQ(Coins(), 30);
  const auto tooMuch = Phone->Server->ApplySurely({.Currencies = {{"coins", -31}}});
  Game.Run(1);
  EXPECT_NE(tooMuch.Error(), nullptr);
}

TEST_F(Changes, AnswersThatMakeNoSenseAreAskedForAgain) {
  Phone->Service->GarbleAnswers = 2;
  EXPECT_EQ(Await(Phone->Server->Apply({.Currencies = {{"coins", -10}}, .GrantItems = {{"pet_mossmoth", 1}}}))
                .GrantedInstances.size(),
            1u);
  EXPECT_EQ(Coins(), 90);
  Phone->Service->GarbleAnswers = 3;
  Phone->Server->ApplySurely({.Currencies = {{"coins", 5}}});
  Await(Phone->Stats->Update({{"NumberOfRuns", 1, StatOperator::Delta}}));
  Game.Run(10);
  EXPECT_EQ(Coins(), 95);
  EXPECT_EQ(Owned("pet_mossmoth"), 1);
  EXPECT_EQ(*Lookup(Phone->Stats->PublicStats(), "NumberOfRuns"), 1);
  Phone->Service->GarbleAnswers = 1;
  EXPECT_EQ(StatusOf(Phone->Inventory->Refresh()), 0);
  EXPECT_EQ(Owned("pet_mossmoth"), 1);
  Phone->Service->GarbleAnswers = 1;
  EXPECT_EQ(StatusOf(Phone->Economy->Refresh()), 0);
  EXPECT_EQ(Coins(), 95);
}

TEST_F(Changes, OnesBasedOnOldDataAreDroppedIfNothingBasesThemAnew) {
  const std::string gear = Phone->Inventory->Items().front()->InstanceId();
  services::Outbox& outbox = Phone->Server->Outbox();
  const Change outdated{.Currencies = {{"coins", 7}}, .Was = {{gear, {.Numbers = {{"level", 99}}}}}};
  const auto cannot = [](Json&, const Json&) { return false; };
  const auto changesNothing = [](Json&, const Json&) { return true; };
  for (const decltype(outbox.BaseAnew)& baseAnew : {decltype(outbox.BaseAnew)(), {cannot}, {changesNothing}}) {
    outbox.BaseAnew = baseAnew;
    outbox.SendPrepared(Json::array({Phone->Server->Prepare(outdated)}));
    Phone->Server->ApplySurely({.Currencies = {{"coins", 1}}});
    Game.Run(5);
    EXPECT_TRUE(outbox.IsEmpty());
  }
  EXPECT_EQ(Coins(), 103);
}

TEST_F(Changes, StatisticsAreSetAddedOrRaised) {
  Await(Phone->Stats->Update({{"Highscore", 50, StatOperator::Max}, {"NumberOfRuns", 1, StatOperator::Delta}},
                             {{"Under_Age", 1}}));
  Phone->Service->LoseAnswers = 1;
  Await(Phone->Stats->Update({{"Highscore", 40, StatOperator::Max}, {"NumberOfRuns", 1, StatOperator::Delta}}));
  EXPECT_EQ(*Lookup(Phone->Stats->PublicStats(), "Highscore"), 50);
  EXPECT_EQ(*Lookup(Phone->Stats->PublicStats(), "NumberOfRuns"), 2);
  EXPECT_EQ(*Lookup(Phone->Stats->PrivateStats(), "Under_Age"), 1);
}

TEST_F(Changes, OnesThatTheOutboxHasAlreadyAreAwaitedAndNotSentAgain) {
  Phone->Server->Outbox().SendPrepared(
      Json::array({Phone->Stats->Prepare({{"RVWatchCount", 1, StatOperator::Delta}}, "a video")}));
  const engine::Task<> counted = Phone->Stats->Update({{"RVWatchCount", 1, StatOperator::Delta}}, {}, "a video");
  int requests = 0;
  Phone->Server->Outbox().EachWaiting("updateStats", [&](const Json&) { ++requests; });
  EXPECT_EQ(requests, 1);
  Await(counted);
  EXPECT_EQ(*Lookup(Phone->Stats->PublicStats(), "RVWatchCount"), 1);
}

struct Reaching : SignedIn {
  Reaching() { Await(Goals->Initialize()); }
  const Achievement& Find(std::string_view id) const {
    return *std::ranges::find(Goals->All(), id, [](const Achievement& goal) { return goal.Id; });
  }
  engine::Owned<AchievementsSystem> Goals = engine::MakeOwned<AchievementsSystem>(*Phone->Server);
};

TEST_F(Reaching, PaysOnceForACompleteQuest) {
  EXPECT_EQ(StatusOf(Goals->Claim({"daily_Jump"})), 409);
  Phone->Service->LoseAnswers = 1;
  Await(Goals->Update({{"daily_Jump", 15}}));
  EXPECT_EQ(Find("daily_Jump").Count, 15);
  Await(Goals->Update({{"daily_Jump", 1000}}));
  EXPECT_EQ(Find("daily_Jump").Count, 40);
  Phone->Service->LoseAnswers = 1;
  Await(Goals->Claim({"daily_Jump"}));
  EXPECT_TRUE(Find("daily_Jump").IsClaimed());
  EXPECT_EQ(Coins(), 180);
  EXPECT_EQ(StatusOf(Goals->Claim({"daily_Jump"})), 409);
  EXPECT_EQ(Coins(), 180);
}

TEST_F(Reaching, ProgressOfARunIsSeenAtOnceAndOutlivesTheGame) {
  Phone->Service->SetOnline(false);
  Goals->Update({{"daily_Jump", 15}});
  Goals->Update({{"daily_Jump", 15}}, 1);  // a day that is long over
  EXPECT_EQ(Find("daily_Jump").Count, 15);
  Game.Restart();
  Goals.reset();
  SignIn();
  Goals = engine::MakeOwned<AchievementsSystem>(*Phone->Server);
  Await(Goals->Initialize());
  Game.Run(1);
  EXPECT_EQ(Find("daily_Jump").Count, 15);
  EXPECT_TRUE(Phone->Server->Outbox().IsEmpty());
}

TEST_F(Reaching, ShowsTheGiftsAlsoWhenTheFirstAnswerIsLost) {
  Await(Goals->Update({{"level_02", 60}, {"level_03", 70}}));
  Phone->Service->LoseAnswers = 2;
  const GrantedReward reward = Await(Goals->Claim({"level_03"}));
  EXPECT_EQ(*Lookup(reward.Currencies, "gems"), Phone->Economy->Balance("gems") - 20);
  for (const auto& [id, count] : reward.Items) EXPECT_GE(Owned(id), count) << id;
  EXPECT_FALSE(reward.Items.empty());
}

TEST_F(Reaching, IsClaimedAlsoWhenNoAnswerCameAtAll) {
  Await(Goals->Update({{"daily_Jump", 40}}));
  Phone->Service->LoseAnswers = 6;
  EXPECT_EQ(StatusOf(Goals->Claim({"daily_Jump"})), -1);
  Game.Run(5);
  EXPECT_EQ(Coins(), 180);
  EXPECT_EQ(StatusOf(Goals->Claim({"daily_Jump"})), 409);
  Game.Run(0.1);
  EXPECT_TRUE(Find("daily_Jump").IsClaimed());
}

TEST_F(Reaching, StartsOverEachDay) {
  Await(Goals->Update({{"daily_Jump", 40}, {"long_way", 40}}));
  Await(Goals->Claim({"daily_Jump"}));
  const std::int64_t left = 86'400 - static_cast<std::int64_t>(engine::DateTime::UtcNow().UnixSeconds()) % 86'400;
  Phone->Service->ClockAhead = left;
  Await(Goals->Refresh());
  EXPECT_EQ(Find("daily_Jump").Count, 0);
  EXPECT_FALSE(Find("daily_Jump").IsClaimed());
  EXPECT_EQ(Find("long_way").Count, 40);
}

TEST_F(Reaching, LightOfTwoDevicesCountsInFullOnBothSidesOfTheSeason) {
  const Amounts light = {{"BP_S01_01", 1}, {"BP_S01_01_Premium", 1}, {"BP_S01_02", 100}, {"BP_S01_02_Premium", 100}};
  for (int device = 0; device < 2; ++device) Await(Goals->Update(light));  // the second one still knows an empty season
  for (const std::string side : {"", "_Premium"}) {
    EXPECT_EQ(Goals->Find("BP_S01_01" + side)->Count, 1);
    EXPECT_EQ(Goals->Find("BP_S01_02" + side)->Count, 120);
    EXPECT_EQ(Goals->Find("BP_S01_03" + side)->Count, 80) << "the free first level uses up no light";
  }
}

TEST_F(Reaching, AChestHoldsItsAuthoredGifts) {
  const Achievement& level = *Goals->FindByCategory("AccountLevel");
  const Amounts progress = level.CalculateSubAchievementUpdates(60 + 70 + 5);
  ASSERT_EQ(progress, (Amounts{{"level_02", 60}, {"level_03", 70}, {"level_04", 5}}));
  Await(Goals->Update(progress));
  const std::size_t before = Phone->Inventory->Items().size();
  const GrantedReward reward = Await(Goals->Claim({"level_03"}));
  EXPECT_EQ(*Lookup(reward.Currencies, "gems"), 6);  // 5 from the achievement, 1 from the chest
  std::int64_t pieces = 0;
  for (const auto& [id, count] : reward.Items) pieces += count;
  EXPECT_EQ(pieces, 4);  // two pieces of gear, one more for a player's first chest, and a pet
  EXPECT_EQ(Phone->Inventory->Items().size(), before + 4);
}

TEST_F(Changes, AreBookedOnceAndSeenWhenTheAnswerIsLostAndTheNextTryRefused) {
  Phone->Service->LoseAnswers = 1;
  auto change = Phone->Economy->Grant({{"coins", 50}});
  Game.Step(0.02);
  Phone->Service->RefuseRequests = 1;
  EXPECT_EQ(StatusOf(std::move(change)), 0);
  EXPECT_EQ(Coins(), 150);
}

TEST_F(Changes, AreSeenAlsoWhenTheSessionEndsBeforeTheAnswerCame) {
  Phone->Service->GarbleAnswers = 3;  // garbles the change's answer and those of the new sign-in
  auto change = Phone->Economy->Grant({{"coins", 50}});
  Game.Frames(3);
  Phone->Service->ClockAhead += 2 * 86400;
  EXPECT_EQ(StatusOf(std::move(change)), 0);
  EXPECT_EQ(Coins(), 150);
}

TEST_F(Changes, GoOnAfterADeviceHasSleptForMonths) {
  Phone->Service->ClockAhead += 61 * 86400;
  EXPECT_EQ(StatusOf(Phone->Economy->Grant({{"coins", 50}})), 0);
}

TEST_F(Changes, OutliveASignInThatTooManyHaveTried) {
  int signIns = 0;
  const auto server = engine::MakeOwned<NakamaSystem>(*Phone->Service, [&](GameServerClient& client) {
    if (++signIns == 2) throw BackendError(429, "Too many tries. Wait a little.");
    return client.Authenticate(Identity::Device, "a device's secret");
  });
  Await(server->Initialize());
  Phone->Service->ClockAhead += 61 * 86400;
  for (int i = 0; i < 7; ++i) server->ApplySurely({.Currencies = {{"coins", 1}}});
  Game.Run(5);
  Await(Phone->Economy->Refresh());
  EXPECT_EQ(Coins(), 107);
  EXPECT_EQ(signIns, 3) << "all wait for the same one";
}

TEST_F(Changes, AreNotMadeForAnotherPlayerWhoSignsInMeanwhile) {
  std::string player = "the first";
  int signIns = 0;
  const auto server = engine::MakeOwned<NakamaSystem>(*Phone->Service, [&](GameServerClient& client) {
    ++signIns;
    return client.Authenticate(Identity::Device, player);
  });
  Await(server->Initialize());
  const std::string first = server->UserId();
  player = "the second";
  Phone->Service->ClockAhead += 61 * 86400;  // the session cannot be renewed any more
  for (int i = 0; i < 3; ++i) EXPECT_EQ(StatusOf(server->Apply({.Currencies = {{"coins", 50}}})), 401);
  EXPECT_EQ(server->UserId(), first);
  EXPECT_TRUE(server->HasPlayerChanged());
  EXPECT_EQ(signIns, 2) << "each sign-in makes an account";

  for (int i = 0; i < 3; ++i) server->ApplySurely({.Currencies = {{"coins", 1}}});
  Game.Run(5);
  EXPECT_FALSE(server->Outbox().IsEmpty()) << "the first player may come back";
  server->ForgetAccount(first);
  EXPECT_TRUE(server->Outbox().IsEmpty()) << "nobody could ever answer the requests, and the game may end now";
  Game.Run(10);
  EXPECT_EQ(StatusOf(server->Outbox().Send("updateStats", {{"request", "late"}})), 401);
}

// A shared service that never answers one procedure.
struct SilentService final : Connection {
  explicit SilentService(const char* never) : Never(never) {}
  const std::string& Name() const override { return Real->Name(); }
  bool Online() const override { return true; }
  bool IsShared() const override { return true; }
  engine::Task<Json> Ask(std::string procedure, Json arguments, std::string token) override {
    if (procedure != Never) co_return co_await Real->Ask(std::move(procedure), std::move(arguments), std::move(token));
    ++Asked;
    co_await engine::RealSeconds(10);
    throw Unreachable("No answer");
  }
  std::string Never;
  int Asked = 0;
  engine::Owned<LocalService> Real = engine::MakeOwned<LocalService>();
};

TEST(Outbox, AsksASharedServiceThatDoesNotAnswerForOneThingAtATime) {
  for (const bool answersChanges : {true, false}) {
    engine::TestGame game;
    SilentService line(answersChanges ? "updateStats" : "change");
    NakamaSystem server(line, [](GameServerClient& client) { return client.Authenticate(Identity::Device, "secret"); });
    const engine::Task<> signedIn = server.Initialize();
    game.Run(1);
    ASSERT_TRUE(signedIn.Done());
    const engine::Task<> tooDear = server.ApplySurely({.Currencies = {{"coins", -1'000'000}}});
    for (const char* request : {"first", "second"}) {
      server.Outbox().Send("updateStats", {{"request", request}, {"updates", Json::array()}});
      server.ApplySurely({.Currencies = {{"coins", 1}}});
    }
    game.Run(5);
    EXPECT_EQ(line.Asked, 1);
    EXPECT_EQ(tooDear.Done(), answersChanges) << "a refusal is final, though statistics wait";
    const engine::Task<> booked = server.Outbox().WaitUntilBooked();
    game.Run(1);
    EXPECT_EQ(booked.Done(), answersChanges);
  }
}

// A shared service that answers everything but one change.
struct ServiceWithAFault final : Connection {
  const std::string& Name() const override { return Real->Name(); }
  bool Online() const override { return true; }
  bool IsShared() const override { return true; }
  engine::Task<Json> Ask(std::string procedure, Json arguments, std::string token) override {
    if (arguments.value("request", "") == "stuck") throw Unreachable("The service has a fault");
    Newer += arguments.value("request", "") == "newer";
    co_return co_await Real->Ask(std::move(procedure), std::move(arguments), std::move(token));
  }
  int Newer = 0;
  engine::Owned<LocalService> Real = engine::MakeOwned<LocalService>();
};

TEST(Outbox, AChangeThatASharedServiceCannotAnswerHoldsUpNoOthers) {
  engine::TestGame game;
  ServiceWithAFault line;
  NakamaSystem server(line, [](GameServerClient& client) { return client.Authenticate(Identity::Device, "secret"); });
  const engine::Task<> signedIn = server.Initialize();
  game.Run(1);
  ASSERT_TRUE(signedIn.Done());
  const engine::Task<ChangeResult> granted = server.Apply({.GrantItems = {{"Gear_CoinBooster_Common", 1}}});
  game.Run(1);
  const std::string gear = granted.Result().GrantedInstances.at(0);
  const auto update = [](std::string request) {
    return Change{.Updates = {{"an item", {.Strings = {{"a", "b"}}}}}, .RequestId = std::move(request)};
  };
  server.ApplySurely(update("stuck"));
  server.ApplySurely(update("newer"));
  const engine::Task<> outdated = server.ApplySurely({.Was = {{gear, {.Numbers = {{"level", 99}}}}}});
  const engine::Task<> coins = server.ApplySurely({.Currencies = {{"coins", 100}}});
  game.Run(120);
  EXPECT_TRUE(coins.Done());
  EXPECT_TRUE(outdated.Done()) << "no older change can still bring what it is based on";
  EXPECT_EQ(line.Newer, 0) << "the older update would be booked last";
}

}  // namespace services
