/*
 * Loads the first scene on top of what is there and runs the configured boot steps strictly in
 * list order, so that a step can build on what the earlier ones have set up. Before a step it
 * looks whether UIManager can be found yet, to open the loading view, and then whether
 * GameCoordinator can, to turn on the progress bar. RunStep returns only after a success, so a
 * failing step holds up all that follow.
 */
#include "game/startup/splash_screen_load_boot_step.h"

#include "engine/log/log.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/boot/coroutine_helper.h"
#include "framework/debug/validation_utilities.h"
#include "framework/objects/service_locator.h"
#include "game/account/session/game_coordinator.h"
#include "game/analytics/ftue_named_step.h"
#include "game/startup/expo_splash_controller.h"
#include "game/startup/splash_screen_popup_prompt.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/try.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

using namespace FTUE;
using UI::UIManager;
using UI::ViewId;

void SplashScreenLoadBootStep::Describe(TypeBuilder<SplashScreenLoadBootStep>& type) {
  type.Field("SceneName", &SplashScreenLoadBootStep::SceneName_)
      .Field("FirstSky", &SplashScreenLoadBootStep::FirstSky_)
      .Field("BootSteps", &SplashScreenLoadBootStep::BootSteps_);
}

void SplashScreenLoadBootStep::CheckContent(const Reader& reader) const {
  std::string message;
  if (!ValidationUtilities::ValidateSceneName(SceneName_, message)) reader.Inside("SceneName").Complain(message);
}

static void LogGraphics() {
  Log("[GraphicAPI] used graphic API : " + (engine::screen ? engine::screen->Device().Version : "none"));
}

Routine SplashScreenLoadBootStep::Run() {
  co_await scenes->LoadAdditively(SceneName_);
  LogGraphics();
  co_await NextFrame();  // the loading picture is seen before the first sky is painted
  renderer->PrepareSky(FirstSky_);
  bool showsProgress = false;
  for (std::size_t i = 0; i < BootSteps_.size(); ++i) {
    // Tried before each step until it succeeds: loadingUI_ stays null while no UIManager is
    // registered or if the loaded view is no LoadingDisplay.
    if (!loadingUI_ && ServiceLocator::Find<UIManager>()) co_await ShowLoadingView();
    const Ref<ScriptableCoroutine> step = BootSteps_[i].LoadNow();
    // A missing step is skipped but keeps its index, so the progress of the other steps does not
    // shift.
    if (!step) {
      LogError(Format("Error, Missing Boot Step: index={0}", i), this);
      continue;
    }
    if (showsProgress) {
      // The value is the share of steps already passed: with 8 steps, index 2 gives 0.25. The loop
      // never reports 1.
      loadingUI_->SetLoadingPercent(static_cast<float>(i) / static_cast<float>(BootSteps_.size()));
      loadingUI_->SetLoadingStepName(step->Name());
      // This comes after the progress is set, so the view behind the splash already shows the
      // right step when it is uncovered. In later rounds the splash is gone and the call returns
      // at once.
      co_await HideSplash();
    } else if (loadingUI_ && ServiceLocator::Find<GameCoordinator>()) {
      // The step of this round still runs without a name or a value on the bar; both begin with
      // the next one.
      showsProgress = true;
      loadingUI_->SetProgressBarEnabled(true);
      FTUENamedStep::SendEvent(FtueStepNames::LoadScreenStart, FtueStepSequenceIds::Loadscreen);
    }
    co_await RunStep(step, i);
  }
  FTUENamedStep::SendEvent(FtueStepNames::LoadScreenComplete, FtueStepSequenceIds::Loadscreen);
  LogGraphics();
}

Routine SplashScreenLoadBootStep::ShowLoadingView() {
  FTUENamedStep::SendEvent(FtueStepNames::FirstOpen, FtueStepSequenceIds::PreLoadscreen);
  Log("[UIManager] LoadViewAsync UIViewEntry.LOADING_UI_VIEW");
  const Ref<UI::UIView> view = co_await ServiceLocator::Find<UIManager>()->LoadView(ViewId::Loading);
  loadingUI_ = dynamic_cast<UI::LoadingDisplay*>(view.Get());
  if (!loadingUI_) co_return;
  FTUENamedStep::SendEvent(FtueStepNames::SplashScreen, FtueStepSequenceIds::PreLoadscreen);
  loadingUI_->SetBackgroundOverlay(false);
  loadingUI_->SetProgressBarEnabled(false);
}

Routine SplashScreenLoadBootStep::HideSplash() {
  const Ref<Expo::ExpoSplashController> splash = scenes->FindAny<Expo::ExpoSplashController>();
  if (!splash) co_return;
  // The splash may finish its appearance before it is told to hide, and it is destroyed only after
  // the hiding has ended, so neither animation is cut off.
  co_await Until([splash] { return !splash->IsShowing(); });
  splash->Hide();
  co_await Until([splash] { return !splash->IsHiding(); });
  Destroy(&splash->Owner());
}

// An exception_ptr gives no access to its exception, so it is thrown again and caught here to read
// its text.
static std::string TextOf(std::exception_ptr error) {
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& known) {
    return known.what();
  }
}

// Each attempt calls Run anew, so a step starts again from its beginning and must bear that after
// a partial run.
Routine SplashScreenLoadBootStep::RunStep(Ref<ScriptableCoroutine> step, std::size_t index) {
  for (;;) {
    std::exception_ptr error;
    // The exception is handed to the callback instead of leaving this routine. The variable is
    // declared inside the loop, so an earlier failure does not count against a new attempt.
    co_await CoroutineHelper::RunSafely(step->Run(), [&error](std::exception_ptr e) { error = e; });
    if (!error) co_return;
    LogException(error, step->Name(), this);
    if (const auto* const server = ServiceLocator::Find<NakamaSystem>(); server && server->HasPlayerChanged()) {
      co_await UI::ShowPlayerHasChanged();  // only a new start helps
      continue;
    }
    // The popup has only the retry button and cannot be tapped away, so the answer is not looked
    // at: the loop goes round again in any case.
    co_await SplashScreenPopupPrompt::Show(
        {.Message = Format("An unexpected error occurred. Loading cannot continue.\n\nCode: '{0}' ({1})\n{2}", index,
                           step->Name(), TextOf(error)),
         .Title = "Notice",
         .Confirm = texts->Find("Notice_Retry")})
        .Response();
  }
}

}  // namespace Vantor
