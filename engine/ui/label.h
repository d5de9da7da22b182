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
  void SetKey(std::string key);  // shows the text of this key in the player's language
  void Translate();  // into the language that is spoken now

  const Ref<TextStyle>& Style() const { return style_; }
  void SetStyle(Ref<TextStyle> style);  // face, size, line height, outline
  void SetAlign(TextAlign align, TextAnchor anchor);
  void SetWraps(bool on);

  void SetMarkup(bool on);  // off: tags are shown as they are written, as in what players type

  const TextLayout& Layout() const;  // as it is shown now
  Vec2 LineStart(std::size_t line) const;  // on its baseline, from the pivot

  void OnEnable() override;
  void OnRenew(const Component& original) override;
  void Draw(Painter& painter) override;
  Vec2 PreferredSize(float width) const override;
  bool Empty() const override { return text_.empty(); }

 private:
  void Changed();
  const TextLayout& LayoutFor(float width, float height) const;

  std::string text_, key_;
  Ref<TextStyle> style_;
  TextAlign align_ = TextAlign::Left;
  TextAnchor anchor_ = TextAnchor::Middle;
  TextOverflow overflow_ = TextOverflow::Show;
  bool wraps_ = true, markup_ = true;
  float smallest_ = 0;  // canvas units: text that does not fit shrinks down to this size; 0 keeps its size

  // Shaped once for each width, until text or style change.
  struct Shaped {
    float Width = -1, Height = -1, Scale = 1;
    TextLayout Layout;
  };
  mutable std::vector<Shaped> shaped_;
};

}  // namespace engine
