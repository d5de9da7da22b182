/*
 * Queues messages and shows them one at a time in a single popup. ShowMessage puts a message into
 * the queue, and ShowNext fills the widgets from the front one. A button press, a withdrawal by
 * the sender or the removal of the popup completes an answer. DropAnswered then takes answered
 * entries out, and either shows the next message or closes the popup.
 */
#include "game/ui/popups/placeholder_popup.h"

#include <algorithm>
#include <utility>

#include "engine/tweens/tween.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/choosing_frame.h"
#include "game/ui/widgets/look_ready.h"

namespace Vantor::UI {

void PlaceholderPopup::Describe(TypeBuilder<PlaceholderPopup>& type) {
  using Self = PlaceholderPopup;
  type.Base<UIView>()
      .Field("TitleText", &Self::TitleText_)
      .Field("MessageText", &Self::MessageText_)
      .Field("OkButton", &Self::OkButton_)
      .Field("OkButtonText", &Self::OkButtonText_)
      .Field("CancelButton", &Self::CancelButton_)
      .Field("CancelButtonText", &Self::CancelButtonText_)
      .Field("CloseButton", &Self::CloseButton_)
      .Field("TapToClose", &Self::TapToClose_)
      .Field("SpinnerGameObject", &Self::SpinnerGameObject_)
      .Operation("Accept", &Self::Accept)
      .Operation("Refuse", &Self::Refuse);
}

Task<bool> PlaceholderPopup::ShowMessage(Message message, TaskSource<bool> answer) {
  // A question goes behind the earlier questions but before the first notice. With question A and
  // notice N queued, a new question B gives A, B, N. If only N is there, B takes over the screen
  // and N is shown again later.
  auto place = questions_.end();
  if (message.AsksPlayer())
    place = std::ranges::find_if(questions_, [](const Question& q) { return !q.Message.AsksPlayer(); });
  // Compared before the insertion, which invalidates deque iterators. On an empty queue begin
  // equals end, so the first message is shown at once.
  const bool isNext = place == questions_.begin();
  questions_.insert(place, {std::move(message), answer});
  if (isNext) ShowNext();
  return answer.Get();
}

void PlaceholderPopup::OnUpdate() {
  UIView::OnUpdate();
  DropAnswered();
}

void PlaceholderPopup::DropAnswered() {
  // Read before the erasure, because afterwards the front may be another message. Withdrawing one
  // that still waits must not repaint the open one.
  const bool isNext = !questions_.empty() && questions_.front().Answer.Done();
  if (std::erase_if(questions_, [](const Question& q) { return q.Answer.Done(); }) == 0) return;
  if (questions_.empty()) return Close();
  if (isNext) ShowNext();
}

void PlaceholderPopup::ShowNext() {
  const Message& message = questions_.front().Message;
  MessageText_->SetText(message.Text);
  TitleText_->SetText(message.Title);
  CloseButton_->SetInteractable(message.TapToClose);
  TapToClose_->SetActive(message.TapToClose);

  const auto show = [](Button& button, Label& label, const std::optional<std::string>& text) {
    button.Owner().SetActive(text.has_value());
    if (text) label.SetText(*text);
  };
  show(*OkButton_, *OkButtonText_, message.Ok);
  show(*CancelButton_, *CancelButtonText_, message.Cancel);

  SceneObject &ok = OkButton_->Owner(), &cancel = CancelButton_->Owner();
  LookGolden(*OkButton_, !message.CannotBeUndone);
  LookGolden(*CancelButton_, message.CannotBeUndone);
  (message.CannotBeUndone ? cancel : ok).MoveToLast();  // the golden button stands at the right
  PartOf<ChoosingFrame>(Owner()).BeginAnew();

  // The same button serves each message, so a pulse left from the one before is stopped, and the
  // scale it had reached, up to 1.02, is reset.
  KillTweens(ok);
  ok.SetLocalScale(Vec3(1));
  if (message.CallsToAction)
    ScaleTo(ok, 1.02f, 1).SetEase(Ease::InOutSine).SetLoops(-1, LoopStyle::BackAndForth).SetUnscaled();

  KillTweens(*SpinnerGameObject_);
  SpinnerGameObject_->SetActive(message.ShowsSpinner);
  if (message.ShowsSpinner)
    TurnBy(*SpinnerGameObject_, {0, 0, -360}, 1.2f).SetEase(Ease::Linear).SetLoops(-1).SetUnscaled();
}

void PlaceholderPopup::ClosePopup(bool result) {
  if (questions_.empty()) return;  // the popup is already closing
  questions_.front().Answer.Set(result);
  DropAnswered();
}

void PlaceholderPopup::OnBackPressed() {
  if (questions_.empty()) return;
  const Message& message = questions_.front().Message;
  if (message.TapToClose || message.Cancel) Refuse();
}

void PlaceholderPopup::OnDestroy() {
  UIView::OnDestroy();
  // The queue is already empty when the first answer is set, so a ClosePopup that comes from then
  // on returns at once.
  for (const Question& question : std::exchange(questions_, {})) question.Answer.Set(false);
}

Task<bool> ShowMessage(Message message, TaskSource<bool> answer) {
  const Ref<UIView> view =
      co_await Services().Resolve<UIManager>().LoadView(ViewId::Placeholder, [answer, message](UIView* loaded) {
        auto* popup = dynamic_cast<PlaceholderPopup*>(loaded);
        if (popup) popup->ShowMessage(message, answer);
      });
  if (!view) answer.Set(false);  // no popup could be loaded; if `answer` was set meanwhile, that answer stays
  co_return co_await answer.Get();
}

}  // namespace Vantor::UI
