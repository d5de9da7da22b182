/*
 * Splits tagged text into plain text and spans that say how its pieces look. Run copies what lies
 * between tags and hands the inside of the brackets to Apply, which changes the current look.
 * Before a change, Close gives the text gathered so far the old look, so the spans follow one
 * another without gaps. Former values wait on one stack per property, so tags may be closed in
 * another order than they were opened.
 */
#include "engine/ui/text/markup.h"

#include <charconv>
#include <cmath>

namespace engine {

namespace {

constexpr std::string_view PictureMark = "\xEF\xBF\xBC";  // the character that stands for an object in text

std::optional<float> NumberIn(std::string_view text) {  // ignores the unit behind the number
  float value = 0;
  // from_chars also reads "inf" and "nan". They count as no number here, so such a tag stays text.
  const bool read = std::from_chars(text.data(), text.data() + text.size(), value).ec == std::errc();
  return read && std::isfinite(value) ? std::optional(value) : std::nullopt;
}

std::string_view WithoutQuotes(std::string_view text) {
  return text.size() >= 2 && text.front() == '"' && text.back() == '"' ? text.substr(1, text.size() - 2) : text;
}

class Parser {
 public:
  Parser(std::string_view text, float size) : source_(text), size_(size) {}

  MarkedText Run() {
    while (at_ < source_.size()) {
      const std::size_t open = source_.find('<', at_);
      marked_.Text += source_.substr(at_, open - at_);
      if (open == std::string_view::npos) break;
      const std::size_t close = source_.find('>', open);
      if (close != std::string_view::npos && Apply(source_.substr(open + 1, close - open - 1))) {
        at_ = close + 1;
      } else {
        // Just the bracket becomes text, and the search goes on right behind it, so a real tag
        // before the same closing bracket is still found.
        marked_.Text += '<';
        at_ = open + 1;
      }
    }
    Close();
    return std::move(marked_);
  }

 private:
  void Close() {  // gives the text since the last tag the current look
    TextSpan span = now_;
    span.Begin = begin_;
    span.End = begin_ = marked_.Text.size();
    // Two tags side by side have no text between them and leave no empty span.
    if (span.End > span.Begin) marked_.Spans.push_back(std::move(span));
  }

  // Changes one property of the look, and remembers the former value for the closing tag.
  template <class T>
  bool Set(T TextSpan::*property, std::vector<T>& former, T value) {
    Close();
    former.push_back(now_.*property);
    now_.*property = std::move(value);
    return true;
  }
  template <class T>
  bool End(T TextSpan::*property, std::vector<T>& former) {
    Close();
    // A closing tag without an opening one changes nothing but counts as applied, so it vanishes
    // from the text.
    if (former.empty()) return true;
    now_.*property = std::move(former.back());
    former.pop_back();
    return true;
  }

  bool Apply(std::string_view tag) {
    const std::size_t equals = tag.find('=');
    const std::string_view name = tag.substr(0, equals);
    const std::string_view value = equals == std::string_view::npos ? "" : WithoutQuotes(tag.substr(equals + 1));
    if (tag == "br") return marked_.Text += '\n', true;
    if (tag == "b") return Set(&TextSpan::Bold, bold_, true);
    if (tag == "/b") return End(&TextSpan::Bold, bold_);
    if (tag == "/color") return End(&TextSpan::Colour, colours_);
    if (tag == "/size") return End(&TextSpan::Scale, scales_);
    if (tag == "/mspace") return End(&TextSpan::Cell, cells_);
    if (name == "color") {
      const auto colour = Colour::Parse(value);
      return colour && Set(&TextSpan::Colour, colours_, std::optional(*colour));
    }
    if (name == "size") {
      const auto number = NumberIn(value);
      // With a style size of 32, 70% gives a scale of 0.7 and a bare 24 gives 0.75. Nested sizes
      // replace each other and do not multiply.
      return number && Set(&TextSpan::Scale, scales_, *number / (value.ends_with('%') ? 100 : size_));
    }
    if (name == "mspace") {
      const auto number = NumberIn(value);
      return number && Set(&TextSpan::Cell, cells_, *number / (value.ends_with("em") ? 1 : size_));
    }
    if ((name == "sprite" || name == "sprite index") && !value.empty()) {
      // The mark needs a span of its own: the first Close ends the text before it, the second
      // stores the mark with the sprite's name.
      Close();
      now_.Sprite = value;
      marked_.Text += PictureMark;
      Close();
      now_.Sprite.clear();
      return true;
    }
    return false;
  }

  std::string_view source_;
  float size_;
  std::size_t at_ = 0, begin_ = 0;
  MarkedText marked_;
  TextSpan now_;
  std::vector<bool> bold_;
  std::vector<std::optional<Colour>> colours_;
  std::vector<float> scales_, cells_;
};

}  // namespace

MarkedText ParseMarkup(std::string_view text, float size) { return Parser(text, size).Run(); }

}  // namespace engine
