#pragma once
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace engine {
class LineLayout;
class RectTransform;
class ScrollView;
}  // namespace engine

namespace Vantor::UI {

// A row of equally wide items that always comes to rest with one of them in the middle.
class GalleryScrollView final : public Component {
 public:
  static void Describe(TypeBuilder<GalleryScrollView>& type);

  SceneObject* CurrentSelection() const { return currentSelection_.Get(); }  // null while the row moves
  Event<SceneObject*> OnSnapToItem;

  // Both throw InvalidArgument if the object is not in the gallery.
  void SetSelection(SceneObject& listObject, bool jumpToSelection);  // `jumpToSelection`: at once instead of scrolling
  void CenterGalleryOn(SceneObject& listObject);
  void Clear();  // destroys all items
  void StartSnappingCoroutine(int targetSiblingIndex);
  float ItemWidthPlusSpacing() const;

  void OnUpdate() override;

 private:
  Routine SnapTo(int index);
  bool Holds(const SceneObject& object) const;
  void Choose(SceneObject& item);

  Ref<ScrollView> ScrollRect_;
  float VelocityThreshold_ = 100;  // canvas units a second; below this speed the row snaps to the nearest item
  float SnappingForce_ = 100;  // acceleration of the snapping
  Ref<RectTransform> Content_;  // holds the items
  Ref<LineLayout> LayoutGroup_;  // the layout of Content
  Ref<RectTransform> ListItem_;  // any item, because all have its width
  RoutineHandle SnapToTarget_;
  Ref<SceneObject> currentSelection_;
};

}  // namespace Vantor::UI
