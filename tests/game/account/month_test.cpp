/*
 * Simulates an account day by day against the local backend and keeps separate books on what it
 * should own. Play moves the clock, makes the runs, takes the gifts and spends the money, while
 * Disturb injects failures and Surely repeats the requests that were refused. Rewards enter the
 * books through Got and prices leave them through Pays, so a new action that earns or spends must
 * call these, too. CheckNothingIsLost compares the books with the wallet and the gear after each
 * day. The goals and waits noted on the way are printed by Tell.
 */
#include <algorithm>
#include <cmath>
#include <iostream>
#include <map>
#include <numbers>

#include "account/player_world.h"
#include "engine/math/random.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "from_environment.h"
#include "game/gear/gear_helper.h"
#include "game/level/backend_account_level_service.h"
#include "game/loot/loot_service.h"
#include "game/quests/backend_daily_quests_service.h"
#include "game/season/backend_battle_pass_service.h"
#include "game/server_clock.h"
#include "services/backend/store_system.h"
#include "services/local/database.h"

// Plays an account for months: runs, takes the gifts and spends them. Now and then the backend fails or the game is
// killed. scripts/month prints on which day the player reaches what.
namespace Vantor {
namespace {

using AccountLevel::BackendAccountLevelService;
using GearSystem::GearHelper;
using Progression::ServerClock;
using services::GrantedReward;

struct Habits {
  std::string_view Name;
  int Visits, RunsAVisit;  // on each day with play
  double DaysAWeek;
  double FirstMetres, BestMetres, RunsToLearn;  // length of a run at first and at best, and the runs in between
  double CoinsAMetre;
  int Quests, SeasonQuests;  // finished a day; finished a season
  int ChestsAVisit;
};
// Casual plays about 5 days a week with 4 runs, some 20 runs; Keen makes 2 * 6 * 7 = 84.
constexpr Habits Casual = {"casual", 1, 4, 5, 450, 1500, 60, 0.13, 3, 5, 1};
constexpr Habits Keen = {"keen", 2, 6, 7, 600, 3200, 90, 0.20, 5, 8, 3};

PlayerWorld::Levels LevelsThatRise() { return MakeOwned<BackendAccountLevelService>(); }

struct Month : PlayerWorld {
  // The books start from what a new account holds once its services are open and have settled, so
  // starting gifts are not taken for gains.
  Month() : PlayerWorld(&LevelsThatRise) {
    Open();
    for (const auto& [code, amount] : Balances()) Expected_[code] = amount;
    ExpectedGear_ = CountGear();
  }
  void TearDown() override { Close(); }

  void Open() {
    Quests_ = MakeOwned<Quests::BackendDailyQuestsService>();
    Seasons_ = MakeOwned<BattlePass::BackendBattlePassService>();
    Eggs_ = MakeOwned<LootHub::LootService>(Nest(), Inventory());
    Services().Register<Quests::DailyQuestsService>(Quests_.get());
    Services().Register<BattlePass::BattlePassService>(Seasons_.get());
    Quests_->FollowTheDays();
    Seasons_->FollowTheSeasons();
    // Merges reads the merge prices without waiting for them, so they must be here before the
    // first visit.
    Await(GearHelper::FetchLatestMergeCosts());
    LetItSettle();
  }
  void Close() {
    Quests_.reset();
    Seasons_.reset();
    Eggs_.reset();
  }
  // Restarts in the middle of play. The three services are dropped before Restart and made again
  // after it, because Eggs_ was built on the Nest() and Inventory() of the game that ends.
  // Midnight rewards are booked first, since the object that holds them goes away.
  void KillTheGame() {
    const std::int64_t now = ServerClock::CurrentTime();
    Got(Quests_->TakeMidnightRewards());  // paid, only not shown yet
    Close();
    Restart();
    // Makes up for the time that the restart has set back. The clock is never turned backwards,
    // hence the lower bound of 0.
    Turn(std::max<std::int64_t>(0, now - ServerClock::CurrentTime()));  // the device's clock goes on, too
    Open();
  }

  template <class T>
  static T& Service() {
    return Services().Resolve<T>();
  }
  static AchievementsSystem& Goals() { return Service<AchievementsSystem>(); }
  static StoreSystem& Store() { return Service<StoreSystem>(); }
  static UnlockablesSystem& Nest() { return Service<UnlockablesSystem>(); }
  // The cast to a reference throws if another kind of level service is registered, so the
  // constructor must pass LevelsThatRise.
  static BackendAccountLevelService& Levels() {
    return dynamic_cast<BackendAccountLevelService&>(Service<AccountLevel::AccountLevelService>());
  }
  static const services::Amounts& Balances() { return Service<EconomySystem>().Wallet(); }
  int Coins() const { return static_cast<int>(Confirmed("coins")); }
  std::int64_t CountGear() const {
    std::int64_t count = 0;
    for (const ItemPtr& gear : GearHelper::GetOwnedGear()) count += gear->Count();
    return count;
  }

  // ---- time ----

  void LetItSettle() { Game.Frames(14, 0.5); }  // quests check every 5 s for a new day
  // Backend and game move by the same number of seconds. If only one of them moved, they would
  // disagree on which day it is.
  static void Turn(std::int64_t seconds) {
    PlayerWorld::Service().ClockAhead += seconds;
    ServerClock::SetServerTimeOffset(ServerClock::ServerTimeOffset() + seconds);
  }
  // From 18:00 to hour 8 this gives (28800 - 64800 + 86400) % 86400 = 50400 seconds, or 14 hours.
  // At 8:00:07 the same hour is almost a whole day away, because the result is never negative.
  void TurnTo(int hour) {  // the next time that the clock shows this hour
    const std::int64_t now = ServerClock::CurrentTime() % services::Day;
    Turn((hour * 3600 - now + services::Day) % services::Day);
    LetItSettle();
  }

  // ---- what he does ----

  // Asks again after the backend has refused.
  template <class Ask>
  auto Surely(Ask ask) {
    // Makes up to four attempts, then lets the error through; a final refusal goes through at
    // once. ask is called anew for each attempt, so it must build a fresh request and may not use
    // up what it captures.
    for (int tries = 0;; ++tries) {
      try {
        return Await(ask());
      } catch (const BackendError& refused) {
        if (tries == 3 || refused.IsFinal()) throw;
      }
    }
  }
  void Disturb() {
    LocalService& backend = PlayerWorld::Service();
    // Five of the forty draws disturb something. The first four make one request or answer fail,
    // which Surely has to get over; the fifth restarts the game.
    switch (Chance_.Below(40)) {
      case 0: backend.RefuseRequests = 1; break;
      case 1: backend.LoseRequests = 1; break;
      case 2: backend.LoseAnswers = 1; break;
      case 3: backend.GarbleAnswers = 1; break;
      case 4: KillTheGame(); break;
      default: break;
    }
  }

  // Gear is only counted, not told apart, and items whose id does not start with Gear_ are
  // ignored.
  void Got(const GrantedReward& reward) {
    for (const auto& [code, amount] : reward.Currencies) Expected_[code] += amount;
    for (const auto& [id, amount] : reward.Items) ExpectedGear_ += id.starts_with("Gear_") ? amount : 0;
  }
  void Pays(const services::Amounts& price) {
    for (const auto& [code, amount] : price) Expected_[code] -= amount;
  }
  // try_emplace keeps the first day, so callers may report the same goal again and again.
  void Reaches(const std::string& what) { Reached.try_emplace(what, Day); }
  // Notes that the player got something new, and how long the wait for it was.
  void Rejoices() {
    // A wait is measured when it ends: joy on day 5 and again on day 9 makes 4 days. Joys of the
    // first week only move LastJoy_.
    if (Day > 7) LongestWait = std::max(LongestWait, Day - LastJoy_);
    LastJoy_ = Day;
  }

  // Draws from the standard normal distribution by the Box-Muller method. Taking 1 - Unit() keeps
  // the logarithm away from zero as long as Unit() stays below 1.
  double Normal() {
    return std::sqrt(-2 * std::log(1 - Chance_.Unit())) * std::cos(2 * std::numbers::pi * Chance_.Unit());
  }
  void Run() {
    // The usual length climbs from FirstMetres towards BestMetres and has covered 63 percent of
    // the way after RunsToLearn runs. For Casual that is 450 + 1050 * 0.632, about 1114 metres at
    // run 60.
    const double usual =
        Who.FirstMetres + (Who.BestMetres - Who.FirstMetres) * (1 - std::exp(-Runs_ / Who.RunsToLearn));
    // Spreads the lengths around the usual one. The 0.08 is half of 0.4 squared, which keeps the
    // mean factor at 1; without it the average run would be about 8 percent longer.
    const double metres = usual * std::exp(0.4 * Normal() - 0.08);
    ++Runs_;
    // Energy is not taken from the wallet here. EnergySpent_ only counts it, so what is left is
    // the balance less this count, and Expected_ needs no entry.
    if (Confirmed("gearEnergy") > EnergySpent_) {
      ++EnergySpent_;
    } else {
      ++RunsWithoutEnergy_;
    }
    // Runs beyond 1000 metres earn a fifth more: 1510 metres of Casual give 1510 * 0.13 * 1.2 =
    // 235 coins, rounded down.
    const int coins = static_cast<int>(metres * Who.CoinsAMetre * (metres > 1000 ? 1.2 : 1));
    Purse().AddCoins(coins);
    Expected_["coins"] += coins;
    Expected_["xp"] += Levels().GetRunTotalExperienceFromDistance(static_cast<int>(metres));
    Levels().ApplyRunExperience(static_cast<int>(metres));
  }

  void Finish(const Achievement& quest) {
    // Sends the part that is missing, not the total: a quest at 3 of 10 gets 7.
    const services::Amounts progress = {{quest.Id, quest.MaxCount - quest.Count}};
    Await(Goals().Update(progress));
  }
  void DoQuests() {
    using enum Quests::QuestCategory;
    // Ids are collected first and the quests are finished afterwards, so no loop walks through
    // groups while a finished quest may change them.
    std::vector<std::string> finished;
    const auto choose = [&](Quests::QuestCategory category, int upTo) {
      // Counts across all open groups of the category and includes quests that are already
      // completed. With upTo 3 and two of the first three completed, only one more is finished.
      int done = 0;
      for (const auto& group : Quests_->Groups(category)) {
        if (group.StartTimeSec > 0 || !Quests_->IsCategoryEnabled(category)) continue;
        for (const Achievement* const quest : group.Quests) {
          if (done++ < upTo && !quest->IsCompleted()) finished.push_back(quest->Id);
        }
      }
    };
    choose(FTUE, 4);
    choose(Daily, Who.Quests);
    // Spreads the season's quests evenly over 28 days. Casual has 5 * 14 / 28 = 2 of them by day
    // 14 and all 5 by day 28; on day 29 the count starts again at 0.
    choose(Season, Who.SeasonQuests * ((Day - 1) % 28 + 1) / 28);
    for (const std::string& id : finished) Finish(*std::ranges::find(Goals().All(), id, &Achievement::Id));
    Got(Surely([this] { return Quests_->Claim(""); }));
  }

  void TakeLevels() {
    player->PerformLevelUp();
    while (Levels().CanLevelUp()) {
      // The list starts at index 0 with the first level, so the entry at PlayerLevel() is the next
      // one. This stays within the list only while CanLevelUp is false at the last level.
      const std::string next = Levels().Levels()[Levels().PlayerLevel()].Id;
      Got(Surely([&] { return Levels().ClaimLevelReward(next); }));
      Rejoices();
    }
    for (const int level : {5, 6, 12}) {
      if (Levels().PlayerLevel() >= level) Reaches("account level " + std::to_string(level));
    }
  }
  void TakeSeason() {
    const auto& all = Seasons_->AllBattlePasses();
    if (!Seasons_->ActiveBattlePass()) return;
    // Picks the first pass that has begun and is not yet full, so an older season is finished
    // before a newer one.
    const auto open = std::ranges::find_if(all, [](const BattlePass::Pass& pass) {
      return pass.State != BattlePass::BattlePassState::Future && !pass.IsMaxLevel();
    });
    if (open != all.end() && open->Id != Seasons_->ActiveBattlePass()->Id) {
      Seasons_->SetActiveBattlePass(std::string(open->Id));  // finishes this season before the next one opens
      LetItSettle();
    }
    // Walks over a copy, because claiming may change the list that the service holds.
    for (const BattlePass::Pass& pass : std::vector(all)) {
      const std::vector<std::string> gifts = pass.ClaimableRewards();
      if (!gifts.empty()) Got(Surely([&] { return Seasons_->Claim(gifts); }));
    }
    if (all[0].IsMaxLevel()) Reaches("season pass finished");
  }
  void TakeEggs() {
    for (const Unlockable& egg : std::vector(Nest().Slots())) {
      using enum LootHub::SlotStatus;
      // The status is read once, before the claim. An egg that was ready is therefore claimed and
      // then skipped, and only an occupied slot whose price can be paid is started.
      const auto status = LootHub::LootService::StatusOf(egg);
      if (status == Ready) Got(Surely([&] { return Nest().Claim(egg.InstanceId); }));
      if (status != Occupied || !Purse().MissingFor(egg.StartCost).empty()) continue;
      Surely([&] { return Nest().Start(egg.InstanceId); });
      Pays(egg.StartCost);
    }
  }

  // ---- what he buys ----

  bool Buy(const std::string& ware) {
    // The ware must exist in the store. False means only that the purse is too small; a purchase
    // that keeps failing throws out of Surely, and nothing is booked.
    const services::Amounts price = Store().Find(ware)->Cost;
    if (!Purse().MissingFor(price).empty()) return false;
    Got(Surely([&] { return Store().Buy(ware); }));
    Pays(price);
    return true;
  }

  static constexpr const char* Favourite = "character_veyla";
  // Expensive things wait until the player has all runners at level Grown.
  static constexpr int Grown = 6, Top = 100;  // levels; Top is the highest
  static bool HasEveryRunner() { return Runners().OwnedRunners().Count() == Runners().CharactersCatalog().Count(); }
  // A runner whose highest level is below the asked one counts as soon as he is at his own
  // highest, or the goal could never be reached.
  static bool IsEveryRunnerAt(int level) {
    return HasEveryRunner() && std::ranges::all_of(Runners().OwnedRunners(), [level](const auto& entry) {
             return entry.second.Level() >= std::min(level, entry.second.MaxLevel());
           });
  }
  static int Aim() { return IsEveryRunnerAt(Grown) ? Top : Grown; }

  bool RaisesRunner() {
    const auto& owned = Runners().OwnedRunners();
    const bool hasAll = HasEveryRunner(), areGrown = IsEveryRunnerAt(Grown);
    const Characters::CharacterInstance* next = nullptr;
    // The lower pair is raised first. Until all are grown the favourite goes before the others: at
    // level 4 he has (false, 4), which beats (true, 1). Later only the lowest level counts.
    const auto rank = [areGrown](const Characters::CharacterInstance& one) {
      return std::pair(!areGrown && one.ID() != Favourite, one.Level());
    };
    const auto& favourite = *owned.Find(Favourite);
    for (const auto& [id, runner] : owned) {
      const bool isFavourite = id == Favourite;
      // The others stop at level 3 until every runner is owned, which leaves coins for buying the
      // missing ones.
      if (runner.Level() >= (isFavourite || hasAll ? std::min(Aim(), runner.MaxLevel()) : 3)) continue;
      const bool takesFromFavourite = !isFavourite && runner.Config().ShardCurrency == favourite.Config().ShardCurrency;
      // A runner who uses the same shards as the favourite waits until the favourite is at level
      // 6.
      if (takesFromFavourite && favourite.Level() < Grown) continue;
      if (!Purse().MissingFor(runner.GetUpgradeCost()).empty()) continue;
      if (!next || rank(runner) < rank(*next)) next = &runner;
    }
    if (!next) return false;
    // Id, level and price are copied before the upgrade, since next points to the runner that it
    // changes.
    const std::string id = next->ID();
    const int level = next->Level() + 1;
    const services::Amounts price = next->GetUpgradeCost();
    if (!Surely([&] { return player->LevelUpCharacter(id); })) return false;
    Pays(price);
    if (id == Favourite) Reaches("favourite runner at level " + std::to_string(level));
    if (IsEveryRunnerAt(Grown)) Reaches("every runner at level 6");
    if (IsEveryRunnerAt(Top)) Reaches("every runner at the top");
    Rejoices();
    return true;
  }

  bool Merges() {
    std::string seen;  // equal pieces lie side by side
    for (const ItemPtr& gear : GearHelper::GetOwnedGear(GearSystem::GearSortType::Rarity)) {
      // Looks at each kind of gear once. This relies on the sorting by rarity to keep equal ids
      // together.
      if (std::exchange(seen, gear->Id()) == gear->Id()) continue;
      if (GearHelper::WhyCannotMerge(gear) != GearHelper::CannotMerge::No) continue;
      const int price = GearHelper::GetMergeCost(GearHelper::GetRarity(gear->Id()));
      // The candidates are gathered again for each attempt, because the merge takes the list away
      // by move.
      const ItemPtr better = Surely([&] {
        auto three = GearHelper::GetMergeCandidates(gear);
        three.resize(GearHelper::NumCopiesRequiredForMerge);
        return GearHelper::MergeFuseGear(std::move(three));
      });
      if (!better) continue;
      Pays({{"coins", price}});
      // The copies go and one better piece comes, so with three copies the count falls by two.
      ExpectedGear_ -= GearHelper::NumCopiesRequiredForMerge - 1;
      const std::string rarity = better->Id().substr(better->Id().rfind('_') + 1);
      Reaches("first " + rarity + " by merging");
      if (rarity == "Legendary" || rarity == "Mythical") Rejoices();
      return true;
    }
    return false;
  }

  bool Learns() {
    for (const auto& tier : player->TalentsTable().TalentTierList()) {
      // Getting here means that all talents of the lower tiers are learnt, as the first missing
      // one ends the search.
      if (tier.Level >= 20) {
        Reaches("talents below level 20");
        if (!IsEveryRunnerAt(Grown)) return false;
      }
      for (const auto& talent : tier.TalentUpgradesList) {
        if (player->HasTalent(talent.Id)) continue;
        // Keeps 150 coins in hand: a talent for 250 waits until there are 400. Dearer talents are
        // not passed over for later ones.
        if (Coins() < talent.CoinCost + 150 || !Surely([&] { return player->LearnTalent(talent.Id); })) return false;
        Pays({{"coins", talent.CoinCost}});
        Rejoices();
        return true;
      }
    }
    Reaches("all talents");
    return false;
  }

  // Shards in the chest that his runners still need. Those of his favourite count five times.
  std::int64_t WorthOf(const Ware& chest) const {
    // For each runner, sums the shards for all levels up to the current aim and subtracts those in
    // hand. If 30 are needed and 10 are there, a chest that surely holds 8 is worth 8, or 40 for
    // the favourite. Contents that depend on chance do not count.
    std::int64_t worth = 0;
    for (const auto& [id, runner] : Runners().OwnedRunners()) {
      const std::string shards = runner.Config().ShardCurrency.value_or("");
      std::int64_t missing = -Confirmed(shards);
      for (int level = runner.Level() + 1; level <= std::min(Aim(), runner.MaxLevel()); ++level)
        missing += runner.Config().GetUpgradeCostShards(level);
      const std::int64_t* const holds = Lookup(chest.Reward.Always, shards);
      if (missing > 0 && holds) worth += *holds * (id == Favourite ? 5 : 1);
    }
    return worth;
  }
  // Three chests at random that cost coins.
  std::vector<std::string> Shelf() {
    std::vector<std::string> chests;
    for (const Ware& ware : Store().Wares()) {
      if (ware.Category == "Chests" && Lookup(ware.Cost, "coins")) chests.push_back(ware.Id);
    }
    while (chests.size() > 3) chests.erase(chests.begin() + Chance_.Below(static_cast<int>(chests.size())));
    return chests;
  }
  bool BuysChest(std::vector<std::string>& shelf, int& atMost) {
    if (atMost == 0 || shelf.empty() || Coins() < 400) return false;
    const auto best =
        std::ranges::max_element(shelf, {}, [this](const std::string& chest) { return WorthOf(*Store().Find(chest)); });
    // Copied before the erase, which would leave best pointing at nothing. The chest leaves the
    // shelf even if it turns out too dear, so none is tried twice in a visit.
    const std::string chest = *best;
    shelf.erase(best);
    --atMost;
    return Buy(chest);
  }
  bool BuysRunner() {
    for (const char* const id : {"character_dunric", "character_ilvessa", "character_mad", "character_first"}) {
      if (Runners().IsUnlocked(id)) continue;
      // Stops at the first runner he cannot pay for and saves up for him instead of taking a later
      // one.
      if (!Buy(id)) return false;
      Reaches("bought " + std::string(id));
      Rejoices();
      return true;
    }
    return false;
  }

  void Spend() {
    const int level = Levels().PlayerLevel();
    std::vector<std::string> shelf = Shelf();
    int chests = level >= 4 ? Who.ChestsAVisit : 0;
    if (level >= 4) Buy("Gold_Free");
    // The order is the order of priority, and after each success it starts again with the runners.
    // A step may return true only if it has used something up, or this loop would not end.
    while (RaisesRunner() || Merges() || Learns() || BuysChest(shelf, chests) || (level >= 6 && BuysRunner())) {
      if (Store().CounterOf("CumulativeChest").IsFull()) Buy("tenth_chest");
    }
    if (Confirmed("gems") >= 240) Reaches("gems for a premium pass");
    // Gems are saved during the first 28 days.
    if (Day <= 28) return;
    const BattlePass::Pass* const pass = Seasons_->ActiveBattlePass();
    if (pass && !pass->PremiumPurchased) Buy(pass->PremiumItemID);
    while (Confirmed("gems") >= 300 && Buy("keystone_chest")) {
    }
  }

  // ---- what must hold ----

  // Experience and light turn into levels, so both are left out.
  void CheckNothingIsLost() {
    LetItSettle();
    // Booked before the comparison, because these rewards are already in the wallet.
    Got(Quests_->TakeMidnightRewards());
    for (const auto& [code, amount] : Balances()) {
      EXPECT_GE(amount, 0) << code << " on day " << Day;
      if (code != "xp" && code != "bxp") EXPECT_EQ(amount, Expected_[code]) << code << " on day " << Day;
    }
    // Experience stops counting once all levels are full. If the levels need 300 in all and 350
    // were earned, 300 must be on the account.
    std::int64_t most = 0;
    for (const auto& level : Levels().Levels()) most += level.MaxCount;
    EXPECT_EQ(Levels().PlayerAccumulatedExperience(), std::min(most, Expected_["xp"])) << "on day " << Day;
    EXPECT_EQ(CountGear(), ExpectedGear_) << "on day " << Day;
  }

  void Play(const Habits& who, int days, int seed) {
    Who = who;
    Chance_ = engine::Random(seed);
    // Stops at the first day with a failure, so one loss is not reported again for every later
    // day.
    for (Day = 1; Day <= days && !HasFailure(); ++Day) {
      const bool plays = Chance_.Unit() < Who.DaysAWeek / 7;
      for (int visit = 0; visit < (plays ? Who.Visits : 0); ++visit) {
        // Fits at most two visits. A third would ask for hour 18 once more and land on the next
        // day.
        TurnTo(visit == 0 ? 8 : 18);
        Disturb();
        for (int run = 0; run < Who.RunsAVisit; ++run) Run();
        Disturb();  // disturbs the requests that report the run
        LetItSettle();
        TakeLevels();
        if (visit == Who.Visits - 1) DoQuests();
        // The finished quests may have brought experience, so levels are taken a second time.
        LetItSettle();
        TakeLevels();
        TakeSeason();
        TakeEggs();
        Spend();
      }
      CheckNothingIsLost();
      if (Day == 28 && Seasons_->ActiveBattlePass())
        Reached["season pass level on day 28"] = Seasons_->AllBattlePasses()[0].Level;
      if (Day % 30 == 0) {
        std::int64_t shards = 0;
        for (const auto& [code, amount] : Balances()) shards += code.starts_with("cs") ? amount : 0;
        // The last value is the percentage of runs without energy, out of 30 days with full play.
        // For Casual that is 120 runs, so 30 of them make 25. The exchange starts the count afresh
        // for the next 30 days.
        Purses.push_back(Format("{0}|{1}|{2}|{3}|{4}|{5}|{6}", Day, Levels().PlayerLevel(), Coins(), Confirmed("gems"),
                                shards, Confirmed("gearEnergy") - EnergySpent_,
                                100 * std::exchange(RunsWithoutEnergy_, 0) / (30 * Who.Visits * Who.RunsAVisit)));
      }
      // Crosses midnight in a step of two hours and settles on both sides of it, so the game sees
      // the day change and each Day is one day of the clock.
      TurnTo(23);
      TurnTo(1);
    }
  }

  Habits Who;
  int Day = 1;
  std::map<std::string, int> Reached;  // the day on which each goal was reached
  int LongestWait = 0;  // days without anything new, after the first week
  std::vector<std::string> Purses;  // day, account level, and balances

 private:
  engine::Random Chance_{1};
  int Runs_ = 0, LastJoy_ = 1, RunsWithoutEnergy_ = 0;
  std::int64_t EnergySpent_ = 0;
  std::map<std::string, std::int64_t> Expected_;
  std::int64_t ExpectedGear_ = 0;
  engine::Owned<Quests::BackendDailyQuestsService> Quests_;
  engine::Owned<BattlePass::BackendBattlePassService> Seasons_;
  engine::Owned<LootHub::LootService> Eggs_;
};

// The fixed seed repeats the same five days on each run. Losses are checked within Play, so only
// the goals are left to check here.
TEST_F(Month, FirstDaysLoseNothingAndReachLevelTwelve) {
  Play(Keen, 5, 1);
  for (const char* const what : {"account level 12", "first Uncommon by merging", "talents below level 20"})
    EXPECT_TRUE(Reached.contains(what)) << what;
}

// Each line starts with its kind, followed by fields parted by bars. Scripts that read the output
// depend on this order.
void Tell(const Month& month) {
  for (const auto& [what, day] : month.Reached)
    std::cout << "reached|" << what << '|' << month.Who.Name << '|' << day << '\n';
  for (const std::string& purse : month.Purses) std::cout << "has|" << month.Who.Name << '|' << purse << '\n';
  std::cout << "waited|" << month.Who.Name << '|' << month.LongestWait << '\n';
}
// GoogleTest skips names that begin with DISABLED_ unless it is told to run them. DAYS and SEED in
// the environment replace the defaults of 180 and 1.
TEST_F(Month, DISABLED_Casual) {
  Play(Casual, FromEnvironment("DAYS", 180), FromEnvironment("SEED", 1));
  Tell(*this);
}
TEST_F(Month, DISABLED_Keen) {
  Play(Keen, FromEnvironment("DAYS", 180), FromEnvironment("SEED", 1));
  Tell(*this);
}

}  // namespace
}  // namespace Vantor
