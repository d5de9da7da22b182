#pragma once
#include <array>
#include <vector>

#include "engine/merging/merged_parts.h"

namespace engine {

// One mesh under construction: all parts that stand on a stretch of ground, and the shade that falls there.
class GroundChunk {
 public:
  static constexpr float Length = 12;  // metres
  static constexpr int Levels = 4;  // of detail

  // Its shade may reach beyond its ends.
  GroundChunk(float from, float shadeBefore, float shadeAfter);

  void Add(const PlacedPart& part, int level);
  bool Shades(const PlacedPart& part) const;  // that part's shade reaches here
  void AddShade(const PlacedPart& part);
  void AddPieces(int level);  // when all parts are there
  MeshGeometry Finish();  // after the pieces of all levels

 private:
  // Far left, left, middle, right, far right; last, what is seen only from beside the road.
  static constexpr int Strips = 6;
  struct Strip {
    std::vector<std::uint32_t> Indices;
    Vec3 Low{1e9f}, High{-1e9f};
    void Add(std::uint32_t index, Vec3 corner);
  };
  static int StripAt(float x, int level);
  void AddFloor(const Vec3 (&triangle)[3]);
  void AddShadeCells();
  void AddPiece(const Strip& strip, MeshPiece piece);

  float from_, shadeFrom_;
  int rows_, firstRow_;  // metres that the sheet covers; how many of them lie before the chunk
  MeshGeometry geometry_;
  Picture sheet_;  // the shade that falls there
  std::array<std::array<Strip, Strips>, Levels> strips_;
  std::vector<float> floor_;  // height of each square metre
  std::vector<int> known_;  // new index of a part's corners
};

}  // namespace engine
