#pragma once
#include <string>

#include "framework/boot/scriptable_coroutine.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Base of steps that load a scene. One of them loads an application's first scene.
class LoadSceneBootStep : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<LoadSceneBootStep>& type);
  void CheckContent(const Reader& reader) const;
  const std::string& SceneName() const { return SceneName_; }
  void SetSceneName(std::string name) { SceneName_ = std::move(name); }

 private:
  std::string SceneName_;  // the scene to load
};

// Loads the scene beside the others and makes it the active one.
class EngineLoadSceneBootStep final : public LoadSceneBootStep {
 public:
  Routine Run() override;
};

}  // namespace Ostrel::Nembra::GameCore
