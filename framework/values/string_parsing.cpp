/*
 * Reads a number out of mixed text by keeping only characters that a float can contain and parsing
 * the longest valid start.
 */
#include "framework/values/string_parsing.h"

#include <charconv>
#include <string>

namespace Ostrel::Nembra::GameCore {

float StringParsing::ExtractNumber(std::string_view mixedNumberString) {
  std::string number;
  for (const char c : mixedNumberString) {
    if (std::string_view("0123456789+-.eE").find(c) != std::string_view::npos) number += c;
  }
  // std::from_chars accepts no leading plus.
  const char* start = number.data() + number.starts_with('+');
  float value = 0;
  std::from_chars(start, number.data() + number.size(), value);  // stops at the "e" that remains of "sec"
  return value;
}

}  // namespace Ostrel::Nembra::GameCore
