#pragma once
#include <deque>
#include <optional>
#include <string>

#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::UI {

// Something to tell the player, or to ask. The texts are in the player's language already.
struct Message {
  std::string Text, Title;
  std::optional<std::string> Ok, Cancel;  // what the buttons say; without a text there is no button
  bool TapToClose = false;  // a tap beside the popup closes it, and means no
  bool CallsToAction = false;  // the player's next step: its OK button moves
  bool CannotBeUndone = false;  // what OK does: the other button is the golden one
  bool ShowsSpinner = false;  // something is going on that the player waits for

  // Else it is a notice, and goes when its sender says so.
  bool AsksPlayer() const { return Ok || Cancel || TapToClose; }
};

// The popup for all messages. A question that comes while another is open waits for its turn; notices wait behind all
// questions.
class PlaceholderPopup final : public UIView {
 public:
  static void Describe(TypeBuilder<PlaceholderPopup>& type);

  // True: OK. False, too, when the popup is removed without an answer. Whoever sets `answer` himself takes the message
  // down, open or not, and no other one.
  Task<bool> ShowMessage(Message message, TaskSource<bool> answer = {});
  void ClosePopup(bool result);  // answers the open message

  void OnUpdate() override;
  void OnDestroy() override;

 private:
  struct Question {
    UI::Message Message;
    TaskSource<bool> Answer;
  };
  void ShowNext();
  Routine LetEnterAgree();
  void DropAnswered();
  void Accept() { ClosePopup(true); }
  void Refuse() { ClosePopup(false); }
  void OnBackPressed() override;  // means no, wherever the player may say no

  Ref<Label> TitleText_, MessageText_, OkButtonText_, CancelButtonText_;
  Ref<Button> OkButton_, CancelButton_;
  Ref<Button> CloseButton_;  // covers everything beside the popup
  Ref<SceneObject> TapToClose_;  // says that a tap beside it closes it
  Ref<SceneObject> SpinnerGameObject_;  // turns while the player waits

  std::deque<Question> questions_;  // the first is open
  RoutineHandle agreeing_;
};

// Shows a message wherever the player is, and gives the answer.
//   const TaskSource<bool> notice;
//   ShowMessage({.Text = "One moment", .ShowsSpinner = true}, notice);   …   notice.Set();   // takes it down
Task<bool> ShowMessage(Message message, TaskSource<bool> answer = {});

}  // namespace Vantor::UI
