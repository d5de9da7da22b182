/*
 * Collects the FXExtension components of one object and plays or stops them together. An effect
 * calls GatherFXExtensions and later the two loops; tools go through RefreshCollection, which also
 * remembers the object that AddExtension and the duplicate test need.
 */
#include "framework/effects/fx_extension.h"

#include <algorithm>

namespace Ostrel::Nembra::GameCore {

void FXExtensionCollection::RefreshCollection(SceneObject& object) {
  object_ = &object;
  GatherFXExtensions(object);
}
void FXExtensionCollection::AddExtension() {
  if (!object_ || !Selected.Type) return;
  object_->Add(*Selected.Type);
  RefreshCollection(*object_);
}
bool FXExtensionCollection::SelectedExtensionIsDuplicate() {
  if (!object_ || !Selected.Type) return false;
  // Gathers again, since components may have changed since the latest refresh.
  RefreshCollection(*object_);
  return std::ranges::any_of(extensions_, [this](const auto& known) { return Selected.Type->Self(*known) != nullptr; });
}

void FXExtensionCollection::GatherFXExtensions(const SceneObject& object) {
  extensions_.clear();
  for (Component* component : object.Components()) {
    // A destroyed component can still be in the object's list.
    if (component->Destroyed()) continue;
    if (auto* extension = As<FXExtension>(*component)) extensions_.emplace_back(extension);
  }
}
void FXExtensionCollection::PlayExtensions() const {
  for (const auto& extension : extensions_) {
    if (extension) extension->Play();
  }
}
void FXExtensionCollection::StopExtensions() const {
  for (const auto& extension : extensions_) {
    if (extension) extension->Stop();
  }
}

}  // namespace Ostrel::Nembra::GameCore
