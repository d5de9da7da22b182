#include <benchmark/benchmark.h>

#include "account/signed_in_player.h"
#include "game/account/records/custom_meta_data_system.h"

using namespace Vantor;

// A frame in which all records of the player change, while the service's thread works.
static void SaveAllRecords(benchmark::State& state) {
  TestGame game;
  const SignedInPlayer player(game);
  auto& records = game.Add<CustomMetaData::CustomMetaDataSystem>("Records");
  player.Await(records.GrantCustomMetaDataItems(true));
  player.Await(records.SyncCustomMetaData(true));
  for (int i = 0; i < 40; ++i) records.SetInt("value " + std::to_string(i), i);
  for (int i = 0; i < 60; ++i) records.Shop().PurchasesCount["ware " + std::to_string(i)] = i;
  for (auto _ : state) {
    records.SaveDailyQuestsData();
    records.SaveBattlePassData();
    records.SaveDailyLoginStreak();
    records.SaveShopData();
    records.SetInt("value 1", 1);
    records.OnLateUpdate();
    state.PauseTiming();
    game.Run(0.1);
    state.ResumeTiming();
  }
}
BENCHMARK(SaveAllRecords)->Unit(benchmark::kMicrosecond);

// From spending to the backend's answer, when the change is on the disk. Includes one frame of a sixtieth of a second.
static void Spend(benchmark::State& state) {
  TestGame game;
  const SignedInPlayer player(game);
  player.Await(player.Economy().Grant({{"coins", 1'000'000}}));
  for (auto _ : state) player.Await(player.Economy().Grant({{"coins", -1}}));
}
BENCHMARK(Spend)->Unit(benchmark::kMicrosecond);

// The frame in which a run's coins are earned, which must write them to the disk.
static void Earn(benchmark::State& state) {
  TestGame game;
  const SignedInPlayer player(game);
  auto& server = Services().Resolve<NakamaSystem>();
  for (auto _ : state) {
    server.ApplySurely({.Currencies = {{"coins", 1}}});
    state.PauseTiming();
    game.Run(0.1);
    state.ResumeTiming();
  }
}
BENCHMARK(Earn)->Unit(benchmark::kMicrosecond);

// Reads the inventory of an account with so many items.
static void ReadItems(benchmark::State& state) {
  TestGame game;
  const SignedInPlayer player(game);
  player.Await(player.Inventory().Grant({{"Gear_SpringBoots_Rare", state.range(0)}}));
  for (auto _ : state) player.Await(player.Inventory().Refresh());
}
BENCHMARK(ReadItems)->Arg(10)->Arg(500)->Unit(benchmark::kMillisecond);
