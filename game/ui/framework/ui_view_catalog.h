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
  bool FillsWindow = false;  // a page that leaves no room beside it, however wide the window

  static void Describe(TypeBuilder<UIViewEntry>& type);
};

// Says of each view what it is made from and where it goes.
class UIViewCatalog final : public DataAsset {
 public:
  static void Describe(TypeBuilder<UIViewCatalog>& type);
  void CheckContent(const Reader& reader) const;

  const UIViewEntry* Find(ViewId id) const;  // null when it has no row; the first of two rows counts
  void SetTemplate(ViewId id, Ref<SceneObject> prefab);  // of a row that has none
  const std::vector<UIViewEntry>& Views() const { return Views_; }
  ViewId InitialViewId() const { return InitialViewId_; }

 private:
  std::vector<UIViewEntry> Views_;
  ViewId InitialViewId_{};  // what the player sees first; NONE for nothing
};

}  // namespace Vantor::UI
