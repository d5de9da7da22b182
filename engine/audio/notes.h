#pragma once
#include <string_view>
#include <vector>

namespace engine {

struct WrittenNote {
  float Start, Length;  // steps
  float Frequency;  // hertz
  float Volume;
};

struct WrittenMelody {
  std::vector<WrittenNote> Notes;
  float Length = 0;  // steps
};

// "C4 . E4+G4 - x | Bb3!": one step each. A point rests, a dash holds the last step on, + makes a chord, x is for
// voices without a pitch, and bars are for the eye. Each ! at its end is half as loud again, each ? as much softer.
// Throws FormatError, naming what it cannot read.
WrittenMelody ReadNotes(std::string_view text);

}  // namespace engine
