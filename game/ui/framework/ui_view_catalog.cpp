/*
 * Keeps the rows that say how each view is made and stacked, and finds them by id. Lookups and
 * template changes go to the first row with the id, and the content check reports any row that
 * this rule would hide.
 */
#include "game/ui/framework/ui_view_catalog.h"

#include <algorithm>

#include "engine/text/format.h"
#include "game/ui/framework/ui_view.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::UI {

void UIViewEntry::Describe(TypeBuilder<UIViewEntry>& type) {
  type.Field("UIViewId", &UIViewEntry::UIViewId)
      .Field("ViewMode", &UIViewEntry::ViewMode)
      .Field("Prefab", &UIViewEntry::Prefab)
      .Field("FillsWindow", &UIViewEntry::FillsWindow);
}

void UIViewCatalog::Describe(TypeBuilder<UIViewCatalog>& type) {
  type.Field("Views", &UIViewCatalog::Views_).Field("InitialViewId", &UIViewCatalog::InitialViewId_);
}

void UIViewCatalog::CheckContent(const Reader& reader) const {
  for (const UIViewEntry& entry : Views_) {
    // Find returns the first match, so any other row is a duplicate: with one id in rows 2 and 5,
    // Find gives row 2 and the complaint comes at row 5.
    if (Find(entry.UIViewId) != &entry) reader.Complain(Format("a second row for {0}", entry.UIViewId));
    // A row without a template passes, as SetTemplate can still supply one.
    if (entry.Prefab && !entry.Prefab->Find<UIView>()) {
      reader.Complain(Format("the template of {0} carries no view", entry.UIViewId));
    }
  }
}

const UIViewEntry* UIViewCatalog::Find(ViewId id) const {
  const auto found = std::ranges::find(Views_, id, &UIViewEntry::UIViewId);
  // Points into Views_, so it holds only as long as that vector is not resized or replaced.
  return found == Views_.end() ? nullptr : &*found;
}

void UIViewCatalog::SetTemplate(ViewId id, Ref<SceneObject> prefab) {
  const auto found = std::ranges::find(Views_, id, &UIViewEntry::UIViewId);
  if (found != Views_.end()) found->Prefab = prefab;
}

}  // namespace Vantor::UI
