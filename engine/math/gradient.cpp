/*
 * Looks up blended colours and moves gradients to and from data. At searches by halves and so
 * needs rising places; the constructor does not sort, which is why Read refuses keys out of order.
 * Write stores colours as text, which rounds each channel to 8 bits.
 */
#include "engine/math/gradient.h"

#include <algorithm>

#include "engine/data/describe.h"

namespace engine {

Colour Gradient::At(float place) const {
  if (keys_.empty()) return {};
  const auto after =
      std::upper_bound(keys_.begin(), keys_.end(), place, [](float at, const Key& key) { return at < key.At; });
  if (after == keys_.begin()) return after->Colour;
  if (after == keys_.end()) return keys_.back().Colour;
  // Here before.At <= place < after->At, so the divisor is above 0. Between keys at 0.2 and 0.6,
  // place 0.3 blends by 0.25.
  const Key& before = after[-1];
  return Lerp(before.Colour, after->Colour, (place - before.At) / (after->At - before.At));
}

void Value<Gradient>::Read(Gradient& to, const DataNode& data, const Reader& reader) {
  std::vector<Gradient::Key> keys;
  for (std::size_t i = 0; i < data.Size(); ++i) {
    const DataNode key = data.At(i);
    if (key.Size() != 2) return reader.Complain("a key has a place and a colour");
    // This reference holds only until the next emplace_back, which may move the keys.
    Gradient::Key& read = keys.emplace_back(static_cast<float>(key.At(0).Number()), Colour());
    Value<Colour>::Read(read.Colour, key.At(1), reader.Inside(std::to_string(i)));
    if (i > 0 && read.At <= keys[i - 1].At) return reader.Complain("the keys' places must rise");
  }
  to = Gradient(std::move(keys));
}

void Value<Gradient>::Write(const Gradient& from, DataWriter& data) {
  data.SetList();
  for (const Gradient::Key& key : from.Keys()) {
    DataWriter entry = data.Append();
    entry.SetList();
    entry.Append().SetNumber(key.At);
    entry.Append().SetText(key.Colour.Text());
  }
}

}  // namespace engine
