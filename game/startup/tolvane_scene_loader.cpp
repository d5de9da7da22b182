/*
 * Extends the general scene loader with the loading view as a cover, a popup for another try after
 * a failure, and progress values for SceneHandler_. Requests go on to GameplaySceneLoader, with
 * the complete handler wrapped or supplied where needed. Cover sets the step count to zero,
 * BeginStep raises it and Uncover reports the last step, so a change of scenes has to keep that
 * order.
 */
#include "game/startup/tolvane_scene_loader.h"

#include "engine/log/log.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/startup/splash_screen_popup_prompt.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::SceneManagement {

using UI::UIManager;
using UI::ViewId;

void TolvaneSceneLoader::Describe(TypeBuilder<TolvaneSceneLoader>& type) {
  type.Base<GameplaySceneLoader>().Field("SceneHandler", &TolvaneSceneLoader::SceneHandler_);
}

void TolvaneSceneLoader::LoadAndActivateScene(std::string nextSceneName, bool unloadLoadingScene,
                                              CompleteHandler completeHandler) {
  if (completeHandler) {
    // The caller gets the scene's name on success and the problem's text on failure. Dealing with
    // a failure is then left to him, and no popup appears. The name is copied because
    // nextSceneName is moved away below.
    completeHandler = [name = nextSceneName, tell = std::move(completeHandler)](bool success, const std::string& text) {
      tell(success, success ? name : text);
    };
  } else if (!IsLoading()) {
    // Without a handler the player is offered another try, but only for a request made while
    // nothing else is loading.
    completeHandler = [this, nextSceneName, unloadLoadingScene](bool success, const std::string& problem) {
      if (!success) StartRoutine(OfferToTryAgain(nextSceneName, unloadLoadingScene, problem));
    };
  }
  GameplaySceneLoader::LoadAndActivateScene(std::move(nextSceneName), unloadLoadingScene, std::move(completeHandler));
}

// The parameters are values because the routine outlives the handler that starts it. The new
// request again has no handler, so another failure can bring the popup back.
Routine TolvaneSceneLoader::OfferToTryAgain(std::string sceneName, bool unloadLoadingScene, std::string problem) {
  LogError(problem);
  co_await SplashScreenPopupPrompt::Show(
      {.Message = std::move(problem), .Title = "Notice", .Confirm = texts->Find("Notice_Retry")})
      .Response();
  LoadAndActivateScene(std::move(sceneName), unloadLoadingScene);
}

void TolvaneSceneLoader::LoadSceneAdditively(std::string sceneName, bool setAsActive, CompleteHandler completeHandler) {
  if (!IsLoading() && scenes->IsLoaded(sceneName)) return;
  GameplaySceneLoader::LoadSceneAdditively(std::move(sceneName), setAsActive, std::move(completeHandler));
}

// Null while no UIManager is registered, so each use tests it.
static UIManager* Views() { return ServiceLocator::Find<UIManager>(); }

Routine TolvaneSceneLoader::Cover() {
  // Reset ahead of the early returns, so the progress starts afresh even without views or with the
  // loading view already open.
  loadingStep_ = 0;
  UIManager* const views = Views();
  if (!views) co_return;
  if (views->GetView(ViewId::Loading))
    co_return Log("[LoadingScreen] Skipping loading UIViewEntry.LOADING_UI_VIEW for next scene");
  Log("[LoadingScreen][UIManager] Loading UIViewEntry.LOADING_UI_VIEW for next scene");
  co_await views->LoadView(ViewId::Loading);
}

Routine TolvaneSceneLoader::CleanUp() {
  if (UIManager* const views = Views()) co_await views->RemoveAllLoadedViews();
}

// The next scene may already show a view of its own, so only the loading view is removed.
Routine TolvaneSceneLoader::Uncover() {
  if (UIManager* const views = Views()) views->PopDownTo(ViewId::Loading, true);
  BeginStep("Done");
  co_return;
}

void TolvaneSceneLoader::BeginStep(const std::string& name) {
  SceneHandler_->LoadingSceneAction = name;
  // Counted when a step begins, not when it ends: if LOADING_STEP_COUNT were 5, the second step
  // would show 0.4. The count must match the number of BeginStep calls, including "Done", for the
  // progress to end at 1.
  SceneHandler_->SceneLoadProgress = static_cast<float>(++loadingStep_) / LOADING_STEP_COUNT;
}

}  // namespace Vantor::SceneManagement
