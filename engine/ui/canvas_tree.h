#pragma once
#include <cstdint>
#include <deque>
#include <vector>

#include "engine/objects/object.h"
#include "engine/ui/layered_triangles.h"
#include "engine/ui/painter.h"

namespace engine {

class BodyView;
class Canvas;
class CanvasGroup;
class ClipArea;
class Graphic;
class LayoutGroup;
class RectTransform;
class SceneObject;
class Selectable;

// All that is active on a canvas, in the order in which it is drawn. Found anew when objects or components come, go or
// change places; laid out anew when a size changes; otherwise a frame only turns it into triangles.
class CanvasTree {
 public:
  explicit CanvasTree(Canvas& canvas) : canvas_(canvas) {}

  void MarkLayout() { layoutNeeded_ = true; }
  void Clear();  // forgets all nodes but keeps their memory
  void FitScreen();  // scales and places the canvas if the screen has another size
  void Refresh();
  void Draw(Atlas& atlas);

  struct Node {  // its pointers are good from Refresh to the end of that frame
    Ref<SceneObject> Object;
    RectTransform* Rectangle;
    int Parent, End;  // its parent's index, and the first index that does not lie below it
    engine::Graphic* Graphic;
    LayoutGroup* Layout;
    CanvasGroup* Group;
    engine::Selectable* Selectable;
    ClipArea* Clip;
    BodyView* Body;
    engine::Canvas* Canvas;  // one inside this one
  };
  const std::vector<Node>& Nodes() const { return nodes_; }

  struct Figures {
    int Layouts = 0;  // so far
  };
  const Figures& Work() const { return work_; }

 private:
  std::uint64_t Fingerprint(const SceneObject& object) const;
  void Gather(SceneObject& object, int parent);
  void LayOut();
  void DrawRange(int first, int end, Atlas& atlas, int order);
  LayeredTriangles& NextPart(int order);

  Canvas& canvas_;
  std::vector<Node> nodes_;
  std::vector<PaintContext> contexts_;
  struct Part {  // of the canvas: between bodies, or a canvas of its own
    LayeredTriangles Triangles;
    int Order = 0;
  };
  std::deque<Part> parts_;
  std::size_t partsInUse_ = 0;
  std::uint64_t fingerprint_ = 0;
  Vec2 screen_{0};
  Mat4 fromWorld_{1};  // to the sheet in pixels; screens are their own world
  bool layoutNeeded_ = true;
  Figures work_;
};

}  // namespace engine
