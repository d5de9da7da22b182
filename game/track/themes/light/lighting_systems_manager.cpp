/*
 * Keeps a list of lighting subsystems and passes frame updates and theme changes of the road on to
 * those that are enabled. OnCreate fills the list from the asset, and AddExtension lets other code
 * extend it later. The subscription to the road is tried at creation and again after each update,
 * so a road that appears late or is replaced by another is still picked up.
 */
#include "game/track/themes/light/lighting_systems_manager.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/track/follow_lands.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

void AbstractLightingSystemsManager::Describe(TypeBuilder<AbstractLightingSystemsManager>& type) {
  type.Field("StartingSystems", &AbstractLightingSystemsManager::StartingSystems_);
}

void AbstractLightingSystemsManager::OnCreate() {
  if (StartingSystems_) {
    for (const auto& subsystem : StartingSystems_->Systems) {
      // Empty entries are skipped. The list takes plain pointers, while the asset keeps ownership
      // through its unique_ptrs.
      if (subsystem) AddExtension(*subsystem);
    }
  }
  SubscribeToThemeTransitions();
}

void AbstractLightingSystemsManager::AddExtensions(const std::vector<IEnvironmentLightingSubsystem*>& subsystems) {
  for (IEnvironmentLightingSubsystem* const subsystem : subsystems) AddExtension(*subsystem);
}

void AbstractLightingSystemsManager::AddExtension(IEnvironmentLightingSubsystem& subsystem) {
  // A subsystem that is already listed is neither started again nor updated twice in a frame.
  if (std::ranges::find(extensions_, &subsystem) != extensions_.end()) return;
  extensions_.push_back(&subsystem);
  if (subsystem.IsEnabled()) subsystem.Start();
}

void AbstractLightingSystemsManager::RemoveExtension(IEnvironmentLightingSubsystem& subsystem) {
  std::erase(extensions_, &subsystem);
}

void AbstractLightingSystemsManager::OnUpdate() {
  for (std::size_t i = 0; i < extensions_.size(); ++i) {  // an index, because systems may add or remove others
    if (extensions_[i]->IsEnabled()) extensions_[i]->Update();
  }
  SubscribeToThemeTransitions();
}

void AbstractLightingSystemsManager::VerboseLog([[maybe_unused]] std::string_view text) {
#ifdef LIGHTING_DEBUG_LOGGING
  Log(Format("[LightingSystemsManager] {0}", text));
#endif
}

void AbstractLightingSystemsManager::OnThemeTransition(const Ref<SegmentTheme>& newTheme) {
  VerboseLog(newTheme ? newTheme->Name() : "no theme");
  // Counts by index for the same reason as OnUpdate: an addition during the loop may reallocate
  // the vector and invalidate iterators.
  for (std::size_t i = 0; i < extensions_.size(); ++i) {
    if (extensions_[i]->IsEnabled()) extensions_[i]->OnThemeTransition(newTheme);
  }
}

void AbstractLightingSystemsManager::OnDestroy() {
  for (IEnvironmentLightingSubsystem* const subsystem : extensions_) subsystem->ReleaseMemory();
}

void AbstractLightingSystemsManager::SubscribeToThemeTransitions() {
  TrackSystem* const road = RoadOfTheRun();
  // Without the comparison, the call in each frame would add another handler, and one transition
  // would reach the subsystems many times.
  if (!road || heard_ == road) return;
  heard_ = road;
  road->OnThemeTransitioned.Add(this, [this](Ref<SegmentTheme> theme) { OnThemeTransition(theme); });
}

void AbstractLightingSystemsManager::UnsubscribeFromThemeTransitions() {
  if (TrackSystem* const road = RoadOfTheRun()) road->OnThemeTransitioned.RemoveOwner(this);
  // With the address cleared, the next SubscribeToThemeTransitions call takes up the same road
  // again instead of returning early.
  heard_ = nullptr;
}

}  // namespace Ostrel::Nembra::RunnerMode
