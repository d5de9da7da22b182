/*
 * Marks part of a label's text by dragging, draws the mark and copies it on Ctrl+C. Both ends are
 * glyph indices into the label's layout: dragging sets them through LetterAt, Draw turns them into
 * one rectangle per line, and Text turns them into byte offsets. Equal ends mean that nothing is
 * marked. As the drag may run backwards, readers put the ends in order first.
 */
#include "engine/ui/text_selection.h"

#include <SDL_clipboard.h>

#include <algorithm>

#include "engine/input/keyboard.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "engine/ui/painter.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text/markup.h"
#include "engine/ui/text/text_style.h"

namespace engine {

static constexpr float BelowBaseline = 0.3f;  // share of the line's height

void TextSelection::Describe(TypeBuilder<TextSelection>& type) {
  type.Base<Graphic>().Field("Label", &TextSelection::label_);
}

float TextSelection::LineHeight() const {
  const TextLayout& layout = label_->Layout();
  // The layout's height is shared evenly among its lines; max avoids dividing by zero when there
  // are none.
  return layout.Size.y / static_cast<float>(std::max<std::size_t>(layout.Lines.size(), 1));
}

std::size_t TextSelection::LetterAt(Vec2 screenPoint) const {
  const TextLayout& layout = label_->Layout();
  if (layout.Lines.empty()) return 0;
  const Vec2 point = label_->Rectangle().LocalPoint(screenPoint);
  // y falls from line to line, and a line reaches 0.3 of its height below its baseline: 13.2 units
  // for a height of 44. Points above or below the text get the first or last line.
  std::size_t line = 0;
  while (line + 1 < layout.Lines.size() && point.y < label_->LineStart(line).y - BelowBaseline * LineHeight()) ++line;
  const float x = point.x - label_->LineStart(line).x;
  std::size_t letter = layout.Lines[line].First;
  // The middle of a glyph decides. With its pen at 20 and an advance of 10, x = 24 gives the place
  // before it and x = 26 the place behind it.
  while (letter < layout.Lines[line].End && layout.Glyphs[letter].Pen.x + layout.Glyphs[letter].Advance / 2 < x)
    ++letter;
  return letter;
}

std::string TextSelection::Text() const {
  const auto& letters = label_->Layout().Glyphs;
  // Clusters count bytes without tags, so the tags must be taken out before cutting. An end behind
  // the last glyph means the end of the text.
  const std::string text = ParseMarkup(label_->Text(), label_->Style()->Size).Text;
  const auto at = [&](std::size_t letter) { return letter < letters.size() ? letters[letter].Cluster : text.size(); };
  const auto [first, end] = std::minmax(begin_, end_);
  return text.substr(at(first), at(end) - at(first));
}

void TextSelection::OnBeginDrag(const PointerEvent& event) {
  ui->Select(&Owner());
  begin_ = LetterAt(event.Pressed);
}

void TextSelection::OnDrag(const PointerEvent& event) { end_ = LetterAt(event.Position); }

void TextSelection::OnLateUpdate() {
  // Without a marked part the clipboard keeps what it has.
  if (begin_ == end_ || !keyboard) return;
  for (const KeyStroke& stroke : keyboard->Strokes()) {
    if (stroke.Ctrl && stroke.Key == Key::C) SDL_SetClipboardText(Text().c_str());
  }
}

void TextSelection::Draw(Painter& painter) {
  if (begin_ == end_) return;
  const TextLayout& layout = label_->Layout();
  const auto [from, to] = std::minmax(begin_, end_);
  // Carries points from the label's space to this object's by matching the lower left corners,
  // which holds while both have the same rectangle.
  const Vec2 toLabel = Rectangle().Rect().Min - label_->Rectangle().Rect().Min;
  for (std::size_t i = 0; i < layout.Lines.size(); ++i) {
    // Cuts the marked range to this line: 3 to 12 on a line of glyphs 0 to 8 leaves 3 to 8.
    const std::size_t first = std::max(layout.Lines[i].First, from), end = std::min(layout.Lines[i].End, to);
    if (first >= end) continue;
    const Vec2 low = label_->LineStart(i) + toLabel - Vec2(0, BelowBaseline * LineHeight());
    const TextLayout::Glyph& last = layout.Glyphs[end - 1];
    painter.Plain({low + Vec2(layout.Glyphs[first].Pen.x, 0), low + Vec2(last.Pen.x + last.Advance, LineHeight())},
                  Colour());
  }
}

}  // namespace engine
