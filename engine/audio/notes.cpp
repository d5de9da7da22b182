/*
 * Turns a melody written as text into notes, with times counted in steps. ReadNotes cuts the text
 * into words and each word into the notes of a chord, and FrequencyOf turns their names into hertz
 * or throws.
 */
#include "engine/audio/notes.h"

#include <cmath>
#include <string>

#include "engine/errors/errors.h"

namespace engine {
namespace {

constexpr std::string_view Blanks = " \t\n";

std::string_view Cut(std::string_view& text, std::string_view at) {
  const std::size_t end = text.find_first_of(at);
  // Without a separator, end is npos and the part is all that is left. Two blanks in a row give an
  // empty part, which ReadNotes skips.
  const std::string_view part = text.substr(0, end);
  text.remove_prefix(end == text.npos ? text.size() : end + 1);
  return part;
}

float FrequencyOf(std::string_view name) {
  constexpr int AboveC[] = {9, 11, 0, 2, 4, 5, 7};  // A to G
  if (name == "x") return 261.6256f;
  std::string_view rest = name;
  if (!rest.empty() && rest[0] >= 'A' && rest[0] <= 'G') {
    int semitone = AboveC[rest[0] - 'A'];
    rest.remove_prefix(1);
    if (rest.starts_with('#')) ++semitone, rest.remove_prefix(1);
    if (rest.starts_with('b')) --semitone, rest.remove_prefix(1);
    if (rest.size() == 1 && rest[0] >= '0' && rest[0] <= '9') {
      // Semitones from A4, twelve to an octave: C4 gives 0 - 9 + 0 = -9, so 440 * 2^(-9 / 12),
      // about 261.6.
      return 440 * std::exp2(static_cast<float>(semitone - 9 + 12 * (rest[0] - '4')) / 12);
    }
  }
  throw FormatError("\"" + std::string(name) + "\" is no note: write C4, F#5 or Bb3");
}

}  // namespace

WrittenMelody ReadNotes(std::string_view text) {
  WrittenMelody melody;
  std::size_t chord = 0;  // first note of the latest step: a dash lengthens all from there on
  while (!text.empty()) {
    std::string_view step = Cut(text, Blanks);
    if (step.empty() || step == "|") continue;
    if (step == "-") {
      for (std::size_t i = chord; i < melody.Notes.size(); ++i) ++melody.Notes[i].Length;
    } else {
      // Set for a rest, too: no note follows it, so a dash after a rest lengthens nothing.
      chord = melody.Notes.size();
      float volume = 1;
      for (; step.ends_with('!') || step.ends_with('?'); step.remove_suffix(1)) {
        volume *= step.ends_with('!') ? 1.5f : 1 / 1.5f;
      }
      while (!step.empty() && step != ".")
        melody.Notes.push_back({melody.Length, 1, FrequencyOf(Cut(step, "+")), volume});
    }
    ++melody.Length;
  }
  return melody;
}

}  // namespace engine
