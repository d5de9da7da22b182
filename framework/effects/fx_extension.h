#pragma once
#include <string_view>
#include <vector>

#include "engine/objects/component.h"
#include "engine/objects/scene_object.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Something that happens while an effect, or one of its stages, plays: a shake, a zoom, a turn.
class FXExtension : public Component {
 public:
  virtual void Play() {}
  virtual void Stop() {}
};

struct FXExtensionType {
  const TypeInfo* Type = nullptr;
  std::string_view Name() const { return Type ? std::string_view(Type->Name) : std::string_view(); }
};

// The extensions of one effect or stage, started and stopped together in their order.
class FXExtensionCollection {
 public:
  // For tools: they choose a type, and add an extension of it to the object of the latest refresh.
  FXExtensionType Selected;
  void RefreshCollection(SceneObject& object);
  void AddExtension();
  bool SelectedExtensionIsDuplicate();  // whether the object has one already

  void GatherFXExtensions(const SceneObject& object);  // finds the extensions on this object
  void PlayExtensions() const;
  void StopExtensions() const;

 private:
  std::vector<Ref<FXExtension>> extensions_;
  Ref<SceneObject> object_;  // of the latest refresh
};

}  // namespace Ostrel::Nembra::GameCore
