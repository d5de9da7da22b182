#pragma once
#include <string>

#include "engine/ui/graphic.h"
#include "engine/ui/pointer.h"

namespace engine {

class Label;

// Lets the mouse mark a part of a label's text, which Ctrl+C then copies. Belongs on an object behind the label, with
// the same rectangle.
class TextSelection final : public Graphic, public IDragHandler, public ISelectHandler {
 public:
  static void Describe(TypeBuilder<TextSelection>& type);

  void SetLabel(Ref<Label> label) { label_ = label; }
  std::string Text() const;  // the marked part, without tags

  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnDeselect(const PointerEvent&) override { begin_ = end_ = 0; }
  void OnLateUpdate() override;
  void Draw(Painter& painter) override;

 private:
  float LineHeight() const;
  std::size_t LetterAt(Vec2 screenPoint) const;

  Ref<Label> label_;
  std::size_t begin_ = 0, end_ = 0;  // letters between which the mouse has moved; end_ may be the smaller one
};

}  // namespace engine
