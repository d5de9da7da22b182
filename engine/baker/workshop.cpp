/*
 * Reads and writes tones as text, and answers what shapes ask while they are made: joints, themes
 * and colours. A name that is not found does not stop the work: it leaves a complaint and gives -1
 * or magenta. Tones with a name go through the palette, and that marks the result as dependent on
 * the theme.
 */
#include "engine/baker/workshop.h"

#include <charconv>

#include "engine/math/rgb.h"
#include "engine/rendering/theme.h"

namespace engine::baker {
namespace {

// to_chars writes the shortest text that reads back as the same float. It adds no final zero, so
// the string is made from two pointers.
std::string Number(float value) {
  char text[32];
  return {text, std::to_chars(text, text + sizeof text, value).ptr};
}

}  // namespace

// Goes word by word, split at single spaces; two spaces in a row make an empty word, which is no
// number, and the result is empty.
std::optional<Tone> Tone::Parse(std::string_view text) {
  Tone tone;
  int numbers = 0;
  for (std::size_t at = 0, end; at < text.size(); at = end + 1) {
    end = std::min(text.find(' ', at), text.size());
    std::string_view word = text.substr(at, end - at);
    if (at == 0) {
      tone.Name = word;
      if (!word.starts_with('#')) continue;
      const auto colour = engine::Colour::Parse(word);
      if (!colour) return {};
      tone.Fixed = Rgb(*colour);
      tone.Name.clear();
      continue;
    }
    const bool brightness = word.starts_with('*');
    if (brightness) word.remove_prefix(1);
    float value = 0;
    const auto [rest, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    if (error != std::errc() || rest != word.data() + word.size() || numbers > 1) return {};
    if (brightness) {
      tone.Brightness = value;
    } else if (++numbers == 1) {
      // A single number sets both ends: "stone 0.3" is one exact shade, not a range.
      tone.Low = tone.High = value;
    } else {
      tone.High = value;
    }
  }
  if (text.empty()) return {};
  return tone;
}

std::string Tone::Text() const {
  std::string text = Name.empty() ? engine::Colour{Fixed.x, Fixed.y, Fixed.z, 1}.Text() : Name;
  // The full range 0 to 1 is the default and is left out; equal ends are written once.
  if (!Name.empty() && (Low != 0 || High != 1)) {
    text += ' ' + Number(Low);
    if (High != Low) text += ' ' + Number(High);
  }
  if (Brightness != 1) text += " *" + Number(Brightness);
  return text;
}

// Without a theme this is false for any name, so parts with OnlyIn are left out.
bool Workshop::In(std::string_view theme) const { return Theme && Theme->Name() == theme; }

int Workshop::FindJoint(std::string_view name) {
  for (std::size_t i = 0; i < Joints.size(); ++i) {
    if (Joints[i].Name == name) return static_cast<int>(i);
  }
  Complain("no such joint: " + std::string(name));
  return -1;
}

Vec3 Workshop::Colour(std::string_view palette, float at) {
  // Set before the check for null, so a request made without a theme counts as well.
  UsedTheme = true;
  if (!Theme) return Vec3(0.7f);
  const Shades* const shades = Theme->Find(palette);
  if (!shades) {
    Complain("the theme " + Theme->Name() + " has no colour \"" + std::string(palette) + "\"");
    return {1, 0, 1};
  }
  return glm::mix(Rgb(shades->Dark), Rgb(shades->Light), at);
}

Vec3 Workshop::Colour(const Tone& tone) {
  if (tone.Name.empty()) return Brighter(tone.Fixed, tone.Brightness);
  Vec3 colour = Colour(tone.Name, Dice.Between(tone.Low, tone.High));
  // A tone with equal ends skips this and keeps its exact shade. Full warmth adds 0.018 to red and
  // takes 0.020 from blue.
  if (tone.Low < tone.High) {  // no two stones are alike: a little lighter or darker, warmer or cooler
    const float light = Dice.Between(0.97f, 1.03f), warmth = Dice.Between(-1, 1);
    colour = colour * light + Vec3(0.018f, 0, -0.020f) * warmth;
  }
  return Brighter(colour, tone.Brightness);
}

}  // namespace engine::baker

void engine::Value<engine::baker::Tone>::Read(baker::Tone& to, const DataNode& data, const Reader& reader) {
  if (const auto tone = baker::Tone::Parse(data.Text())) {
    to = *tone;
  } else {
    // to keeps the value it had.
    reader.Complain("not a colour: " + data.Text());
  }
}
