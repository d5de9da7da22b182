#include "tools/trade_show/trade_show.h"

#include <algorithm>

#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "framework/platform/runtime_command_line.h"
#include "game/hub/black_board.h"
#include "game/ui/popups/placeholder_popup.h"

namespace Vantor::Expo {

void TradeShow::BeginWhenAsked() {
  const auto arguments = RuntimeCommandLine::GetCommandLineArgs();
  if (std::ranges::find(arguments, "-TradeShow") != arguments.end()) BlackBoard::GameMode = GameMode::TradeShow;
}

Routine TradeShow::ShowGoodbye() {
  ISceneLoader& loader = Services().SceneLoader();
  co_await Until([&loader] { return !loader.IsLoading(); });
  co_await loader.UnloadLoadingScene();
  co_await Upsell_->OpenPopup();
  co_await UI::ShowMessage({.Text = "The shop opens soon. Thank you for playing!", .Ok = "Goodbye"});
  loader.LoadAndActivateScene("Title", true);
}

}  // namespace Vantor::Expo
