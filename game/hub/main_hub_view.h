#pragma once
#include "game/ui/framework/ui_view.h"

namespace Vantor::Hub {

// The screen over the hub's scene.
class MainHubUIView final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<MainHubUIView>& type);

 private:
  void SayComingSoon(std::string text);  // for buttons whose screens do not exist yet
  void OnBackPressed() override;
};

}  // namespace Vantor::Hub
