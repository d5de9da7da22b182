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

// The message for players whose game is too old to run.
class ForceUpdateData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<ForceUpdateData>& type);
  std::string Title = "Update Required";
  std::string Message = "Please update to the latest version of the app.";
  std::string ButtonText = "Quit and Update";
  std::string URL = "https://example.com";  // the store's page
  std::string Version;  // the lowest version that may run, such as "1.2.0"; empty: all may
};

// The prompt that tells the player to update: a component anywhere in a template. The player cannot close it.
class IUIForceUpdate : public Component {
 public:
  virtual void Configure(const ForceUpdateData& data, std::function<void()> onQuit) = 0;
};

class UIForceUpdate_EngineUI final : public IUIForceUpdate {
 public:
  static void Describe(TypeBuilder<UIForceUpdate_EngineUI>& type);
  void Configure(const ForceUpdateData& data, std::function<void()> onQuit) override;

 private:
  Ref<Label> TitleText_, MessageText_;  // each may be null
  Ref<Button> UpdateButton_;  // a label on its object or below shows the ButtonText
};

class ForceUpdate final : public Component {
 public:
  static void Describe(TypeBuilder<ForceUpdate>& type);

  void ConfigureFromJSON(const std::string& json);  // members that are missing in the text keep their values
  // `version` is that of the running game; shows the prompt when it is too low.
  void CheckVersion(const SemanticVersion& version);
  void GoToUrl();  // opens the page and quits the game

 private:
  Ref<ForceUpdateData> Data_;
  Ref<SceneObject> UIPrefab_;  // template of the prompt
};

}  // namespace Ostrel::Nembra::Utilities
