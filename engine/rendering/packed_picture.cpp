/*
 * Packs a picture row by row into runs of equal pixels and unpacks it again. Runs end with their
 * row, so a row can be read by itself.
 */
#include "engine/rendering/packed_picture.h"

#include <algorithm>
#include <cstring>

namespace engine {

PackedPicture::PackedPicture(const Picture& picture) : width_(picture.Width) {
  std::vector<Run> runs;
  runs.reserve(4096);  // most need fewer
  rows_.reserve(picture.Height);
  for (int y = 0; y < picture.Height; ++y) {
    const std::uint8_t* const row = picture.Pixels.data() + std::size_t(y) * width_ * 4;
    for (int x = 0; x < width_;) {
      Run run;
      std::memcpy(run.Pixel, row + x * 4, 4);
      while (++x < width_ && std::memcmp(run.Pixel, row + x * 4, 4) == 0) {
      }
      run.End = x;
      runs.push_back(run);
    }
    // Stores the total so far: rows with 1, 4 and 2 runs give 1, 5 and 7, so the second row has
    // runs 1 to 4.
    rows_.push_back(static_cast<std::uint32_t>(runs.size()));
  }
  runs_ = std::vector<Run>(runs.begin(), runs.end());  // a copy, without the spare capacity
}

PackedPicture::operator Picture() const {
  Picture picture(Width(), Height());
  std::uint8_t* pixel = picture.Pixels.data();
  for (int y = 0; y < Height(); ++y) {
    int x = 0;
    for (const Run& run : Row(y)) {
      for (; x < run.End; ++x, pixel += 4) std::memcpy(pixel, run.Pixel, 4);
    }
  }
  return picture;
}

}  // namespace engine
