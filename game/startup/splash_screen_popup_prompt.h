#pragma once
#include <optional>
#include <string>

#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor {

// The popup for errors during the start. Works without the view manager, which may be what has failed.
class SplashScreenPopupPrompt final : public Component {
 public:
  enum class ResponseType { Closed, Confirmed, Cancelled };
  struct Prompt {
    std::string Message, Title;
    std::optional<std::string> Confirm, Cancel;  // texts of the buttons; without a text there is no button
    bool PlayerCanClose = false;  // true: a tap outside the popup closes it
    const char* Icon = "icons/warning";
  };

  static void Describe(TypeBuilder<SplashScreenPopupPrompt>& type);
  static SplashScreenPopupPrompt& Show(const Prompt& prompt);

  const Task<ResponseType> Response() const { return response_.Get(); }
  void ClosePopup() { Respond(ResponseType::Closed); }

  void OnCreate() override;
  void OnDestroy() override { response_.Set(ResponseType::Closed); }  // ends the wait for an answer

 private:
  void OnConfirmPressed() { Respond(ResponseType::Confirmed); }
  void OnCancelPressed() { Respond(ResponseType::Cancelled); }
  void OnClosedWithoutSelection() { ClosePopup(); }
  void Respond(ResponseType response);

  Ref<Image> Icon_;
  Ref<Label> TitleText_, MessageNext_, ConfirmButtonText_, CancelButtonText_;
  Ref<Button> ConfirmButton_, CancelButton_;
  Ref<Button> TapToCloseArea_;  // covers the screen outside the popup

  TaskSource<ResponseType> response_;
};

}  // namespace Vantor
