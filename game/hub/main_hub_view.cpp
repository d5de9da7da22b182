#include "game/hub/main_hub_view.h"

#include "engine/ui/text/texts.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/popups/placeholder_popup.h"

namespace Vantor::Hub {

void MainHubUIView::Describe(TypeBuilder<MainHubUIView>& type) {
  type.Base<UIView>().Operation("SayComingSoon", &MainHubUIView::SayComingSoon);
}

void MainHubUIView::SayComingSoon(std::string text) {
  UI::ShowMessage({.Text = texts->Find(text),
                   .Title = texts->Find("Misc_ComingSoon"),
                   .Ok = texts->Find("Popup_Ok"),
                   .TapToClose = true});
}

void MainHubUIView::OnBackPressed() { Manager().LoadView(UI::ViewId::TitleMenu); }

}  // namespace Vantor::Hub
