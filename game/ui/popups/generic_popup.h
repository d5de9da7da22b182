#pragma once
#include <string>

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// A message of the tutorial: a picture, a text and one button.
class GenericPopup final : public UIView {
 public:
  static void Describe(TypeBuilder<GenericPopup>& type);

  void ShowMessage(std::string title, std::string description, std::string dismiss, Ref<Sprite> image);
  void CloseOpenPopups();  // closes all popups on the current screen

  void OnStart() override;

 private:
  Routine EnableBackground();
  void OnBackPressed() override;  // does the same as a tap beside the popup

  Ref<Button> BackgroundButton_;  // covers everything beside the popup
  Ref<Label> TitleText_, InformationText_, DismissText_;
  Ref<Image> Image_;
  // Seconds until a tap beside the popup closes it, so that no message is closed by accident.
  float TimeToEnableButton_ = 3;
};

}  // namespace Vantor::UI
