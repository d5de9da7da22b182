#pragma once
#include <string>

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// The tutorial's information: a picture, a text and one button.
class GenericPopup final : public UIView {
 public:
  static void Describe(TypeBuilder<GenericPopup>& type);

  void ShowMessage(std::string title, std::string description, std::string dismiss, Ref<Sprite> image);
  void CloseOpenPopups();  // all that lie on the screen

  void OnStart() override;

 private:
  Routine EnableBackground();
  void OnBackPressed() override;  // as a tap beside it

  Ref<Button> BackgroundButton_;  // covers everything beside the popup
  Ref<Label> TitleText_, InformationText_, DismissText_;
  Ref<Image> Image_;
  float TimeToEnableButton_ = 3;  // seconds before a tap beside it closes it, so that nobody misses it by accident
};

}  // namespace Vantor::UI
