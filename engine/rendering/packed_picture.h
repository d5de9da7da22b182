#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/rendering/picture.h"

namespace engine {

// A picture compressed to runs of equal pixels: large even areas take little memory. It converts from and to a Picture,
// whose pixels can be read and changed.
class PackedPicture {
 public:
  struct Run {
    int End;  // column behind its last pixel
    std::uint8_t Pixel[4];
  };

  PackedPicture() = default;
  PackedPicture(const Picture& picture);
  operator Picture() const;

  int Width() const { return width_; }
  int Height() const { return static_cast<int>(rows_.size()); }
  bool Empty() const { return runs_.empty(); }
  std::span<const Run> Row(int y) const {  // from left to right, without gaps
    const std::size_t first = y == 0 ? 0 : rows_[y - 1];
    return {runs_.data() + first, rows_[y] - first};
  }

 private:
  int width_ = 0;
  std::vector<std::uint32_t> rows_;  // for each row the number of runs in it and in the rows above
  std::vector<Run> runs_;
};

}  // namespace engine
