/*
 * Measures the main thread's processor time per frame while a simulated finger scrolls through a
 * shop whose store file has been padded with copies of one ware. The longer store replaces the
 * asset before the fixture is built, so the shop is set up from the long list. Each step then
 * sends one touch event, advances the game by a sixtieth of a second, shows the window and records
 * the time spent, and the sorted times become the counters.
 */
#include <benchmark/benchmark.h>

#include <ctime>
#include <nlohmann/json.hpp>

#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "engine/storage/files.h"
#include "engine/storage/replaced_assets.h"
#include "shop/at_the_shop.h"

namespace Vantor {
namespace {

// 40 wares, as many as a season with many offers has.
void FillShelves() {
  auto wares = nlohmann::ordered_json::parse(ReadAsset("services/store.json").value());
  // The ware is copied, not referenced, because push_back below may move the array's elements. The
  // store has to contain this id, since the search result is dereferenced directly.
  const auto sample = *std::ranges::find(wares, "revive_three", [](const auto& ware) { return ware.at("id"); });
  for (int i = 0; i < 24; ++i) {
    auto ware = sample;
    ware["id"] = "ware_" + std::to_string(i);
    wares.push_back(ware);
  }
  ReplaceAsset("services/store.json", wares.dump());
}

// Lets the test fixture run outside the test framework: TestBody has to be defined before the type
// can be constructed, and SetUp, which the framework would otherwise call, runs in the
// constructor.
struct Shopper : AtTheShop {
  void TestBody() override {}
  Shopper() { SetUp(); }
};

// Counts only the time in which the calling thread occupies a processor, so waiting and sleeping
// do not show up. 2 s and 500000 ns give 2000.5.
double MainThreadMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

// A finger scrolls up and down through the whole shop. "ms 99 of 100" has to stay below 25.
void ScrollAFullShop(benchmark::State& state) {
  for (auto _ : state) {
    // The 0 keeps a driver that the environment already names. This has to come before the window
    // is made.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    engine::Screen window("Benchmark", 540, 960);
    FillShelves();
    Shopper shopper;
    renderer->SetSize(540, 960);
    input->SetScreen(ui->ScreenSize(), 160);
    std::vector<double> frames;
    const auto* const shelf = AtTheShop::Item("revive_three").Owner().Find<RectTransform>();
    float lowest = shelf->WorldCentre().y, highest = lowest;
    const auto step = [&](TouchPhase phase, float height) {
      input->SendFinger(1, phase, Vec2(0.5f, height) * ui->ScreenSize(), Time::Real());
      const double begin = MainThreadMilliseconds();
      shopper.Game.Step(1 / 60.0);
      window.Show();
      frames.push_back(MainThreadMilliseconds() - begin);
      lowest = std::min(lowest, shelf->WorldCentre().y);
      highest = std::max(highest, shelf->WorldCentre().y);
    };
    for (int wipe = 0; wipe < 40; ++wipe) {
      // Ten wipes go from 0.3 to 0.8, the next ten from 0.8 to 0.3, as 1.1 - 0.3 = 0.8. Forty
      // wipes make two rounds.
      const float from = wipe % 20 < 10 ? 0.3f : 0.8f, to = 1.1f - from;
      step(TouchPhase::Began, from);
      for (int i = 1; i < 15; ++i) step(TouchPhase::Moved, from + (to - from) * static_cast<float>(i) / 15);
      step(TouchPhase::Ended, to);
    }
    std::vector<Shop::ShopItemUI*> shown;
    AtTheShop::Screen().FindAllInChildren(shown);
    std::ranges::sort(frames);
    state.counters["wares"] = static_cast<double>(shown.size());
    state.counters["pixels scrolled"] = highest - lowest;
    state.counters["ms"] = frames[frames.size() / 2];
    // A wipe takes 1 + 14 + 1 steps, so there are 640 frames. 640 * 99 / 100 is 633 in whole
    // numbers, which leaves six frames behind it in the sorted list.
    state.counters["ms 99 of 100"] = frames[frames.size() * 99 / 100];
    state.counters["ms worst"] = frames.back();
  }
}
BENCHMARK(ScrollAFullShop)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
}  // namespace Vantor
