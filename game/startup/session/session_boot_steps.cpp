#include "game/startup/session/session_boot_steps.h"

#include "engine/log/log.h"
#include "engine/scenes/scenes.h"
#include "framework/objects/service_locator.h"
#include "game/account/session/backend_manager.h"
#include "game/account/session/game_coordinator.h"
#include "game/ui/popups/placeholder_popup.h"
#include "services/live/satori_system.h"

namespace Vantor {

void InitializeBackendManagerBootStep::Describe(TypeBuilder<InitializeBackendManagerBootStep>& type) {
  type.Field("BackendManagerPrefab", &InitializeBackendManagerBootStep::BackendManagerPrefab_);
}

static Task<> Tell(Ref<GameCoordinator> coordinator, UI::Message message) {
  const bool answer = co_await UI::ShowMessage(std::move(message));
  if (coordinator) coordinator->CompleteErrorMessage(answer);
}

Routine InitializeBackendManagerBootStep::Run() {
  SceneObject& backend = Instantiate(*BackendManagerPrefab_);
  scenes->KeepAcrossScenes(backend);
  auto& coordinator = *backend.Find<GameCoordinator>();
  ServiceLocator::Current().Register(backend.Find<BackendManager>());
  ServiceLocator::Current().Register(&coordinator);

  const auto button = [](const std::string& text) { return text.empty() ? std::nullopt : std::optional(text); };
  coordinator.OnErrorMessage.Add(&coordinator, [=, &coordinator](std::string message, std::string title, bool tapToClose,
                                                                 std::string ok, std::string cancel) {
    Tell(&coordinator, {.Text = message,
                        .Title = title,
                        .Ok = button(ok),
                        .Cancel = button(cancel),
                        .TapToClose = tapToClose,
                        .CallsToAction = true});
  });
  co_await Until([&coordinator] {
    return coordinator.IsInitialized() || !coordinator.InitializationException().empty();
  });
}

void FetchSatoriFlagsBootStep::Describe(TypeBuilder<FetchSatoriFlagsBootStep>& type) {
  type.Field("FlagsToFetch", &FetchSatoriFlagsBootStep::FlagsToFetch_);
}

Routine FetchSatoriFlagsBootStep::Run() {
  const Task<> fetch = ServiceLocator::Current().Resolve<SatoriSystem>().FetchFlags(FlagsToFetch_);
  co_await Until([&fetch] { return fetch.Done(); });
  if (const std::exception_ptr error = fetch.Error()) LogException(error, "Live flags");
}

}  // namespace Vantor
