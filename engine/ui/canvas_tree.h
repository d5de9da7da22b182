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

// The active objects on a canvas, in drawing order. They are searched again when objects or components are added,
// removed or moved, and laid out again when a size changes. Other frames only turn them into triangles.
class CanvasTree {
 public:
  explicit CanvasTree(Canvas& canvas) : canvas_(canvas) {}

  void RequestLayout() { layoutNeeded_ = true; }
  void Clear();  // forgets everything, but keeps the allocated memory
  void FitScreen();  // scales and places the canvas if the screen has another size
  void Refresh();
  void Draw(Atlas& atlas);

  struct Node {  // its pointers are valid from Refresh to the end of the frame
    Ref<SceneObject> Object;
    RectTransform* Rectangle;
    int Parent, End;  // index of its parent, and the first index that is not below it
    engine::Graphic* Graphic;
    LayoutGroup* Layout;
    CanvasGroup* Group;
    engine::Selectable* Selectable;
    ClipArea* Clip;
    BodyView* Body;
    engine::Canvas* Canvas;  // a canvas inside this one
  };
  const std::vector<Node>& Nodes() const { return nodes_; }

  struct Figures {
    int Layouts = 0;  // how often the canvas was laid out so far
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
  struct Part {  // a part of the canvas between two bodies, or a canvas inside it
    LayeredTriangles Triangles;
    int Order = 0;
  };
  std::deque<Part> parts_;
  std::size_t partsInUse_ = 0;
  std::uint64_t fingerprint_ = 0;
  Vec2 screen_{0};
  Mat4 fromWorld_{1};  // from world units to pixels of the sheet; identity for a canvas on the screen
  bool layoutNeeded_ = true;
  Figures work_;
};

}  // namespace engine
