/*
 * Starts the game in one routine: it runs the application's boot sequence, then the optional
 * first-scene step, and sets the ready flag last. A BootFailed on the way leaves that flag false
 * and keeps the error text for the player. Waiting events are delivered by the frame update, which
 * does not depend on the ready flag.
 */
#include "framework/boot/application_lifetime.h"

#include "engine/log/log.h"
#include "framework/boot/boot_sequence.h"
#include "framework/events/game_event_system.h"
#include "framework/platform/runtime_command_line.h"

namespace Ostrel::Nembra::GameCore {

static constinit Ref<ApplicationLifetime> latest;

void ApplicationLifetime::Describe(TypeBuilder<ApplicationLifetime>& type) {
  type.Field("ApplicationBootSequence", &ApplicationLifetime::ApplicationBootSequence_)
      .Field("FirstSceneBoot", &ApplicationLifetime::FirstSceneBoot_)
      .Field("Failed", &ApplicationLifetime::Failed);
}

ApplicationLifetime* ApplicationLifetime::Instance() { return latest.Get(); }

void ApplicationLifetime::OnCreate() {
  latest = this;
  Log("[ApplicationLifetime] Application START");
}

// In OnStart and not in OnCreate, because the event bus is emptied between the two.
void ApplicationLifetime::OnStart() { StartRoutine(Boot()); }

void ApplicationLifetime::OnUpdate() { GameEventSystem::Inst().EndFrame(); }

Routine ApplicationLifetime::Boot() {
  try {
    if (!ApplicationBootSequence_) {
      const std::string missing = "[ApplicationLifetime] The application has no boot sequence.";
      LogError(missing, this);
      throw BootFailed(missing);
    }
    // Wrapping the single step in a sequence turns a standard exception from it into BootFailed,
    // the type that the handler below catches.
    co_await BootSequence::CreateInstance({ApplicationBootSequence_})->Run();
    // The field is read only now, since a boot step may have set it.
    if (FirstSceneBoot_) co_await BootSequence::CreateInstance({FirstSceneBoot_})->Run();
    isApplicationReady_ = true;
    Log("[ApplicationLifetime] Application ready");
  } catch (const BootFailed& error) {
    // Stored before the event is raised, so that a handler which calls Failure() already finds the
    // text.
    failure_ = error.what();
    Failed(failure_);
  }
}

std::string ApplicationLifetime::GetFirstBootSceneOverride() {
  return RuntimeCommandLine::ValueOf(RuntimeCommandLine::GetCommandLineArgs(), "-FirstBootScene");
}

}  // namespace Ostrel::Nembra::GameCore
