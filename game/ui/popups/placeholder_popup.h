#pragma once
#include <deque>
#include <optional>
#include <string>

#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// A notice or a question for the player. The texts are already translated.
struct Message {
  std::string Text, Title;
  std::optional<std::string> Ok, Cancel;  // labels of the buttons; a button without a label is hidden
  bool TapToClose = false;  // a tap beside the popup closes it and counts as "no"
  bool CallsToAction = false;  // OK is the player's next step: its button is animated
  bool CannotBeUndone = false;  // OK cannot be undone, so Cancel is the golden button
  bool ShowsSpinner = false;  // shows that the player has to wait

  // A message without any way to answer is a notice: its sender closes it.
  bool AsksPlayer() const { return Ok || Cancel || TapToClose; }
};

// The popup for all messages. A question that comes while another is open waits for its turn; notices wait behind all
// questions.
class PlaceholderPopup final : public UIView {
 public:
  static void Describe(TypeBuilder<PlaceholderPopup>& type);

  // Gives true for OK, and false for a refusal or when the popup is removed without an answer. The caller can set
  // `answer` to withdraw just this message, whether it is open or still waits.
  Task<bool> ShowMessage(Message message, TaskSource<bool> answer = {});
  void ClosePopup(bool result);  // sets the answer of the open message

  void OnUpdate() override;
  void OnDestroy() override;

 private:
  struct Question {
    UI::Message Message;
    TaskSource<bool> Answer;
  };
  void ShowNext();
  void DropAnswered();
  void Accept() { ClosePopup(true); }
  void Refuse() { ClosePopup(false); }
  void OnBackPressed() override;  // counts as "no" if the message can be refused

  Ref<Label> TitleText_, MessageText_, OkButtonText_, CancelButtonText_;
  Ref<Button> OkButton_, CancelButton_;
  Ref<Button> CloseButton_;  // covers everything beside the popup
  Ref<SceneObject> TapToClose_;  // the hint that a tap beside the popup closes it
  Ref<SceneObject> SpinnerGameObject_;  // turns while the player waits

  std::deque<Question> questions_;  // the first is open
};

// Shows a message on top of the current screen and gives the answer.
//   const TaskSource<bool> notice;
//   ShowMessage({.Text = "One moment", .ShowsSpinner = true}, notice);  …  notice.Set();  // closes it
Task<bool> ShowMessage(Message message, TaskSource<bool> answer = {});

}  // namespace Vantor::UI
