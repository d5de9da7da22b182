/*
 * Ends the game at chosen moments of a purchase, starts it again and checks that the statistics
 * hold that purchase exactly once. Open brings up the stats service and hands in what earlier runs
 * left noted on disk, and StartAgain does the same after a restart. Between the two, the tests
 * copy, rewrite or surround the note files to imitate a game that stopped at an awkward point.
 */
#include "game/account/purse/uncounted_events.h"

#include "engine/storage/files.h"
#include "engine/ui/button.h"
#include "game/account/purse/buy.h"
#include "game/game_events.h"
#include "game/statistics/player_stats_service.h"
#include "player_world.h"
#include "services/backend/store_system.h"

namespace Vantor {
namespace {

struct PurchaseInAKilledGame : PlayerWorld {
  PurchaseInAKilledGame() { Open(); }
  // The stats service is ready before the notes are handed in, so it is there to count them.
  void Open() {
    player->ExposeGlobal();
    Await(SatoriSystem::Current()->FetchFlags({"RavAdod-StatDefinitions"}));
    stats = MakeOwned<PlayerStatsService>();
    Await(stats->Initialize());
    Await(UncountedEvents::HandIn());
    Game.Run(0.5);
  }
  // The field spent is not reset, because the totals must carry over from one run to the next.
  void StartAgain() {
    stats.reset();
    Restart();
    Open();
  }
  // Runs no frames after Buy, so the caller decides how far the purchase gets: StartAgain at once
  // cuts it off, while Game.Run(0.5) lets it finish. The price must contain coins, since the
  // lookup is dereferenced unchecked.
  void Train() {
    const std::string id = player->CurrentRunnerId();
    const Amounts price = Runners().OwnedRunners().Find(id)->GetUpgradeCost();
    Give(price);
    spent += *Lookup(price, "coins");
    Buy(Game.Add<engine::Button>(), price,
        [&](const std::string& request) { return player->LevelUpCharacter(id, request); },
        {.Event = MetaGameEvents::CharacterUpgraded});
  }
  std::filesystem::path Folder() const { return Game.DataFolder() / "unfinished_purchases"; }
  // Takes whichever entry the directory lists first, so call it only while exactly one note
  // exists.
  std::filesystem::path Note() const { return *std::filesystem::directory_iterator(Folder()); }
  void ExpectTrained(int times) const {
    EXPECT_EQ(stats->GetStatValue("RunnersTrained"), times);
    EXPECT_EQ(stats->GetStatValue("TotalCoinsSpent"), spent);
  }

  engine::Owned<PlayerStatsService> stats;
  std::int64_t spent = 0;
};

TEST_F(PurchaseInAKilledGame, IsCountedOnceByTheNext) {
  Train();
  StartAgain();  // before the answer
  ExpectTrained(1);
  // If the first restart had left the note behind, this one would count the purchase a second
  // time.
  StartAgain();
  ExpectTrained(1);
  Train();
  Game.Run(0.5);
  ExpectTrained(2);
  StartAgain();
  ExpectTrained(2);
}

// This purchase names no event and costs no coins, so neither total that ExpectTrained compares
// would change.
TEST_F(PurchaseInAKilledGame, LeavesNoNoteIfNothingIsCounted) {
  const Amounts price{{"gkGacha", 3}};
  Give(price);
  const auto pay = [](const std::string& request) {
    return Services().Resolve<StoreSystem>().Buy("keystone_chest_Keys", {.RequestId = request});
  };
  Buy(Game.Add<engine::Button>(), price, pay);
  Game.Run(0.5);
  EXPECT_EQ(player->Wallet().GetCurrencyAmount("gkGacha"), 0) << "bought";
  EXPECT_FALSE(std::filesystem::exists(Folder()));
}

// Only Train names an event, but both purchases cost coins: an upgrade for 300 would have to give
// one trained runner and 1000 coins spent.
TEST_F(PurchaseInAKilledGame, IsCountedBesideAnotherThatWasUnderWay) {
  const Amounts price{{"coins", 700}};
  Give(price);
  Train();
  const auto pay = [](const std::string& request) {
    return Services().Resolve<StoreSystem>().Buy("gems_once", {.RequestId = request});
  };
  Buy(Game.Add<engine::Button>(), price, pay);
  spent += 700;
  StartAgain();
  ExpectTrained(1);
}

TEST_F(PurchaseInAKilledGame, IsCountedOnceIfTheNoteOutlivesTheCount) {
  Train();
  const auto file = Note();
  // Copied before any frame runs, because the note is gone once the purchase has been counted.
  const std::string note = ReadFile(file).value();
  Game.Run(0.5);
  ExpectTrained(1);
  // Same state as a game that was killed after counting but before removing its note.
  WriteFile(file, note);
  StartAgain();
  ExpectTrained(1);
}

TEST_F(PurchaseInAKilledGame, IsCountedBesideNotesThatCannotBe) {
  Train();
  // Has to be asked for before other files join the folder, as Note could then return one of them.
  const auto own = Note();
  const std::string other = R"({"user":"another account","requests":[]})";
  WriteFile(Folder() / "other.json", other);
  // The first restart counts the training; the other three show that it is not counted again
  // beside a different broken file.
  for (const char* unreadable : {"{}", "[]", "{", "null"}) {
    WriteFile(Folder() / "unreadable.json", unreadable);
    StartAgain();
    ExpectTrained(1);
  }
  EXPECT_FALSE(ReadFile(own));
  EXPECT_EQ(ReadFile(Folder() / "other.json"), other) << "stays until that account plays";
}

TEST_F(PurchaseInAKilledGame, StaysNotedWhileTheBackendFails) {
  Train();
  const auto file = Note();
  const std::string note = ReadFile(file).value();
  Game.Run(0.5);
  WriteFile(file, note);
  // The purchase itself is finished by now, so the refusal is left for HandIn, which must then
  // keep the note unchanged for a later try.
  Service().RefuseRequests = 1;
  Await(UncountedEvents::HandIn());
  EXPECT_EQ(ReadFile(file), note);
}

}  // namespace
}  // namespace Vantor
