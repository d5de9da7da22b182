#pragma once
#include <string_view>
#include <vector>

#include "engine/objects/component.h"
#include "framework/objects/try_find.h"
#include "game/track/themes/theme_lighting_config.h"

namespace Ostrel::Nembra::RunnerMode {

class LightingSystemsCollectionAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<LightingSystemsCollectionAsset>& type) {
    type.Field("Systems", &LightingSystemsCollectionAsset::Systems);
  }
  std::vector<std::unique_ptr<IEnvironmentLightingSubsystem>> Systems;
};

// Updates the lighting systems of a scene, which follow the theme of the road. Without an enabled system it changes
// neither fog nor light.
class AbstractLightingSystemsManager : public Component {
 public:
  static void Describe(TypeBuilder<AbstractLightingSystemsManager>& type);

  // The caller owns the subsystems and must remove them before destroying them.
  virtual void AddExtensions(const std::vector<IEnvironmentLightingSubsystem*>& subsystems);
  virtual void AddExtension(IEnvironmentLightingSubsystem& subsystem);
  virtual void RemoveExtension(IEnvironmentLightingSubsystem& subsystem);
  template <class T>
  T* GetExtension() const {  // the first extension of that class, or null
    return TryFind<T>(extensions_);
  }
  template <class T>
  void SetExtensionEnabled(bool enable) {
    for (IEnvironmentLightingSubsystem* const subsystem : extensions_) {
      if (!dynamic_cast<T*>(subsystem) || subsystem->IsEnabled() == enable) continue;
      enable ? subsystem->Enable() : subsystem->Disable();
    }
  }
  virtual void OnThemeTransition(const Ref<SegmentTheme>& newTheme);
  virtual void SubscribeToThemeTransitions();  // does nothing until there is a road; called again in each frame
  virtual void UnsubscribeFromThemeTransitions();

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  // Writes to the log if compiled with LIGHTING_DEBUG_LOGGING.
  static void VerboseLog(std::string_view text);

  Ref<LightingSystemsCollectionAsset> StartingSystems_;
  std::vector<IEnvironmentLightingSubsystem*> extensions_;
  const void* heard_ = nullptr;  // address of the road to whose events this object has subscribed; only compared
};

}  // namespace Ostrel::Nembra::RunnerMode
