#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Something that happens while an effect, or one of its stages, plays: a shake, a zoom, a turn.
class FXExtension : public Component {
 public:
  virtual void Play() {}
  virtual void Stop() {}
};

// The extensions of one effect or stage, started and stopped together in their order.
class FXExtensionCollection {
 public:
  void GatherFXExtensions(const SceneObject& object);  // finds the extensions on this object
  void PlayExtensions() const;
  void StopExtensions() const;

 private:
  std::vector<Ref<FXExtension>> extensions_;
};

}  // namespace Ostrel::Nembra::GameCore
