#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/ui/graphic.h"

namespace engine {

class TextStyle;
struct TextLayout;

enum class TextAlign : std::uint8_t { Left, Centre, Right };
enum class TextAnchor : std::uint8_t { Top, Middle, Bottom };
enum class TextOverflow : std::uint8_t { Show, Ellipsis };

// Text with simple markup: <b>, <br>, <color=#ffbc00>, <size=70%>, <mspace=0.45em>, <sprite="icons/coin">.
class Label final : public Graphic {
 public:
  static void Describe(TypeBuilder<Label>& type);
  Label();
  ~Label() override;

  const std::string& Text() const;
  void SetText(std::string text);
  void SetKey(std::string key);  // shows the text of this key in the player's language, also after it changes

  const Ref<TextStyle>& Style() const { return style_; }
  void SetStyle(Ref<TextStyle> style);  // face, size, line height, outline
  void SetAlign(TextAlign align, TextAnchor anchor);
  void SetWraps(bool on);

  void Draw(Painter& painter) override;
  Vec2 PreferredSize(float width) const override;

 private:
  const TextLayout& Layout(float width) const;

  std::string text_, key_;
  Ref<TextStyle> style_;
  TextAlign align_ = TextAlign::Left;
  TextAnchor anchor_ = TextAnchor::Middle;
  TextOverflow overflow_ = TextOverflow::Show;
  bool wraps_ = true;
  float smallest_ = 0;  // canvas units: text that does not fit shrinks down to this size; 0 keeps its size
  mutable std::unique_ptr<TextLayout> layout_;  // shaped once, until text, style or width change
};

}  // namespace engine
