#pragma once
#include <cstdint>
#include <string>

namespace engine {

// A number as decimal digits, "25" with Point 1 being 2.5. Rounding happens here, as people do it on paper: halves go
// up.
struct Digits {
  std::string Text;  // without zeros at either end; empty for 0
  int Point = 0;  // digits before the point; below 0 when zeros follow it
  bool Negative = false;

  template <class Float>
  static Digits Of(Float value, int significant);
  static Digits OfInteger(std::uint64_t value, bool negative);
  template <class Float>
  static Digits Exact(Float value);  // the fewest digits that read back to the same number

  void Round(int decimals);
  char At(int place) const;  // 0 is the last digit before the point, -1 the first behind it

  // "12.5", and "1E-05" below 0.0001 or from 10^limit on.
  void AppendPlain(std::string& text, int limit) const;

 private:
  static Digits Read(const char* text, const char* end);
  void Strip();
};

// "NaN", "Infinity" or "-Infinity"; null for a proper number.
const char* NameOfOddNumber(double value);

}  // namespace engine
