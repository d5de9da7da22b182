#pragma once
#include <string>

#include "engine/data/describe.h"

namespace engine::baker {

// A colour as recipes write it: "#D9482F", "stone", or "stone 0.3 0.7" (a random one in that part of the palette's
// range). A brightness may follow: "wood *0.9".
struct Tone {
  std::string Name;  // name in the palette; empty for a fixed colour
  Vec3 Fixed{1};  // as it appears on the screen
  float Low = 0, High = 1;  // part of the palette's range
  float Brightness = 1;

  Tone(std::string name = "stone", float low = 0, float high = 1, float brightness = 1)
      : Name(std::move(name)), Low(low), High(high), Brightness(brightness) {}
  static std::optional<Tone> Parse(std::string_view text);
  std::string Text() const;
};

}  // namespace engine::baker

template <>
struct engine::Value<engine::baker::Tone> : engine::PlainValue<engine::baker::Tone> {
  static void Read(baker::Tone& to, const DataNode& data, const Reader& reader);
  static void Write(const baker::Tone& from, DataWriter& data) { data.SetText(from.Text()); }
};
