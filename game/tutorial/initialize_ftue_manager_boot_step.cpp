#include "game/tutorial/initialize_ftue_manager_boot_step.h"

#include <algorithm>

#include "engine/scenes/scenes.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "services/live/satori_system.h"

namespace Vantor::FTUE {

void InitializeFTUEManagerBootStep::Describe(TypeBuilder<InitializeFTUEManagerBootStep>& type) {
  type.Field("Collections", &InitializeFTUEManagerBootStep::Collections_);
}

static std::string NameOfLiveCollection() {
  const SatoriSystem* const live = SatoriSystem::Current();
  const std::string* const flag = live ? Lookup(live->Flags(), "RavAdod-AvailableFTUESequences") : nullptr;
  std::string name = flag ? *flag : "";
  std::erase(name, '"');  // it is JSON
  return name;
}

Routine InitializeFTUEManagerBootStep::Run() {
  SceneObject& object = world->Create("[FTUE Manager]");
  scenes->KeepAcrossScenes(object);
  auto& manager = object.Add<FTUEManager>();
  Services().Register(&manager);
  Services().Register<Ads::ICurrentLesson>(&manager);
  Services().Register<IOfferedLessons>(&manager);
  Services().Resolve<UI::UIManager>().LoadView(UI::ViewId::FtueHighlightOverlay);

  const std::string wanted = NameOfLiveCollection();
  const auto named =
      std::ranges::find_if(Collections_, [&](const auto& one) { return one && one->CollectionId == wanted; });
  if (!Collections_.empty()) manager.SetFTUECollection(named == Collections_.end() ? Collections_.front() : *named);
  co_return;
}

}  // namespace Vantor::FTUE
