#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/ui/graphic.h"
#include "engine/ui/text/text_layout.h"

namespace engine {

class TextStyle;

enum class TextAlign : std::uint8_t { Left, Centre, Right };
enum class TextAnchor : std::uint8_t { Top, Middle, Bottom };
enum class TextOverflow : std::uint8_t { Show, Ellipsis };

// Text with simple markup: <b>, <br>, <color=#ffbc00>, <size=70%>, <mspace=0.45em>, <sprite="icons/coin">.
class Label final : public Graphic {
 public:
  static void Describe(TypeBuilder<Label>& type);

  const std::string& Text() const { return text_; }
  void SetText(std::string text);
  // Shows the text of this key in the player's language; an unknown key shows "no translation".
  void SetKey(std::string key);
  void Translate();  // shows its key's text again, in the current language

  const Ref<TextStyle>& Style() const { return style_; }
  void SetStyle(Ref<TextStyle> style);  // face, size, line height, outline
  void SetAlign(TextAlign align, TextAnchor anchor);
  void SetWraps(bool on);  // false: lines end only at line feeds

  void SetMarkup(bool on);  // false: tags are shown as they are written, as for text that players have typed

  const TextLayout& Layout() const;  // the text's lines in the current rectangle
  Vec2 LineStart(std::size_t line) const;  // start of the baseline, in canvas units from the pivot

  void OnEnable() override;
  void OnRenew(const Component& original) override;
  void Draw(Painter& painter) override;
  Vec2 PreferredSize(float width) const override;
  bool Empty() const override { return text_.empty(); }

 private:
  void Write(std::string text);
  void Changed();
  const TextLayout& LayoutFor(float width, float height) const;

  std::string text_, key_;
  Ref<TextStyle> style_;
  TextAlign align_ = TextAlign::Left;
  TextAnchor anchor_ = TextAnchor::Middle;
  TextOverflow overflow_ = TextOverflow::Show;
  bool wraps_ = true, markup_ = true;
  float smallest_ = 0;  // canvas units: text that does not fit shrinks, at most to this size; 0: it never shrinks

  // The layout for each size asked for, kept until text or style change.
  struct Shaped {
    float Width = -1, Height = -1, Scale = 1;
    TextLayout Layout;
  };
  mutable std::vector<Shaped> shaped_;
};

}  // namespace engine
