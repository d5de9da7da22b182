/*
 * Times how long a view with a hundred rows takes to load and to get through its first two frames.
 * The page, the catalog and the manager are JSON texts that refer to each other by name, so all
 * are added to the assets before the manager is instantiated. One manager serves all iterations,
 * and each iteration removes its view again.
 */
#include <benchmark/benchmark.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

using namespace Vantor::UI;

namespace {

// Opens and closes a screen of 100 rows with three widgets each. At most 16 ms of work in any frame.
void OpenAScreenOf300Widgets(benchmark::State& state) {
  engine::TestGame game;
  std::string rows;
  // The comma goes before each row except the first, so the joined rows form a valid JSON array.
  for (int i = 0; i < 100; ++i)
    rows += std::string(i ? "," : "") + R"({"extends": "ui/kit/row", "name": "Row )" + std::to_string(i) +
            R"(", "icon": "icons/coin", "text": "Collect coins"})";
  engine::assets->AddText("page", R"({"guid": "0c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "Template", "root": {
      "components": [{"type": "RectTransform"}, {"type": "UIView"}], "children": [{"extends": "ui/kit/page", "name": "Page", "children": [)" +
                                      rows + "]}]}}");
  engine::assets->AddText("catalog", R"({"guid": "1c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "UIViewCatalog",
      "Views": [{"UIViewId": "SHOP_POPUP_UI_VIEW", "ViewMode": "Primary", "Prefab": "page"}]})");
  engine::assets->AddText("manager", R"({"guid": "2c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "Template", "root": {
      "components": [{"type": "UIManager", "GlobalUiCanvas": "#", "FTUEUiCanvas": "#", "ViewCatalog": "catalog"}, {"type": "Canvas"}]}})");
  auto& views = *engine::Instantiate(*engine::assets->Find<engine::SceneObject>("manager")).Find<UIManager>();
  for (auto _ : state) {
    views.LoadView(ViewId::ShopPopup);
    game.Frames(2);  // made in the first frame, laid out in the second
    // Settling and removing the view are not timed, but they have to happen before the next
    // iteration, which would otherwise load the view while the former one is still there.
    state.PauseTiming();
    game.Run(1);
    views.RemoveAllLoadedViews();
    game.Run(1);
    state.ResumeTiming();
  }
}
BENCHMARK(OpenAScreenOf300Widgets)->Unit(benchmark::kMillisecond);

}  // namespace
