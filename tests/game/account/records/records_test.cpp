/*
 * Exercises the player's records, which are kept as properties of inventory items at the backend,
 * and the save file of the device. Record tests change a record through System, call its save
 * function and let game time run, while LocalService refuses, delays or loses requests and
 * SaveOnAnotherDevice() writes behind this game's back. StartAgain() then reads everything into a
 * new system, so that nothing expected afterwards can come from the old one's memory. The SaveFile
 * tests damage or block anonymous.json and its spare, and check what a load still brings back.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "account/signed_in_player.h"
#include "engine/data/json_text.h"
#include "engine/storage/files.h"
#include "engine/text/guid.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/account/records/file_save_data_storage.h"
#include "game/account/records/options_applier.h"
#include "game/account/records/shared_records.h"
#include "game/server_clock.h"
#include "said.h"
#include "services/backend/answers.h"
#include "services/backend/outbox.h"

namespace Vantor::CustomMetaData {

struct Records : testing::Test {
  // Runs also when a failed ASSERT has left the test early, so that no handler set by a LogWatch
  // stays for the next test.
  ~Records() override { SetLogHandler(nullptr); }
  CustomMetaDataSystem& Sync() {  // the records that the next start finds
    System = &Game.Add<CustomMetaDataSystem>("Records");
    // The grant comes first, so that a new player has record items to read. At a later start it
    // adds none, which the first test checks by counting the items.
    Player.Await(System->GrantCustomMetaDataItems(true));
    Player.Await(System->SyncCustomMetaData(true));
    return *System;
  }
  // Gives waiting saves 0.2 seconds to leave, destroys the system and lets a frame pass before a
  // new one is made. The sign-in and the outbox stay, so this is a new reader and not a new
  // process. References to records taken before are dead afterwards and have to be fetched from
  // System again.
  CustomMetaDataSystem& StartAgain() {
    Game.Run(0.2);
    Destroy(&System->Owner());
    Game.Step(0.02);
    return Sync();
  }
  // Needs the record in the inventory, so call it after Sync(). Updates name an item by this
  // instance id, not by the id of its record.
  std::string InstanceOf(std::string_view record) {
    const auto& items = Player.Inventory().Items();
    return (*std::ranges::find(items, record, [](const ItemPtr& item) { return item->Id(); }))->InstanceId();
  }
  // Asks the backend directly instead of going through System or the inventory, so this game does
  // not know of the write until it next hears from the backend. The random RequestId keeps two
  // such writes from looking like one that was sent twice.
  template <class T>
  void SaveOnAnotherDevice(const T& record) {
    const Change theirs{.Updates = {{InstanceOf(T::ItemID), record.Save()}}, .RequestId = Guid::Random().ToString()};
    Player.Await(Services().Resolve<NakamaSystem>().Ask("change", ToJson(theirs)));
  }
  // The order of these members matters: Player is built from Game and has to be destroyed before
  // it.
  TestGame Game;
  SignedInPlayer Player{Game};
  Ref<CustomMetaDataSystem> System;
};

TEST_F(Records, OfANewPlayerAreEmptyAndTheFirstRunIsATutorial) {
  Sync();
  EXPECT_TRUE(System->Synced());
  EXPECT_EQ(System->GetInt("firstRunFTUE"), 0);
  // The 7 is the fallback for a key without a value, so getting it back shows that no high score
  // is stored yet.
  EXPECT_EQ(System->GetInt(CustomMetaDataSystem::HIGH_SCORE_KEY, 7), 7);
  EXPECT_TRUE(System->DailyQuests().CurrentDailyQuests.empty());
  EXPECT_FALSE(System->BattlePass().HasLiveEvent());
  const std::size_t items = Player.Inventory().Items().size();
  StartAgain();
  EXPECT_EQ(Player.Inventory().Items().size(), items);
}

TEST_F(Records, ComeBackAsTheyWere) {
  Sync();
  auto& quests = System->DailyQuests();
  // 9'999'999'999 does not fit into 32 bits, so a time that is cut anywhere on its way to the
  // backend and back shows up here.
  quests = {.HasCompletedFtue = true, .NextDailyResetTime = 9'999'999'999, .CurrentDailyQuests = {"jump", "slide"}};
  quests.CurrentCumulativeQuest = "run";
  System->SaveDailyQuestsData();
  auto& pass = System->BattlePass();
  pass.CurrentLiveEvent = {"Battle_Pass", "BP_S01", 1, 9'999'999'999};
  pass.PendingLevelUpAnimation = true;
  System->SaveBattlePassData();
  System->DailyLoginStreak().CurrentStreak = 6;
  System->SaveDailyLoginStreak();
  System->Shop().Cooldowns["chest"] = 9'999'999'999;
  System->Shop().PurchasesCount["egg"] = 2;
  System->SaveShopData();
  // A third has no exact decimal form, and the check below compares exactly, so the float must be
  // saved with enough digits to come back as the same value.
  System->SetFloat("third", 1 / 3.f);
  System->SetInt(CustomMetaDataSystem::HIGH_SCORE_KEY, -5);

  StartAgain();
  EXPECT_TRUE(System->DailyQuests().HasCompletedFtue);
  EXPECT_EQ(System->DailyQuests().NextDailyResetTime, 9'999'999'999);
  EXPECT_EQ(System->DailyQuests().CurrentDailyQuests, (std::vector<std::string>{"jump", "slide"}));
  EXPECT_EQ(System->DailyQuests().CurrentCumulativeQuest, "run");
  ASSERT_TRUE(System->BattlePass().HasLiveEvent());
  EXPECT_EQ(System->BattlePass().CurrentLiveEvent->EndTime, 9'999'999'999);
  EXPECT_TRUE(System->BattlePass().PendingLevelUpAnimation);
  EXPECT_EQ(System->DailyLoginStreak().CurrentStreak, 6);
  EXPECT_EQ(System->Shop().Cooldowns.At("chest"), 9'999'999'999);
  EXPECT_EQ(System->Shop().PurchasesCount.At("egg"), 2);
  EXPECT_EQ(System->GetFloat("third"), 1 / 3.f);
  EXPECT_EQ(System->GetInt(CustomMetaDataSystem::HIGH_SCORE_KEY), -5);

  // The second half checks the way back: emptied lists and optionals must replace the stored ones
  // instead of being skipped as if nothing had changed.
  System->DailyQuests().InitializeData();
  System->SaveDailyQuestsData();
  // Takes the live event away but leaves PendingLevelUpAnimation alone, which is why that is still
  // true after the next start.
  System->BattlePass().Clear();
  System->SaveBattlePassData();
  StartAgain();
  EXPECT_TRUE(System->DailyQuests().CurrentDailyQuests.empty());
  EXPECT_EQ(System->DailyQuests().CurrentCumulativeQuest, std::nullopt);
  EXPECT_FALSE(System->BattlePass().HasLiveEvent());
  EXPECT_TRUE(System->BattlePass().PendingLevelUpAnimation);
}

TEST_F(Records, AreSentAgainWhenTheBackendFailed) {
  Sync();
  // The request with rank 3 is refused, and 4 is set before it is tried again. The 16 seconds
  // leave time for the repeat, which must not end with the 3.
  LocalService::Running()->RefuseRequests = 1;
  System->SetInt("rank", 3);
  Game.Run(0.2);
  System->SetInt("rank", 4);
  Game.Run(16);
  StartAgain();
  EXPECT_EQ(System->GetInt("rank"), 4);
}

TEST_F(Records, GoInOneRequestAndARefusedOneHoldsUpTheOthersForAMinute) {
  Sync();
  auto& server = Services().Resolve<NakamaSystem>();
  // Takes the battle pass item away at the backend, so that the save of this record below names an
  // item that is gone and gets refused, while the other two are sound.
  Player.Await(server.Apply({.ConsumeItems = {{BattlePassPersistentData::ItemID, 1}}}));
  System->DailyQuests().HasCompletedFtue = true;
  System->SaveDailyQuestsData();
  System->SaveBattlePassData();
  System->SetInt("third", 3);
  Game.Step(0.02);
  int requests = 0;
  // Three saves within one frame have to leave as one request. The refused part is then held back,
  // and the 70 seconds outlast the minute for which it delays the others.
  server.Outbox().EachWaiting(NakamaSystem::ChangeMade, [&](const auto&) { ++requests; });
  EXPECT_EQ(requests, 1);
  Game.Run(70);
  StartAgain();
  EXPECT_TRUE(System->DailyQuests().HasCompletedFtue);
  EXPECT_EQ(System->GetInt("third"), 3);
}

TEST_F(Records, TheLatestStateWinsOverASlowRequest) {
  Sync();
  // An answer takes 0.3 seconds, or 15 steps of 0.02, so the one to an early rank arrives when the
  // game is already about 15 ranks further. It must not set the value back.
  LocalService::Running()->Delay = 0.3;
  for (int rank = 1; rank <= 30; ++rank) {
    System->SetInt("rank", rank);
    Game.Step(0.02);
  }
  LocalService::Running()->Delay = 0;
  Game.Run(1);
  StartAgain();
  EXPECT_EQ(System->GetInt("rank"), 30);
}

TEST_F(Records, OfTheShopCountEachVideoThatTheOutboxSendsLate) {
  Sync();
  const auto log = LogWatch::Start();
  // Puts a count into the outbox as a prepared change, apart from the ordinary saving of the shop
  // record.
  const auto watch = [this] {
    Services().Resolve<NakamaSystem>().Outbox().SendPrepared(
        nlohmann::ordered_json::array({System->ShopRecord().CountVideo("gold")}));
  };
  // The first video is refused and the second one follows while it still waits. Both must count,
  // giving 2, so a change has to mean one more and not a fixed total.
  LocalService::Running()->RefuseRequests = 1;
  watch();
  Game.Run(0.2);
  watch();
  Game.Run(5);
  EXPECT_EQ(log->Last(), "");
  StartAgain();
  EXPECT_EQ(System->Shop().AdViewCount.At("gold"), 2);

  LocalService::Running()->SetOnline(false);
  // With the system destroyed, these two can reach the backend only through the outbox: 2 + 2 = 4.
  watch();
  watch();
  Destroy(&System->Owner());  // the records themselves are not saved any more
  LocalService::Running()->SetOnline(true);
  Game.Run(2);
  EXPECT_EQ(Sync().Shop().AdViewCount.At("gold"), 4);
}

TEST_F(Records, OfTheShopKeepAPurchaseThatWasBookedWhileAnOlderVideoStillWaits) {
  Sync();
  auto& server = Services().Resolve<NakamaSystem>();
  Change purchase;
  // The video is prepared while the purchase is still open, but sent after the purchase is booked.
  // It therefore belongs to an older state of the shop, which must not set the egg's count back to
  // 0.
  System->ShopRecord().BeginPurchase(purchase, [this] { System->Shop().PurchasesCount["egg"] = 1; });
  const nlohmann::ordered_json video = System->ShopRecord().CountVideo("gold");
  Player.Await(server.Apply(purchase));
  System->ShopRecord().EndPurchase(ShopRecord::PurchaseEnd::Booked);
  LocalService::Running()->RefuseRequests = 1;
  server.Outbox().SendPrepared(nlohmann::ordered_json::array({video}));
  Game.Run(0.1);
  Player.Await(Player.Inventory().Refresh());
  // Makes sure that the video really still waits; otherwise the next check would not test the
  // refresh against a waiting change.
  ASSERT_FALSE(server.Outbox().IsEmpty());
  EXPECT_EQ(System->Shop().PurchasesCount["egg"], 1);
  Game.Run(5);
  EXPECT_EQ(System->Shop().PurchasesCount["egg"], 1);
  EXPECT_EQ(System->Shop().AdViewCount["gold"], 1);
}

TEST(RecordsOfTheLastGame, AreBookedBeforeTheNextOneReadsThem) {
  TestGame game;
  const auto start = [&](int refusals) -> CustomMetaDataSystem& {
    // Starts with an empty locator, so that nothing in the new game resolves a service of the last
    // one.
    ServiceLocator::Initialize();
    auto& coordinator = game.Add<GameCoordinator>("[Backend Manager]");
    LocalService::Running()->RefuseRequests = refusals;  // refuses the first request after the sign-in
    Services().Register(&coordinator);
    while (!coordinator.IsInitialized()) game.Step(0.02);
    auto& records = game.Add<CustomMetaDataSystem>("Records");
    // The system is passed as an argument and not captured, because arguments are copied into the
    // coroutine's frame, while the lambda itself is gone at the end of this statement, before the
    // coroutine has finished.
    const Task<> sync = [](Ref<CustomMetaDataSystem> all) -> Task<> {
      co_await all->GrantCustomMetaDataItems(true);
      co_await all->SyncCustomMetaData(true);
    }(&records);
    // At most 1000 steps of 0.02 seconds, so a sync that hangs ends after 20 seconds of game time.
    for (int i = 0; i < 1000 && !sync.Done(); ++i) game.Step(0.02);
    return records;
  };
  start(0).SetString("AcquiredTalents", "1");
  game.Run(1);
  LocalService::Running()->SetOnline(false);
  auto& last = *CustomMetaDataSystem::Instance();
  last.SetString("AcquiredTalents", "1,2");
  // The service is offline, so the new value has to be kept on the device at this point. The next
  // start must send it before it reads the records, or it would find the older "1".
  static_cast<Component&>(last).OnApplicationQuit();
  game.Restart();
  // Refusing one request makes the first try fail, so the start has to try again before it reads.
  auto& next = start(1);
  EXPECT_TRUE(Services().Resolve<NakamaSystem>().Outbox().IsEmpty());
  EXPECT_EQ(next.GetString("AcquiredTalents"), "1,2");
}

TEST_F(Records, ThatTheBackendCannotBookAreReadAllTheSame) {
  Sync().Shop().CurrentOfferIndex = 1;
  System->SaveShopData();
  Game.Run(0.5);
  // Large enough that the saves below stay refused for as long as this number stands; setting it
  // to 0 further down ends that.
  LocalService::Running()->RefuseRequests = 1000;
  System->Shop().CurrentOfferIndex = 2;
  System->SaveShopData();
  System->DailyQuests().HasCompletedFtue = true;
  System->SaveDailyQuestsData();
  System->SetString("SelectedRunner", "Hadra");
  static_cast<Component&>(*System).OnApplicationQuit();
  Destroy(&System->Owner());
  Game.Run(30);  // the sign-in is half a minute ago
  LocalService::Running()->RefuseRequests = 0;
  Sync();
  // The changes are still waiting, yet the records must already show them. Reading therefore has
  // to lay the outbox over what the backend answers.
  EXPECT_FALSE(Services().Resolve<NakamaSystem>().Outbox().IsEmpty());
  EXPECT_EQ(System->Shop().CurrentOfferIndex, 2);
  EXPECT_TRUE(System->DailyQuests().HasCompletedFtue);
  EXPECT_EQ(System->GetString("SelectedRunner"), "Hadra");

  Game.Run(60);  // the outbox books them, and another device chooses another runner
  // Once a change is booked, it must no longer cover what the backend says, or Veyla would stay
  // hidden behind the old Hadra.
  Player.Await(Player.Inventory().Update({{InstanceOf("KeyValueSave"), {.Strings = {{"SelectedRunner", "Veyla"}}}}}));
  EXPECT_EQ(System->GetString("SelectedRunner"), "Veyla");
}

// The parameter says whether this game has seen the other device's record before it saves its own
// older one. Both cases must end alike.
struct Days : Records, testing::WithParamInterface<bool> {};
TEST_P(Days, OfAnOlderRecordReplaceNoLaterOnesOfAnotherDevice) {
  // The times stand for days: both devices know day 1, the other one saves day 3, and this one
  // comes late with day 2. Day 3 must stay.
  Sync().DailyQuests() = {.NextDailyResetTime = 1, .CurrentDailyQuests = {"jump"}};
  System->DailyLoginStreak() = {.LastLoginTimestamp = 1, .CurrentStreak = 1};
  System->SaveDailyQuestsData();
  System->SaveDailyLoginStreak();
  Game.Run(0.5);
  const DailyQuestsPersistentData quests{.NextDailyResetTime = 3, .CurrentDailyQuests = {"slide"}};
  const DailyLoginStreakPersistentData login{.LastLoginTimestamp = 3, .CurrentStreak = 3};
  // Both records go in one request, past the inventory of this game, which still holds day 1.
  Change theirs{.RequestId = "theirs"};
  for (const ItemPtr& item : Player.Inventory().Items()) {
    if (item->Id() == quests.ItemID) theirs.Updates.emplace_back(item->InstanceId(), quests.Save());
    if (item->Id() == login.ItemID) theirs.Updates.emplace_back(item->InstanceId(), login.Save());
  }
  Player.Await(Services().Resolve<NakamaSystem>().Ask("change", ToJson(theirs)));
  System->DailyQuests().NextDailyResetTime = 2;
  System->DailyLoginStreak() = {.LastLoginTimestamp = 2, .CurrentStreak = 2};
  if (GetParam()) Player.Await(Player.Inventory().Refresh());  // this game sees the other's day
  System->SaveDailyQuestsData();
  System->SaveDailyLoginStreak();
  static_cast<Component&>(*System).OnApplicationQuit();
  StartAgain();
  EXPECT_EQ(System->DailyQuests().CurrentDailyQuests, quests.CurrentDailyQuests);
  EXPECT_EQ(System->DailyLoginStreak().CurrentStreak, 3);
}
INSTANTIATE_TEST_SUITE_P(, Days, testing::Bool());

TEST_F(Records, ThatTheBackendGetsLateReplaceNothingThatAnotherDeviceHasWritten) {
  Sync().DailyQuests() = {.NextDailyResetTime = 1, .CurrentDailyQuests = {"jump"}};
  System->SaveDailyQuestsData();
  System->SetString("SelectedRunner", "Veyla");
  Game.Run(0.5);
  const std::string quests = InstanceOf("DailyQuestSave"), values = InstanceOf("KeyValueSave");
  const auto day = [](const char* quest) {
    return DailyQuestsPersistentData{.NextDailyResetTime = 2, .CurrentDailyQuests = {quest}}.Save();
  };
  // Updates holds what this device wants, and Was what it knew when it decided. Comparing Was with
  // the backend's present items tells which of them another device has changed since.
  const Change late{
      .Updates = {{quests, day("run")},
                  {values, {.Strings = {{"SelectedRunner", "Dunric"}, {"SelectedPet", "Ash"}, {"HasNewPet", "1"}}}}},
      .Was = {{quests, System->DailyQuests().Save()},
              {values, {{{"SelectedRunner", "Veyla"}}, {{"SelectedRunner", 0}, {"SelectedPet", 0}}}}}};
  const ItemProperties theirs{{{"SelectedRunner", "Hadra"}},
                              {{"SelectedRunner", 9}, {"SelectedPet", 9}}};  // another pet, and then the same again
  auto& server = Services().Resolve<NakamaSystem>();
  Player.Await(Player.Inventory().Update({{quests, day("slide")}, {values, theirs}}));

  // Only prepared and not sent, so that the result of BaseAnew can be looked at. The runner drops
  // out because Veyla has become Hadra, and the pet because its time went from 0 to 9 although its
  // name did not change. HasNewPet was not touched by the other device and stays.
  nlohmann::ordered_json request = server.Prepare(late).at("arguments");
  ASSERT_TRUE(BaseAnew(request, Player.Await(server.Ask("items", nlohmann::ordered_json::object()))));
  EXPECT_FALSE(request["updates"].contains(quests)) << "the first choice of a day counts";
  EXPECT_EQ(request["updates"][values]["strings"].dump(), R"({"HasNewPet":"1"})");
}

TEST_F(Records, OfADayAreThoseOfTheDeviceThatHasBegunIt) {
  Sync().DailyQuests() = {.NextDailyResetTime = 1, .CurrentDailyQuests = {"jump"}};
  System->SaveDailyQuestsData();
  Game.Run(0.5);
  const DailyQuestsPersistentData quests{.NextDailyResetTime = 2, .CurrentDailyQuests = {"slide"}};
  SaveOnAnotherDevice(quests);
  // The same day 2 as the other device's, but other quests and a later save. This game does not
  // know yet that the day has been begun elsewhere.
  System->DailyQuests() = {.NextDailyResetTime = 2, .CurrentDailyQuests = {"run"}};
  System->SaveDailyQuestsData();
  Game.Run(3);
  EXPECT_EQ(System->DailyQuests().CurrentDailyQuests, quests.CurrentDailyQuests) << "else the day pays twice";
}

TEST_F(Records, OfADayStayThoseOfTheOtherDeviceThoughThePlayerLooksAtThem) {
  Sync().DailyQuests() = {.NextDailyResetTime = 1, .CurrentDailyQuests = {"jump"}};
  System->SaveDailyQuestsData();
  Game.Run(3);
  SaveOnAnotherDevice(DailyQuestsPersistentData{.NextDailyResetTime = 2, .CurrentDailyQuests = {"slide"}});
  System->DailyQuests() = {.AreThereNewDailyQuests = true, .NextDailyResetTime = 2, .CurrentDailyQuests = {"run"}};
  System->SaveDailyQuestsData();
  Game.Run(0.7);  // the backend has refused them, and the game does not know the other ones yet
  // This save changes nothing but the flag, yet the record still carries "run". The backend must
  // not take that for a new choice and replace "slide" with it.
  System->DailyQuests().AreThereNewDailyQuests = false;
  System->SaveDailyQuestsData();
  Game.Run(5);
  EXPECT_EQ(System->DailyQuests().CurrentDailyQuests, std::vector<std::string>{"slide"});
}

TEST_F(Records, OfANewDayAreNewThoughAnotherDeviceHasSeenTheLastOnes) {
  Sync().DailyQuests() = {.AreThereNewDailyQuests = true, .NextDailyResetTime = 1, .CurrentDailyQuests = {"jump"}};
  System->SaveDailyQuestsData();
  Game.Run(3);
  SaveOnAnotherDevice(DailyQuestsPersistentData{.NextDailyResetTime = 1, .CurrentDailyQuests = {"jump"}});
  // The flag was true for this device before and is true now, while the other device has set it to
  // false. A merge that looks at the flag alone would take the false, but it belongs to the quests
  // of day 1, and these are those of day 2.
  System->DailyQuests() = {.AreThereNewDailyQuests = true, .NextDailyResetTime = 2, .CurrentDailyQuests = {"run"}};
  System->SaveDailyQuestsData();
  Game.Run(5);
  EXPECT_TRUE(System->DailyQuests().AreThereNewDailyQuests);
}

TEST_F(Records, CountTheDaysOfTwoDevicesAsOneStreak) {
  constexpr std::int64_t Day = 86400;
  // The whole-number division cuts off the time of day: 200000 / 86400 * 86400 is 172800, the
  // start of the third day. The streak in the cases can thus be written as whole days from first
  // to today.
  const std::int64_t today = Progression::ServerClock::CurrentTime() / Day * Day, first = today - 3 * Day;
  struct Case {
    DailyLoginStreakPersistentData Known, Theirs, Ours, Joined;
  };
  // In the second case three days and today make 4; in the third the other device has today
  // already, so it stays 4. In the fourth nobody came on the day before today, and the streak
  // begins again at 1. In the last one bit 0 is the latest login day: 0b11 ends two days earlier
  // and becomes 0b1100, which joined with 0b1011 gives 0b1111, four days in a row.
  const Case cases[] = {
      {{}, {today - 2 * Day, today - 2 * Day, 1}, {first, first, 1}, {today - 2 * Day, first, 2}},
      {{first, first, 1}, {today - Day, first, 3}, {today, first, 1}, {today, first, 4}},
      {{first, first, 1}, {today, first, 4}, {today, first, 1}, {today, first, 4}},
      {{first, first, 1}, {first + Day, first, 2}, {today, first, 1}, {today, first, 1}},
      // One device was there on the first, third and fourth day, the other one on the second.
      {{first, first, 1, 1}, {today, first, 2, 0b1011}, {first + Day, first, 2, 0b11}, {today, first, 4, 0b1111}}};
  Sync();
  for (const Case& one : cases) {
    System->DailyLoginStreak() = one.Known;
    System->SaveDailyLoginStreak();
    Game.Run(3);
    SaveOnAnotherDevice(one.Theirs);
    System->DailyLoginStreak() = one.Ours;
    System->SaveDailyLoginStreak();
    Game.Run(5);
    // Compares the saved strings of the whole record, not just the streak. The number printed on a
    // failure is the index of the case.
    EXPECT_EQ(StartAgain().DailyLoginStreak().Save().Strings, one.Joined.Save().Strings) << &one - cases;
  }
}

TEST_F(Records, OfALaterDayAreReadThoughOneOfAnOlderDayIsNotBooked) {
  constexpr std::int64_t Day = 86400;
  const std::int64_t today = Progression::ServerClock::CurrentTime() / Day * Day;
  Sync();
  auto& server = Services().Resolve<NakamaSystem>();
  // An answer of the backend from before this device's save, which is changed below to hold the
  // other device's later day.
  nlohmann::ordered_json items = Player.Await(server.Ask("items", nlohmann::ordered_json::object()));
  System->DailyLoginStreak() = {today - 2 * Day, today - 3 * Day, 2};
  System->SaveDailyLoginStreak();
  // Keeps this device's streak of 2 in the outbox, so that it waits while the answer with the
  // later day arrives.
  LocalService::Running()->RefuseRequests = 9;
  Game.Run(0.1);
  const DailyLoginStreakPersistentData theirs{today - Day, today - 3 * Day, 3};
  for (auto& item : items)
    if (item["id"] == theirs.ItemID) item["strings"] = services::ToJson(theirs.Save().Strings);
  // Hands the changed list over as if the backend had just sent it. The waiting 2 ended a day
  // earlier and must not cover the 3.
  server.TakeOver({{"all", items}}, "");
  ASSERT_FALSE(server.Outbox().IsEmpty());
  EXPECT_EQ(System->DailyLoginStreak().CurrentStreak, 3);
}

TEST_F(Records, OfTheSeasonKeepWhatEachDeviceHasChanged) {
  Sync().BattlePass().CurrentLiveEvent = {"Battle_Pass", "BP_S02", 1, 9'999'999'999};
  System->SaveBattlePassData();
  Game.Run(3);
  // A copy of the record as both devices know it. Each then changes a different field, so the
  // merge has to go field by field; taking either record as a whole would lose the other's change.
  BattlePassPersistentData theirs = System->BattlePass();
  theirs.ReActiveBattlePassId = "BP_S01";  // without a time, as an older game saves it
  SaveOnAnotherDevice(theirs);
  System->BattlePass().PendingLevelUpAnimation = true;
  System->SaveBattlePassData();
  Game.Run(5);
  EXPECT_EQ(StartAgain().BattlePass().ReActiveBattlePassId, "BP_S01");
  EXPECT_TRUE(System->BattlePass().PendingLevelUpAnimation);
}

TEST_F(Records, OfTheSeasonKeepTheNewerOfTwoChoices) {
  Sync().BattlePass() = {.ReActiveBattlePassId = "BP_S01", .ReActivatedAt = 1};
  System->SaveBattlePassData();
  Game.Run(3);
  SaveOnAnotherDevice(BattlePassPersistentData{.ReActiveBattlePassId = "BP_S02", .ReActivatedAt = 3});
  // Sent last, but chosen at 2 while the other choice was made at 3. The time of the choice
  // decides, not the order of arrival.
  System->BattlePass() = {.ReActiveBattlePassId = "BP_S03", .ReActivatedAt = 2};
  System->SaveBattlePassData();
  Game.Run(5);
  EXPECT_EQ(StartAgain().BattlePass().ReActiveBattlePassId, "BP_S02");
}

TEST_F(Records, ShowTheNewestValueAlsoIfAnOlderOneIsRefused) {
  Sync();
  LocalService::Running()->SetOnline(false);
  System->SetString("SelectedRunner", "Hadra");
  // Far too long for the backend, so the request with this text is refused. Dunric is chosen 2.5
  // seconds later, and the refusal of the older request must not bring back the value from before
  // it.
  System->SetString("TooLong", std::string(3'000'000, 'x'));
  Game.Run(2.5);
  System->SetString("SelectedRunner", "Dunric");
  Game.Run(2.5);
  LocalService::Running()->SetOnline(true);
  Game.Run(20);
  EXPECT_EQ(System->GetString("SelectedRunner"), "Dunric");
}

TEST_F(Records, KeepTheNewestChoiceOfTwoDevicesThatAreBothOnline) {
  Sync().SetString("SelectedRunner", "Veyla");
  Game.Run(0.5);
  // Saved without a time and before Dunric is chosen here. This game has not heard of Hadra, and
  // its own later choice has to win nonetheless.
  SaveOnAnotherDevice(KeyValuePersistentData{{{"SelectedRunner", "Hadra"}}, {}});
  System->SetString("SelectedRunner", "Dunric");
  Game.Run(1);
  EXPECT_EQ(StartAgain().GetString("SelectedRunner"), "Dunric");
}

TEST_F(Records, GiveALaterChoiceOfAnotherDeviceNoNewTimeWhenTheyAreRefused) {
  // Moves the server time 100 seconds ahead without running frames, which puts a clear distance
  // between the choices.
  const auto pass = [] {
    Progression::ServerClock::SetServerTimeOffset(Progression::ServerClock::ServerTimeOffset() + 100);
  };
  Sync().SetString("SelectedRunner", "Veyla");
  Game.Run(3);
  System->SetString("SelectedRunner", "Dunric");
  // Travels with Dunric and gets the record refused for as long as it is so long. The short "x"
  // further down lets it through.
  System->SetString("TooLong", std::string(300'000, 'x'));
  Game.Run(10);
  pass();
  const double later = static_cast<double>(Progression::ServerClock::CurrentTime());
  // Hadra is chosen about 100 seconds after Dunric. If a repeated request stamped Dunric with the
  // time of the repeat, it would look newer than Hadra and win.
  SaveOnAnotherDevice(KeyValuePersistentData{{{"SelectedRunner", "Hadra"}}, {{"SelectedRunner", later}}});
  pass();
  Game.Run(60);  // refused again
  System->SetString("TooLong", "x");
  Game.Run(90);
  EXPECT_EQ(StartAgain().GetString("SelectedRunner"), "Hadra");
}

TEST_F(Records, KeepTheLatestChoiceAlsoIfTheAnswerToTheOneBeforeIsLost) {
  Sync();
  // The backend has booked Hadra, but this game does not learn of it. When Dunric arrives later,
  // the Hadra found there must count as this device's own earlier choice and not as one of another
  // device.
  LocalService::Running()->LoseAnswers = 1;
  System->SetString("SelectedRunner", "Hadra");
  Game.Frames(2);
  LocalService::Running()->SetOnline(false);
  System->SetString("SelectedRunner", "Dunric");
  static_cast<Component&>(*System).OnApplicationQuit();
  LocalService::Running()->SetOnline(true);
  Game.Run(5);
  EXPECT_EQ(StartAgain().GetString("SelectedRunner"), "Dunric");
}

TEST_F(Records, OfADayThatAWrongClockHasBroughtAreReplaced) {
  Sync().DailyQuests() = {.NextDailyResetTime = 9'999'999'999, .CurrentDailyQuests = {"jump"}};
  System->SaveDailyQuestsData();
  Game.Run(0.5);
  // The stored reset time lies far ahead, so by its number this day is the older one. The rule
  // that a later day wins must not apply here, or the quests of the wrong clock would stay.
  System->DailyQuests() = {.NextDailyResetTime = 2, .CurrentDailyQuests = {"slide"}};
  System->SaveDailyQuestsData();
  EXPECT_EQ(StartAgain().DailyQuests().CurrentDailyQuests, std::vector<std::string>{"slide"});
}

TEST_F(Records, OfADayAreKeptAlsoIfTheAnswerToTheFirstSaveIsLost) {
  Sync().DailyQuests() = {.NextDailyResetTime = 1, .CurrentDailyQuests = {"jump"}};
  System->SaveDailyQuestsData();
  Game.Run(0.5);
  // Day 2 is booked without this game knowing it. The next save is of the same day, and the rule
  // that the first choice of a day counts must not hold it off as if another device had begun that
  // day.
  LocalService::Running()->LoseAnswers = 1;
  System->DailyQuests() = {.NextDailyResetTime = 2, .CurrentDailyQuests = {"slide"}};
  System->SaveDailyQuestsData();
  Game.Frames(2);
  System->DailyQuests().HasCompletedFtue = true;
  System->SaveDailyQuestsData();
  static_cast<Component&>(*System).OnApplicationQuit();
  EXPECT_TRUE(StartAgain().DailyQuests().HasCompletedFtue);
}

TEST_F(Records, AnUnreadableOneCostsNoOther) {
  Sync();
  // Stores a shop record whose text breaks off in the middle. Loading has to report it and still
  // read the rest, and the next save of the shop has to replace it.
  for (const ItemPtr& item : Player.Inventory().Items())
    if (item->Id() == "ShopSave")
      Player.Await(Player.Inventory().Update({{item->InstanceId(), {.Strings = {{"serialized", "{\"Coo"}}}}}));
  System->SetInt("rank", 3);
  const auto log = LogWatch::Start();
  StartAgain();
  EXPECT_FALSE(log->Last().empty());
  EXPECT_EQ(System->GetInt("rank"), 3);
  System->Shop().CurrentOfferIndex = 2;
  System->SaveShopData();
  StartAgain();
  EXPECT_EQ(System->Shop().CurrentOfferIndex, 2);
}

// ---- the file of this device ----

TEST(SaveFile, OutlivesARestartAndItsOwnDamage) {
  using namespace SaveSystem;
  TestGame game;
  const auto file = game.DataFolder() / "SaveData" / "anonymous.json";
  // Adds a new storage at each call, so what it returns has been read from disk and does not come
  // from the memory of an earlier one.
  const auto load = [&]() -> FileSaveDataStorage& {
    auto& storage = game.Add<FileSaveDataStorage>();
    storage.Load();
    return storage;
  };
  auto& first = load();
  EXPECT_EQ(first.Data()->ExplorationScoutSaveData.NumRegionsCompleted, 0);
  first.Data()->ExplorationScoutSaveData.NumRegionsCompleted = 3;
  bool saved = false;
  first.Save([&](bool success, const std::string&) { saved = success; });
  EXPECT_TRUE(saved);
  OverwriteFromJson(R"({"SkipOnlinePersistence": false})", first);
  // Stays true if the save succeeds or gives a text for its failure, so the check below asks for a
  // failure without one.
  first.Save([&](bool success, const std::string& problem) { saved = success || !problem.empty(); });
  EXPECT_FALSE(saved) << "nothing is saved online";
  EXPECT_EQ(load().Data()->ExplorationScoutSaveData.NumRegionsCompleted, 3);

  const std::string whole = *ReadFile(file);
  // Half a file is no valid JSON, so the 3 has to come from the spare, and the damage has to be
  // logged.
  WriteFile(file, whole.substr(0, whole.size() / 2));
  const auto log = LogWatch::Start();
  EXPECT_EQ(load().Data()->ExplorationScoutSaveData.NumRegionsCompleted, 3);
  EXPECT_FALSE(log->Last().empty());
  SetLogHandler(nullptr);

  bool told = false, deleted = false;
  first.OnSaveFileDeleted.Add([&] { told = true; });
  first.DeleteSaveFile([&](bool success, const std::string&) { deleted = success; });
  EXPECT_TRUE(told && deleted);
  // The whole folder must be empty: a spare left behind would bring the deleted data back at the
  // next load.
  EXPECT_TRUE(std::filesystem::is_empty(file.parent_path()));
}

TEST(SaveFile, LosesOnlyTheFieldThatCannotBeReadAndNothingThatANewerGameHasAdded) {
  TestGame game;
  const auto file = game.DataFolder() / "SaveData" / "anonymous.json";
  // Mixes three kinds of trouble: a known field of the wrong type, fields this game does not know,
  // one of them inside a known object, and a part stored under a former name.
  WriteFile(file, R"({"_Version": 7, "_Houses": {"built": 12},
                      "_DebugMenuStateData": {"FPSReadoutIsOn": "x", "ScoreHudIsOn": true},
                      "_OptionsSaveData": {"_ScreenShakeIntensity": 0.5, "_Font": "large"},
                      "_LastScoutRunResults": {"ExplorationPointsGained": 40}})");
  auto& storage = game.Add<SaveSystem::FileSaveDataStorage>();
  const auto log = LogWatch::Start();
  storage.Load();
  EXPECT_THAT(log->Last(), testing::HasSubstr("FPSReadoutIsOn"));
  // The text as it was is put aside before a later save can replace the field that could not be
  // read.
  EXPECT_THAT(ReadFile(file.string() + ".unreadable").value_or(""), testing::HasSubstr("FPSReadoutIsOn"));
  SetLogHandler(nullptr);
  EXPECT_TRUE(storage.Data()->DebugMenuStateData.ScoreHudIsOn);
  EXPECT_EQ(storage.Data()->OptionsSaveData.ScreenShakeIntensity, 0.5f);

  storage.Data()->OptionsSaveData.ColorblindMode = 2;
  storage.Data()->ClearLastScoutRunResults();
  storage.Save();
  // Unknown fields have to be carried through load and save, also _Font, which sits next to known
  // options.
  for (const char* unknown : {R"("_Version":7)", R"("_Houses":{"built":12})", R"("_Font":"large")"})
    EXPECT_THAT(*ReadFile(file), testing::HasSubstr(unknown));
  storage.Load();
  EXPECT_EQ(storage.Data()->OptionsSaveData.ColorblindMode, 2);
  // After the clearing, the 40 points must not survive in the file under the former name as if
  // that were an unknown field, or this load would bring them back.
  EXPECT_EQ(storage.Data()->LastScoutRunResults.ExplorationPointsGained, 0) << "its former name counts again";
}

TEST(SaveFile, FollowsOnceTheDiskTakesItOrAtTheEndOfTheGame) {
  // The first round lets the storage save again by itself within 6 seconds once the disk is free;
  // the second ends the game instead, which has to write what is still unsaved.
  for (const bool ends : {false, true}) {
    TestGame game;
    const auto add = [&]() -> SaveSystem::FileSaveDataStorage& {
      auto& storage = game.Add<SaveSystem::FileSaveDataStorage>();
      storage.Load();
      return storage;
    };
    auto& storage = add();
    storage.Data()->ExplorationScoutSaveData.NumRegionsCompleted = 3;
    const auto file = game.DataFolder() / "SaveData" / "anonymous.json";
    std::filesystem::create_directories(file);  // a folder in the file's place, which fails as a full disk does
    const auto log = LogWatch::Start();
    storage.Save();
    game.Run(12);
    EXPECT_FALSE(storage.IsKept());
    // Twelve seconds of failing tries may log a single line, or a full disk would flood the log.
    EXPECT_EQ(log->Lines.size(), 1);
    SetLogHandler(nullptr);
    std::filesystem::remove(file);
    ends ? game.Restart() : game.Run(6);
    EXPECT_EQ(add().Data()->ExplorationScoutSaveData.NumRegionsCompleted, 3);
  }
}

TEST(SaveFile, IsOnlyRefusedOnceWhenAScreenStillSavesOnAFullDiskWhileTheGameEnds) {
  TestGame game;
  auto& storage = game.Add<SaveSystem::FileSaveDataStorage>();
  storage.Load();
  std::filesystem::create_directories(game.DataFolder() / "SaveData" / "anonymous.json");
  storage.Owner().SetActive(false);  // as while the scenes are unloaded
  const auto log = LogWatch::Start();
  storage.Save();
  // An ASSERT, because the next line reads the last entry of the list, which must not be empty.
  ASSERT_FALSE(log->Lines.empty());
  EXPECT_EQ(log->Lines.size(), 1) << log->Lines.back();
}

TEST(SaveFile, BringsBackNothingThatWasTakenAwayWhileOnlyTheSecondFileWasRefused) {
  TestGame game;
  auto& storage = game.Add<SaveSystem::FileSaveDataStorage>();
  storage.Load();
  const auto spare = game.DataFolder() / "SaveData" / "anonymous.spare.json";
  // Blocks the spare alone, so that the main file takes both saves while the spare takes neither.
  std::filesystem::create_directories(spare);
  storage.Data()->LastScoutRunResults.ScoutedCells.resize(2);
  storage.Save([](bool, const std::string&) {});
  storage.Data()->ClearLastScoutRunResults();
  storage.Save([](bool, const std::string&) {});
  std::filesystem::remove(spare);
  // The save that is made up for here has to write the present, cleared state. Writing the one
  // that first failed would put the two cells back.
  game.Run(6);
  EXPECT_TRUE(storage.IsKept());
  storage.Load();
  EXPECT_TRUE(storage.Data()->LastScoutRunResults.ScoutedCells.empty());
}

TEST(SaveFile, LosesNothingOfTheMapByOneDamagedLetter) {
  TestGame game;
  auto& storage = game.Add<SaveSystem::FileSaveDataStorage>();
  storage.Load();
  storage.Data()->ExplorationScoutSaveData.NumRegionsCompleted = 3;
  storage.Data()->LastScoutRunResults.ScoutedCells.resize(2);
  const Coordinates cell{1, 0, 2};
  // Used again after each load below, so Load() has to fill this object in place; a replaced one
  // would leave the reference dangling.
  auto& progress = storage.Data()->ExplorationScoutSaveData.Progress;
  progress.CombineCellProgress({.Coordinates = cell}, {.TotalPointsAccrued = 1500});
  storage.Save();
  const auto file = game.DataFolder() / "SaveData" / "anonymous.json";
  const std::string whole = *ReadFile(file);
  const auto log = LogWatch::Start();
  // Damages every third character from this part to the end, one at a time, while the spare stays
  // whole.
  for (std::size_t at = whole.find("\"_ExplorationScoutSaveData"); at < whole.size(); at += 3) {
    std::string damaged = whole;
    // Flips the lowest bit, which turns a 3 into a 2. That is still valid JSON, so parsing alone
    // does not notice it and the checksum has to.
    damaged[at] ^= 1;
    WriteFile(file, damaged);
    storage.Load();
    EXPECT_EQ(storage.Data()->ExplorationScoutSaveData.NumRegionsCompleted, 3) << damaged.substr(at, 30);
    EXPECT_EQ(storage.Data()->LastScoutRunResults.ScoutedCells.size(), 2) << damaged.substr(at, 30);
    EXPECT_EQ(progress.GetProgressAtCoordinates(cell).TotalPointsAccrued, 1500) << damaged.substr(at, 30);
  }
  SetLogHandler(nullptr);
}

TEST(SaveFile, GetsItsSpareAtTheFirstStartAndNeedsItOnlyWhenDamaged) {
  TestGame game;
  auto& storage = game.Add<SaveSystem::FileSaveDataStorage>();
  const auto file = game.DataFolder() / "SaveData" / "anonymous.json",
             spare = file.parent_path() / "anonymous.spare.json";
  const auto regions = [&] {
    storage.Load();
    return storage.Data()->ExplorationScoutSaveData.NumRegionsCompleted;
  };
  const auto log = LogWatch::Start();
  // Has no checksum, and must be read all the same.
  WriteFile(file, R"({"_ExplorationScoutSaveData": {"_NumRegionsCompleted": 3}})");  // written by an older game
  EXPECT_EQ(regions(), 3);
  std::string withOldSum = *ReadFile(file);  // an older game does not update the checksum
  // The text found is a quote, a colon and the 3, so two characters further stands the digit
  // itself. It becomes 4 while the checksum still belongs to the 3.
  withOldSum.replace(withOldSum.find("\":3") + 2, 1, "4");
  // Main file and spare agree on the 4, so the wrong checksum must not be taken for damage, and
  // nothing is logged.
  for (const auto& each : {file, spare}) WriteFile(each, withOldSum);
  EXPECT_EQ(regions(), 4);
  EXPECT_EQ(log->Last(), "");
  const std::string old = *ReadFile(spare);
  storage.Data()->ExplorationScoutSaveData.NumRegionsCompleted = 5;
  storage.Save();
  WriteFile(spare, old);  // killed between the two writes
  // The main file holds 5 and the spare still 4; as the main one is sound, it wins.
  EXPECT_EQ(regions(), 5);
  WriteFile(file, "damaged");
  // With the main file damaged, this 5 can come only from the spare, so the load before must have
  // brought that up to date.
  EXPECT_EQ(regions(), 5);
  storage.Save();
  std::filesystem::remove(spare);
  std::filesystem::create_directory(spare);  // a folder cannot be opened as a file
  EXPECT_EQ(regions(), 5);
  WriteFile(file, "damaged");
  // With neither file readable, loading has to throw. Going on with empty data would let the next
  // save write over what may still be there.
  EXPECT_THROW(storage.Load(), FileError);
  SetLogHandler(nullptr);
}

TEST(SaveFile, TellsItsReceiversWhatThePlayerWantsUntilTheyLeave) {
  struct Shaken final : Component, IOptionsReceiver {
    void ApplyOptions(const OptionsSaveData& options) override { Intensity = options.ScreenShakeIntensity; }
    // No setting uses -1, so the 1 expected after Link() shows that linking applies the present
    // options at once.
    float Intensity = -1;
  };
  TestGame game;
  Register<Shaken>("ShakenAsOptionsSay");
  auto& storage = game.Add<SaveSystem::FileSaveDataStorage>();
  storage.Load();
  ServiceLocator::Initialize();
  Services().Register<ISaveDataStorage<SaveSystem::SaveData>>(&storage);
  auto& shaken = game.Add<Shaken>();
  const OptionsApplier options;
  options.Link(shaken);
  EXPECT_EQ(shaken.Intensity, 1);
  // Puts new data in place of the old. The applier has to listen to the new options from here on,
  // or the next choice would not arrive.
  storage.SetData({});  // the player starts over
  const auto choose = [&](float intensity) {
    storage.Data()->OptionsSaveData.ScreenShakeIntensity = intensity;
    storage.Data()->OptionsSaveData.NotifyOptionsChanged();
    return shaken.Intensity;
  };
  EXPECT_EQ(choose(0.5f), 0.5f);
  options.UnLink(shaken);
  // After UnLink() the choice of 0 must not arrive, so the receiver keeps its last 0.5.
  EXPECT_EQ(choose(0), 0.5f);
}

TEST(SaveFile, OfTwoGamesOnOneFolderKeepsTheChangesOfBoth) {
  TestGame game;
  auto &one = game.Add<SaveSystem::FileSaveDataStorage>(), &other = game.Add<SaveSystem::FileSaveDataStorage>();
  for (auto* const storage : {&one, &other}) storage->Load();
  one.Data()->ExplorationScoutSaveData.NumRegionsCompleted = 3;
  one.Save();
  other.Data()->OptionsSaveData.ColorblindMode = 2;
  // This storage was loaded before the 3 was written and still has 0 regions in memory. A save
  // must therefore add its own changes to what the file holds now.
  other.Save();
  // The same the other way round: this one knows nothing of the color mode 2, and saving again
  // must not reset it.
  one.Save();
  other.Load();
  EXPECT_EQ(other.Data()->ExplorationScoutSaveData.NumRegionsCompleted, 3);
  EXPECT_EQ(other.Data()->OptionsSaveData.ColorblindMode, 2);

  one.Data()->ExplorationScoutSaveData.NumRegionsCompleted = 5;
  one.Save();
  WriteFile(game.DataFolder() / "SaveData" / "anonymous.json", "damaged");
  const auto log = LogWatch::Start();
  // Last read 3, and the main file is damaged, so the 5 has to be taken from the spare when this
  // save joins its data with the stored ones.
  other.Save();
  other.Load();
  SetLogHandler(nullptr);
  EXPECT_EQ(other.Data()->ExplorationScoutSaveData.NumRegionsCompleted, 5);
}

}  // namespace Vantor::CustomMetaData
