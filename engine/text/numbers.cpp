/*
 * Writes floating-point numbers with all the digits that they need to read back.
 */
#include "engine/text/numbers.h"

#include <algorithm>

#include "engine/text/digits.h"

namespace engine {

template <class Float>
static std::string Shortest(Float value, int significant) {
  if (const char* name = NameOfOddNumber(value)) return name;
  const Digits digits = Digits::Exact(value);
  std::string text;
  // 7 and 15 are lower bounds: a float with 9 digits passes 9.
  digits.AppendPlain(text, std::max(significant, static_cast<int>(digits.Text.size())));
  return text;
}

std::string RoundTrip(float value) { return Shortest(value, 7); }
std::string RoundTrip(double value) { return Shortest(value, 15); }

}  // namespace engine
