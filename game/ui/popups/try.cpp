/*
 * Turns a failed request into a log entry and a message for the player, and keeps a view waiting
 * while a request runs. TryOn holds a ViewWaits only around the awaited work, so the view has
 * stopped waiting for it when ShowProblem is called.
 */
#include "game/ui/popups/try.h"

#include "engine/log/log.h"
#include "engine/loop/engine.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/popups/placeholder_popup.h"
#include "services/backend/backend_error.h"
#include "services/backend/nakama_system.h"

namespace Vantor::UI {

const Component& ScreenOf(const Component& part) {
  const UIView* const screen = part.Owner().FindInParents<UIView>();
  return screen ? *screen : part;
}

ViewWaits::ViewWaits(const Component& part, bool showsWheel) : view_(part.Owner().FindInParents<UIView>()) {
  if (view_) view_->BeginWaiting(showsWheel);
}
ViewWaits::~ViewWaits() {
  if (view_) view_->EndWaiting();
}

struct Words {
  const char *Text, *Title = "Misc_Problem";
};
static Words WordsFor(const std::exception_ptr& problem) {
  try {
    // Rethrowing reveals the type behind the pointer. Handlers are tried from top to bottom, so
    // the catch-all stands last.
    std::rethrow_exception(problem);
  } catch (const services::NotKept&) {
    return {"Saving_NoRoom"};
  } catch (const Unreachable&) {
    return {"Misc_Offline"};
  } catch (const services::TakenAlready&) {
    return {"Misc_TakenAlready"};
  } catch (const ExplainedRefusal& refusal) {
    // Only the pointers are copied, so the ids must outlive the exception, as string literals do.
    return {refusal.Text, refusal.Title};
  } catch (...) {
    return {"Misc_GenericError"};
  }
}

void ShowProblem(std::exception_ptr problem, const Component& part) {
  LogException(problem, "A request of the player", &part);
  if (!ServiceLocator::Find<UIManager>()) return;
  if (const auto* const server = ServiceLocator::Find<NakamaSystem>(); server && server->HasPlayerChanged()) {
    ShowPlayerHasChanged();
    return;
  }
  const Words words = WordsFor(problem);
  ShowMessage({.Text = texts->Find(words.Text), .Title = texts->Find(words.Title), .TapToClose = true});
}

Task<> ShowPlayerHasChanged() {
  const auto& server = Services().Resolve<NakamaSystem>();
  const bool isGone = server.IsAccountGone();
  // False means that the popup could not be loaded or went away without an answer; the game then
  // keeps running and DeletionTold is not called.
  if (!co_await ShowMessage(
          {.Text = texts->Find(isGone ? "Auth_AccountGone" : "Options_Restart"), .Ok = texts->Find("Options_Close")}))
    co_return;
  if (isGone) server.DeletionTold();
  engine::Engine::Quit();
}

}  // namespace Vantor::UI
