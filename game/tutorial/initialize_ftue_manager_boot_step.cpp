/*
 * Creates the lesson manager once and hands it the collection that a fetched text names. The
 * manager is registered and the overlay loaded before the collection is set, because playing
 * lessons rely on both.
 */
#include "game/tutorial/initialize_ftue_manager_boot_step.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/scenes/scenes.h"
#include "engine/text/text.h"
#include "framework/json/fetch_flag.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::FTUE {

void InitializeFTUEManagerBootStep::Describe(TypeBuilder<InitializeFTUEManagerBootStep>& type) {
  type.Field("Collections", &InitializeFTUEManagerBootStep::Collections_);
}

static void MakeManager() {
  Log("FTUEManager.Awake()");
  SceneObject& object = world->Create("[FTUE Manager]");
  scenes->KeepAcrossScenes(object);
  auto& manager = object.Add<FTUEManager>();
  // The same object is registered under its own type and two interfaces, so users of those need
  // not know the manager.
  Services().Register(&manager);
  Services().Register<Ads::ICurrentLesson>(&manager);
  Services().Register<IOfferedLessons>(&manager);
}

Routine InitializeFTUEManagerBootStep::Run() {
  // A repeated run keeps the existing manager and only chooses the collection again.
  if (!FTUEManager::Find()) {
    MakeManager();
    co_await Services().Resolve<UI::UIManager>().LoadView(UI::ViewId::FtueHighlightOverlay);
  }
  if (Collections_.empty()) co_return;
  const std::string wanted = co_await FetchText("RavAdod-AvailableFTUESequences");
  // Case does not matter: "MAIN" finds "main".
  auto chosen = std::ranges::find_if(Collections_,
                                     [&](const auto& one) { return EqualsIgnoringCase(one->CollectionId, wanted); });
  if (chosen == Collections_.end()) {
    LogError("[FTUE] Could not find collection " + ToLower(wanted) +
             " inside the ftue collection catalog, using default collection instead");
    // The list has a first entry, because an empty one returned above.
    chosen = Collections_.begin();
  }
  Services().Resolve<FTUEManager>().SetFTUECollection(*chosen);
}

}  // namespace Vantor::FTUE
