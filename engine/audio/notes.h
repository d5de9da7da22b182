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

// Reads one step from each word of a text such as "C4 . E4+G4 - x | Bb3!". A point is a rest, a dash lengthens the last
// note, + makes a chord, x is a stroke without a pitch, and bars have no meaning. Each ! behind a note makes it half as
// loud again, each ? as much softer. Throws a FormatError that names the wrong note.
WrittenMelody ReadNotes(std::string_view text);

}  // namespace engine
