#pragma once
#include <array>
#include <vector>

#include "engine/merging/merged_parts.h"

namespace engine {

// One mesh under construction: all parts on a stretch of ground, and the shade on it.
class GroundChunk {
 public:
  static constexpr float Length = 12;  // metres
  static constexpr int Levels = 4;  // levels of detail

  // `from`: metres along the road. `shadeBefore`, `shadeAfter`: metres by which its shade reaches beyond its ends.
  GroundChunk(float from, float shadeBefore, float shadeAfter);

  void Add(const PlacedPart& part, int level);
  bool Shades(const PlacedPart& part) const;  // whether that part's shade reaches this chunk
  void AddShade(const PlacedPart& part);
  void AddPieces(int level);  // call it after the last part
  MeshGeometry Finish();  // call it after the pieces of all levels

 private:
  // From far left to far right; the last strip has the faces that are seen only from beside the road.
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
  int rows_, firstRow_;  // length of the shade sheet in metres, and how many of them lie before the chunk
  MeshGeometry geometry_;
  Picture shadeSheet_;
  std::array<std::array<Strip, Strips>, Levels> strips_;
  std::vector<float> floorHeights_;  // one for each square metre
  std::vector<int> newIndices_;  // one for each vertex of the current part; -1: not added yet
};

}  // namespace engine
