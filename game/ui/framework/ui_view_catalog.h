#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "game/ui/framework/ui_view_role.h"

namespace Vantor::UI {

enum class ViewId : std::uint8_t;

struct UIViewEntry {
  ViewId UIViewId{};
  UIViewRole ViewMode = UIViewRole::Secondary;
  Ref<SceneObject> Prefab;  // copied to make the view; its root carries the UIView
  bool FillsWindow = false;  // for pages that never leave the scene visible beside them

  static void Describe(TypeBuilder<UIViewEntry>& type);
};

// The template and the role of each view.
class UIViewCatalog final : public DataAsset {
 public:
  static void Describe(TypeBuilder<UIViewCatalog>& type);
  void CheckContent(const Reader& reader) const;

  const UIViewEntry* Find(ViewId id) const;  // null if no row has this id; of two rows the first counts
  void SetTemplate(ViewId id, Ref<SceneObject> prefab);  // sets the template of a row that has none
  const std::vector<UIViewEntry>& Views() const { return Views_; }
  ViewId InitialViewId() const { return InitialViewId_; }

 private:
  std::vector<UIViewEntry> Views_;
  ViewId InitialViewId_{};  // the first view that the player sees; None for no view
};

}  // namespace Vantor::UI
