#include "framework/effects/fx_extension.h"

#include "engine/objects/scene_object.h"

namespace Ostrel::Nembra::GameCore {

void FXExtensionCollection::GatherFXExtensions(const SceneObject& object) {
  extensions_.clear();
  for (Component* component : object.Components()) {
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
