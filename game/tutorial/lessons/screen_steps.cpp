/*
 * Lets a tutorial sequence open a popup, show a dialog, play a video, switch views on or off and
 * press the current target's button. The three steps that take time hand copies of their data to
 * static coroutines, which check their condition once a frame, so a running routine does not refer
 * back to its step. The other two do their work at once.
 */
#include "game/tutorial/lessons/screen_steps.h"

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/ui/text/texts.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/generic_popup.h"
#include "game/ui/popups/placeholder_popup.h"

namespace Vantor::FTUE {

static UI::UIManager& Screens() { return Services().Resolve<UI::UIManager>(); }

void PopUpInfo::Describe(TypeBuilder<PopUpInfo>& type) {
  type.Field("TitleKey", &PopUpInfo::TitleKey)
      .Field("DescriptionKey", &PopUpInfo::DescriptionKey)
      .Field("DismissButtonKey", &PopUpInfo::DismissButtonKey)
      .Field("Image", &PopUpInfo::Image);
}

void ShowPopupCodeStep::Describe(TypeBuilder<ShowPopupCodeStep>& type) {
  type.Field("Info", &ShowPopupCodeStep::Info_);
}
// Polls the load instead of awaiting it, so that a load that never ends cannot hold up the lesson:
// after 7 seconds the step logs an error and finishes.
static Routine ShowPopup(Ref<PopUpInfo> info) {
  if (!info) co_return LogError("A lesson has no popup to show");
  Log("[FTUE] Starting pop up");
  const Task<Ref<UI::GenericPopup>> shown =
      Screens().Load<UI::GenericPopup>(UI::ViewId::GenericFtue, [info](UI::GenericPopup& popup) {
        popup.ShowMessage(texts->Find(info->TitleKey), texts->Find(info->DescriptionKey),
                          texts->Find(info->DismissButtonKey), info->Image);
      });
  constexpr float Patience = 7;  // seconds to wait for the popup to load
  for (float waited = 0; !shown.Done() && waited < Patience; waited += Time::Delta()) co_await NextFrame();
  const Ref<UI::GenericPopup> popup = shown.Done() ? shown.Result() : nullptr;
  if (!popup) co_return LogError("Failed to load popup view to show " + info->Name());
  while (popup && popup->Owner().ActiveInScene()) co_await NextFrame();
}
Routine ShowPopupCodeStep::Execute() { return ShowPopup(Info_); }

void WaitForDialogCodeStep::Describe(TypeBuilder<WaitForDialogCodeStep>& type) {
  type.Field("Message", &WaitForDialogCodeStep::Message_);
}

static Routine ShowDialog(std::string text) {
  {
    // The inner block ends the pause before the closing half second, which would otherwise be
    // waited out with the pause still held.
    const HeldPause pause;
    const Task<bool> answer =
        UI::ShowMessage({.Text = std::move(text), .Title = "FTUE", .TapToClose = true, .CallsToAction = true});
    while (!answer.Done()) co_await NextFrame();
  }
  co_await Seconds(0.5f);
}
Routine WaitForDialogCodeStep::Execute() { return ShowDialog(Message_); }

void PlayVideoCodeStep::Describe(TypeBuilder<PlayVideoCodeStep>& type) {
  type.Field("Clip", &PlayVideoCodeStep::Clip_);
}
static Routine PlayVideo(Ref<VideoClip> clip) {
  if (!clip) co_return;
  // Taken before the load, so the game also stands still while the view loads; every way out of
  // the routine releases it.
  const HeldPause pause;
  Log("[UIManager] LoadViewAsync UIViewEntry.FULLSCREEN_VIDEO_UI_VIEW");
  const Ref<FullscreenVideoView> screen = co_await Screens().Load<FullscreenVideoView>(UI::ViewId::FullscreenVideo);
  if (!screen) co_return;
  const Task<> played = screen->PlayVideo(clip);
  while (!played.Done()) co_await NextFrame();
}
Routine PlayVideoCodeStep::Execute() { return PlayVideo(Clip_); }

void ToggleUICodeStep::Describe(TypeBuilder<ToggleUICodeStep>& type) {
  type.Field("UIsToToggle", &ToggleUICodeStep::UIsToToggle_).Field("ToggleEnable", &ToggleUICodeStep::ToggleEnable_);
}
// Passes over views that the manager does not return. PutBack calls this only if the step hid
// them, so views that were switched on stay on.
void ToggleUICodeStep::Set(bool shown) const {
  for (const UI::ViewId id : UIsToToggle_) {
    if (UI::UIView* const view = Screens().GetView(id)) view->Owner().SetActive(shown);
  }
}

void UIButtonNavigationCodeStep::Do() {
  // The cast gives null both without an active target and with one of another type, so both end in
  // the error below.
  auto* const button = dynamic_cast<FTUEButtonActionTarget*>(Services().Resolve<FTUEManager>().ActiveTarget());
  if (button) return button->LinkedButton().Click();
  LogError("[FTUE] UIButtonNavigationCodeStep could not execute because the active target was incorrect");
}

}  // namespace Vantor::FTUE
