/*
 * Draws a string, or the translation of a key, as lines of letters and small pictures. Changes to
 * the text or its shaping go through Changed, which drops the kept layouts. Layout and
 * PreferredSize both get their lines from LayoutFor, which keeps the last few results by size.
 * LineStart turns a line number into a baseline position, and Draw places the glyphs from there.
 * Alignment and anchor matter only in LineStart, so a change to them needs no new layout.
 */
#include "engine/ui/label.h"

#include <algorithm>

#include "engine/ui/painter.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/sprite.h"
#include "engine/ui/text/text_style.h"
#include "engine/ui/text/texts.h"

namespace engine {

static constexpr std::pair<std::string_view, TextAlign> AlignNames[] = {
    {"Left", TextAlign::Left}, {"Centre", TextAlign::Centre}, {"Right", TextAlign::Right}};
static EnumNames<TextAlign> NamesOf(TextAlign) { return AlignNames; }
static constexpr std::pair<std::string_view, TextAnchor> AnchorNames[] = {
    {"Top", TextAnchor::Top}, {"Middle", TextAnchor::Middle}, {"Bottom", TextAnchor::Bottom}};
static EnumNames<TextAnchor> NamesOf(TextAnchor) { return AnchorNames; }
static constexpr std::pair<std::string_view, TextOverflow> OverflowNames[] = {{"Show", TextOverflow::Show},
                                                                              {"Ellipsis", TextOverflow::Ellipsis}};
static EnumNames<TextOverflow> NamesOf(TextOverflow) { return OverflowNames; }

void Label::Describe(TypeBuilder<Label>& type) {
  type.Base<Graphic>()
      .Field("Text", &Label::text_)
      .Field("Key", &Label::key_)
      .Field("Style", &Label::style_)
      .Field("Align", &Label::align_)
      .Field("Anchor", &Label::anchor_)
      .Field("Overflow", &Label::overflow_)
      .Field("Wraps", &Label::wraps_)
      .Field("Markup", &Label::markup_)
      .Field("Smallest", &Label::smallest_)
      .Operation("SetText", &Label::SetText);
}

void Label::OnEnable() { Translate(); }

void Label::SetKey(std::string key) {
  key_ = std::move(key);
  Translate();
}

void Label::Translate() {
  if (!key_.empty()) Write(texts->Find(key_));
}

void Label::Changed() {
  shaped_.clear();
  if (Rectangle().TakesPartInLayout()) Rectangle().RequestLayout();
}

void Label::OnRenew(const Component& original) {
  Graphic::OnRenew(original);
  Changed();
}

void Label::SetText(std::string text) {
  // Without this, the next OnEnable or Translate would replace the given text with that of the old
  // key.
  key_.clear();
  Write(std::move(text));
}

void Label::Write(std::string text) {
  if (text == text_) return;
  if (text.empty() != text_.empty()) Rectangle().RequestLayout();  // layout groups leave no space for an empty label
  text_ = std::move(text);
  Changed();
}

void Label::SetStyle(Ref<TextStyle> style) {
  if (style == style_) return;
  style_ = style;
  Changed();
}

void Label::SetAlign(TextAlign align, TextAnchor anchor) {
  align_ = align;
  anchor_ = anchor;
}

void Label::SetWraps(bool on) {
  if (on == wraps_) return;
  wraps_ = on;
  Changed();
}

void Label::SetMarkup(bool on) {
  if (on == markup_) return;
  markup_ = on;
  Changed();
}

const TextLayout& Label::LayoutFor(float width, float height) const {
  for (const Shaped& known : shaped_) {
    if (known.Width == width && known.Height == height) return known.Layout;
  }
  // Keeps at most four sizes; the oldest goes first. Erasing and adding move the entries, so a
  // returned reference holds only until a new size is asked for.
  if (shaped_.size() > 3) shaped_.erase(shaped_.begin());
  Shaped& shaped = shaped_.emplace_back();
  shaped.Width = width;
  shaped.Height = height;
  if (!style_) return shaped.Layout;
  // An ellipsis needs the real width even when the text does not wrap; otherwise 1e9 stands for no
  // limit.
  TextOptions options{.Width = wraps_ || overflow_ == TextOverflow::Ellipsis ? width : 1e9f,
                      .Markup = markup_,
                      .Ellipsis = overflow_ == TextOverflow::Ellipsis};
  shaped.Layout = LayOutText(text_, *style_, options);
  if (smallest_ > 0 && height < 1e9f) {
    const auto fits = [&] { return shaped.Layout.Size.x <= width + 0.5f && shaped.Layout.Size.y <= height + 0.5f; };
    // Shrinks by 7% a step, but not below smallest_. From scale 1 with a style size of 20 and
    // smallest_ 10, the tenth step would give 0.484, so max makes it 0.5; then 0.5 * 20 is no
    // longer above 10 and the loop ends.
    while (!fits() && options.Scale * style_->Size > smallest_) {
      options.Scale = std::max(options.Scale * 0.93f, smallest_ / style_->Size);
      shaped.Layout = LayOutText(text_, *style_, options);
    }
    shaped.Scale = options.Scale;
  }
  return shaped.Layout;
}

const TextLayout& Label::Layout() const {
  const Vec2 size = Rectangle().Size();
  // Height matters only for shrinking; without that, 1e9 lets this call share its entry with
  // PreferredSize at the same width.
  return LayoutFor(size.x, smallest_ > 0 ? size.y : 1e9f);
}

Vec2 Label::PreferredSize(float width) const { return glm::ceil(LayoutFor(width, 1e9f).Size); }

// Needs a style; Draw makes sure of one before it calls.
Vec2 Label::LineStart(std::size_t line) const {
  const TextLayout& layout = Layout();
  const Rect place = Rectangle().Rect();
  const float lineHeight =
      layout.Lines.empty() ? style_->LineHeight : layout.Size.y / static_cast<float>(layout.Lines.size());
  const float scale = lineHeight / style_->LineHeight, size = style_->Size * scale;
  const float ascent = style_->Face ? style_->Face->Ascent() * size : size,
              descent = style_->Face ? style_->Face->Descent() * size : 0;
  const float room = place.Height() - layout.Size.y;
  const float top = place.Max.y - (anchor_ == TextAnchor::Top ? 0 : anchor_ == TextAnchor::Bottom ? room : room / 2);
  // A line past the last counts as empty, with width 0, so an empty text still has a start.
  const float space = place.Width() - (line < layout.Lines.size() ? layout.Lines[line].Width : 0);
  const float left = place.Min.x + (align_ == TextAlign::Left ? 0 : align_ == TextAlign::Right ? space : space / 2);
  // Centres the letters in the height of the line: with a line height of 30, ascent 18 and descent
  // 6, the gap is 3, so the baseline lies 21 below the line's top.
  return {left, top - static_cast<float>(line) * lineHeight - (lineHeight - ascent - descent) / 2 - ascent};
}

void Label::Draw(Painter& painter) {
  if (!style_ || text_.empty()) return;
  const TextLayout& layout = Layout();
  const engine::Colour ink = Tint(painter.Context().Ink);
  const auto eachLetter = [&](auto draw) {
    for (std::size_t i = 0; i < layout.Lines.size(); ++i) {
      // LineStart asks for the same size as Layout above, so it finds the kept entry and `layout`
      // stays valid.
      const Vec2 start = LineStart(i);
      for (std::size_t g = layout.Lines[i].First; g < layout.Lines[i].End; ++g) {
        draw(layout.Glyphs[g], start + layout.Glyphs[g].Pen);
      }
    }
  };
  if (style_->Outline > 0) {  // first all outlines, so that none covers a letter
    eachLetter([&](const TextLayout::Glyph& g, Vec2 pen) {
      if (!g.Sprite) {
        painter.Letter(*g.Face, g.Index, g.Size, pen, style_->Outline, style_->OutlineColour.WithAlpha(ink.A));
      }
    });
  }
  eachLetter([&](const TextLayout::Glyph& g, Vec2 pen) {
    if (g.Sprite) {
      // Scales the picture to the glyph's advance, keeps its proportions and centres it 0.36 of
      // the size above the baseline. It takes only the alpha of the ink, not its colour.
      const Vec2 own = g.Sprite->Size(), size = own * (g.Advance / std::max(own.x, 1.f));
      g.Sprite->Draw(painter, Rect::At(pen + Vec2(0, g.Size * 0.36f - size.y / 2), size), {1, 1, 1, ink.A});
    } else {
      painter.Letter(*g.Face, g.Index, g.Size, pen, 0, g.Colour ? g.Colour->WithAlpha(g.Colour->A * ink.A) : ink);
    }
  });
}

}  // namespace engine
