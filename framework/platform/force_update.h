#pragma once
#include <functional>
#include <string>

#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "framework/names.h"
#include "framework/platform/semantic_version.h"

namespace Ostrel::Nembra::Utilities {

// What a player is told whose game is too old to run.
class ForceUpdateData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ForceUpdateData>& type);
  std::string Title = "Update Required";
  std::string Message = "Please update to the latest version of the app.";
  std::string ButtonText = "Quit and Update";
  std::string URL = "https://example.com";  // the store's page
  std::string Version;  // the lowest that may run, such as "1.2.0"; empty: any
};

// The prompt, somewhere in a template. It offers no way to close it.
class IUIForceUpdate : public Component {
 public:
  virtual void Configure(const ForceUpdateData& data, std::function<void()> onQuit) = 0;
};

class UIForceUpdate_EngineUI final : public IUIForceUpdate {
 public:
  static void Describe(TypeBuilder<UIForceUpdate_EngineUI>& type);
  void Configure(const ForceUpdateData& data, std::function<void()> onQuit) override;

 private:
  Ref<Label> TitleText_, MessageText_;  // each may be missing
  Ref<Button> UpdateButton_;  // with a label on it or below
};

class ForceUpdate final : public Component {
 public:
  static void Describe(TypeBuilder<ForceUpdate>& type);

  void ConfigureFromJSON(const std::string& json);  // what the text leaves out stays as it is
  void CheckVersion(const SemanticVersion& version);  // of the running game; shows the prompt when it is too low
  void GoToUrl();  // and quits

 private:
  Ref<ForceUpdateData> Data_;
  Ref<SceneObject> UIPrefab_;  // template of the prompt
};

}  // namespace Ostrel::Nembra::Utilities
