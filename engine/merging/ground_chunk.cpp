#include "engine/merging/ground_chunk.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <glm/gtc/matrix_inverse.hpp>

namespace engine {
namespace {

// Metres from the camera. A level of detail is shown between From and To, with the form that each part has at the
// distance Asked. Beyond the last level the bent ground hides itself.
constexpr struct {
  float From, To, Asked;
} Details[GroundChunk::Levels] = {{0, 12, 5}, {12, 21, 19}, {21, 40, 36}, {40, 84, 60}};
constexpr float HalfWidth = 7.5f, Texel = 0.06f;  // metres, of the shadow sheet
constexpr int Across = static_cast<int>(2 * HalfWidth);
constexpr float RoadSide = 4.5f, Beside = 7.5f;  // metres from the middle, where the next strip begins
constexpr float Nothing = -1e9f;  // marks a square metre without floor
// Metres below a floor's surface; the bed, which shows between the slabs, lies deeper.
constexpr float SeamDepth = 0.065f;
constexpr int Faintest = 26;  // 0 to 255; lighter shade is invisible and not drawn

int Quarters(const Mat4& pose) {  // quarter turns to the right, 0 to 3
  return static_cast<int>(std::lround(std::atan2(pose[2].x, pose[2].z) / (Pi / 2))) & 3;
}

bool IsStraight(const glm::mat3& turn) {  // neither turned nor scaled, apart from rounding errors
  const glm::mat3 off = turn - glm::mat3(1);
  return glm::dot(off[0], off[0]) + glm::dot(off[1], off[1]) + glm::dot(off[2], off[2]) < 1e-6f;
}

int Texels(float metres) { return static_cast<int>(std::floor(metres / Texel)); }

bool Covers(const Vec3 (&triangle)[3], Vec2 point) {
  int turns = 0;
  for (int i = 0; i < 3; ++i) {
    const Vec3 a = triangle[i], b = triangle[(i + 1) % 3];
    turns += (b.x - a.x) * (point.y - a.z) - (b.z - a.z) * (point.x - a.x) >= 0 ? 1 : -1;
  }
  return std::abs(turns) == 3;
}

// The ground that a part shades, in the axes of the object with the MergedParts.
Bounds ShadedBy(const PlacedPart& part) {
  const Vec4 area = part.Mesh->Geometry().ShadowArea;  // left, near, right, far
  return Bounds::Between({area.x, 0, area.y}, {area.z, 0, area.w}).Transformed(part.Pose);
}

}  // namespace

GroundChunk::GroundChunk(float from, float shadeBefore, float shadeAfter)
    : from_(from),
      shadeFrom_(from - std::ceil(shadeBefore)),
      rows_(static_cast<int>(Length + std::ceil(shadeBefore) + std::ceil(shadeAfter))),
      firstRow_(static_cast<int>(std::ceil(shadeBefore))),
      shadeSheet_(static_cast<int>(2 * HalfWidth / Texel),
                  static_cast<int>(std::lround(static_cast<float>(rows_) / Texel))),
      floorHeights_(static_cast<std::size_t>(Across * Length), Nothing) {
  geometry_.Vertices.reserve(20'000);  // enough for nearly all chunks: growing would copy them again and again
}

void GroundChunk::Strip::Add(std::uint32_t index, Vec3 corner) {
  if (Indices.empty()) Indices.reserve(2048);  // many strips stay empty, the others grow beyond small steps
  Indices.push_back(index);
  Low = glm::min(Low, corner);
  High = glm::max(High, corner);
}

// The nearest level is cut into strips, of which only those in view are drawn. The others are far away, where most of
// the chunk is in view.
int GroundChunk::StripAt(float x, int level) {
  constexpr int Middle = 2;
  if (level > 0) return Middle;
  const int outwards = (std::abs(x) > RoadSide) + (std::abs(x) > Beside);
  return x < 0 ? Middle - outwards : Middle + outwards;
}

void GroundChunk::Add(const PlacedPart& part, int level) {
  const MeshGeometry& from = part.Mesh->Geometry();
  const glm::mat3 turn(part.Pose);
  const bool insideOut = glm::determinant(turn) < 0, standsStraight = IsStraight(turn);
  const int quarters = Quarters(part.Pose);
  if (level == 0) newIndices_.assign(from.Vertices.size(), -1);  // the levels share vertices
  const auto take = [&](std::uint32_t old) {
    if (newIndices_[old] >= 0) return;
    newIndices_[old] = static_cast<int>(geometry_.Vertices.size());
    const MeshVertex& was = from.Vertices[old];
    MeshVertex& vertex = geometry_.Vertices.emplace_back(was);
    vertex.Position = TransformPoint(part.Pose, was.Position);
    if (!standsStraight) {
      const Vec3 normal = Normalized(turn * Vec3(was.Normal[0], was.Normal[1], was.Normal[2])) * 127.f;
      for (int axis = 0; axis < 3; ++axis) vertex.Normal[axis] = static_cast<std::int8_t>(std::lround(normal[axis]));
    }
    for (int heading = 0; heading < 4; ++heading) vertex.Sun[heading] = was.Sun[(heading + quarters) & 3];
    // Beds in the seams keep their colour: those of two floors overlap, and would flicker in two tints.
    if (was.Glow >= 0 || (was.OnFloor && was.Position.y < -SeamDepth)) return;
    for (int c = 0; c < 3; ++c)
      vertex.Colour[c] = static_cast<std::uint8_t>(std::min(static_cast<float>(was.Colour[c]) * part.Tint[c], 255.f));
  };

  for (const MeshPiece& piece : from.Pieces) {
    if (piece.Shadow || Details[level].Asked < piece.From || Details[level].Asked >= piece.To) continue;
    const bool aside = piece.Aside && quarters == 0;  // a turned part shows these faces to the road
    for (std::uint32_t i = piece.FirstIndex; i < piece.FirstIndex + piece.IndexCount; i += 3) {
      std::uint32_t index[3] = {from.Indices[i], from.Indices[i + 1], from.Indices[i + 2]};
      const bool onFloor = from.Vertices[index[0]].OnFloor;
      if (insideOut) std::swap(index[1], index[2]);
      Vec3 corner[3];
      for (int k = 0; k < 3; ++k) {
        take(index[k]);
        index[k] = static_cast<std::uint32_t>(newIndices_[index[k]]);
        corner[k] = geometry_.Vertices[index[k]].Position;
      }
      if (level == 0 && onFloor && geometry_.Vertices[index[0]].Normal[1] > 120) AddFloor(corner);
      const int place = StripAt((corner[0].x + corner[1].x + corner[2].x) / 3, level);
      Strip& strip = strips_[level][aside ? Strips - 1 : place];
      for (int k = 0; k < 3; ++k) strip.Add(index[k], corner[k]);
    }
  }
}

// Marks the square metres that a triangle of the floor covers. The slabs of one floor differ by a finger's width in
// height; shade that followed them would show steps.
void GroundChunk::AddFloor(const Vec3 (&triangle)[3]) {
  const Vec3 low = glm::min(glm::min(triangle[0], triangle[1]), triangle[2]),
             high = glm::max(glm::max(triangle[0], triangle[1]), triangle[2]);
  const auto metre = [](float from, int most) { return std::clamp(static_cast<int>(std::floor(from)), 0, most - 1); };
  const int lastColumn = metre(high.x + HalfWidth, Across), lastRow = metre(high.z - from_, static_cast<int>(Length));
  for (int row = metre(low.z - from_, static_cast<int>(Length)); row <= lastRow; ++row) {
    for (int column = metre(low.x + HalfWidth, Across); column <= lastColumn; ++column) {
      const Vec2 middle(static_cast<float>(column) + 0.5f - HalfWidth, static_cast<float>(row) + 0.5f + from_);
      for (const Vec2 aside : {Vec2(0), Vec2(-0.3f, -0.3f), Vec2(0.3f, 0.3f)}) {
        if (!Covers(triangle, middle + aside)) continue;
        float& height = floorHeights_[row * Across + column];
        height = std::max(height, std::round(low.y * 20) / 20);
        break;
      }
    }
  }
}

bool GroundChunk::Shades(const PlacedPart& part) const {
  if (part.Mesh->Geometry().ShadowSheet.Empty()) return false;
  const Bounds area = ShadedBy(part);
  return area.Min().x < HalfWidth && area.Max().x > -HalfWidth &&
         area.Min().z < shadeFrom_ + static_cast<float>(rows_) && area.Max().z > shadeFrom_;
}

// Where several shadows fall, the darkest stays: multiplied, they would add up.
void GroundChunk::AddShade(const PlacedPart& part) {
  const MeshGeometry& geometry = part.Mesh->Geometry();
  const PackedPicture& from = geometry.ShadowSheet;
  Picture& to = shadeSheet_;
  const Bounds area = ShadedBy(part);
  const int left = std::max(Texels(area.Min().x + HalfWidth), 0),
            right = std::min(Texels(area.Max().x + HalfWidth) + 1, to.Width),
            near = std::max(Texels(area.Min().z - shadeFrom_), 0),
            far = std::min(Texels(area.Max().z - shadeFrom_) + 1, to.Height);
  // (u, v) is a texel of the part's own sheet. It moves by a constant step from one texel of this sheet to the next.
  const Mat4 toPart = glm::affineInverse(part.Pose);
  const Vec4 own = geometry.ShadowArea;
  const Vec2 density(static_cast<float>(from.Width()) / (own.z - own.x),
                     static_cast<float>(from.Height()) / (own.w - own.y));
  const auto at = [&](int x, int y) {
    const Vec3 there((static_cast<float>(x) + 0.5f) * Texel - HalfWidth, 0,
                     (static_cast<float>(y) + 0.5f) * Texel + shadeFrom_);
    const Vec3 here = TransformPoint(toPart, there);
    return Vec2(here.x - own.x, here.z - own.y) * density;
  };
  const Vec2 first = at(left, near), stepX = at(left + 1, near) - first, stepY = at(left, near + 1) - first;
  const int quarters = Quarters(part.Pose);

  // The usual case: copies whole rows.
  if (quarters == 0 && std::abs(stepX.x - 1) < 0.01f && std::abs(stepX.y) < 0.001f) {
    const int u = static_cast<int>(std::floor(first.x)), v = static_cast<int>(std::floor(first.y));
    const int skip = std::max(-u, 0), end = std::min(right - left, from.Width() - u);
    for (int y = std::max(-v, 0); y < std::min(far - near, from.Height() - v) && skip < end; ++y) {
      int i = skip;
      for (const PackedPicture::Run& run : from.Row(v + y)) {
        const int runEnd = std::min(run.End - u, end);
        if (std::bit_cast<std::uint32_t>(run.Pixel) == 0) i = std::max(i, runEnd);  // no shade in any heading
        for (; i < runEnd; ++i) {
          std::uint8_t* const texel = to.At(left + i, near + y);
          for (int heading = 0; heading < 4; ++heading) texel[heading] = std::max(texel[heading], run.Pixel[heading]);
        }
      }
    }
    return;
  }
  const Picture open = from;
  for (int y = near; y < far; ++y) {
    Vec2 place = first + stepY * static_cast<float>(y - near);
    for (int x = left; x < right; ++x, place += stepX) {
      if (place.x < 0 || place.y < 0 || place.x >= static_cast<float>(from.Width()) ||
          place.y >= static_cast<float>(from.Height()))
        continue;
      const std::uint8_t* const source = open.At(static_cast<int>(place.x), static_cast<int>(place.y));
      std::uint8_t* const texel = to.At(x, y);
      for (int heading = 0; heading < 4; ++heading)
        texel[heading] = std::max(texel[heading], source[(heading + quarters) & 3]);
    }
  }
}

void GroundChunk::AddPiece(const Strip& strip, MeshPiece piece) {
  if (strip.Indices.empty()) return;
  piece.FirstIndex = static_cast<std::uint32_t>(geometry_.Indices.size());
  piece.IndexCount = static_cast<std::uint32_t>(strip.Indices.size());
  piece.Bounds = Bounds::Between(strip.Low, strip.High);
  geometry_.Indices.insert(geometry_.Indices.end(), strip.Indices.begin(), strip.Indices.end());
  geometry_.Pieces.push_back(piece);
}

// Lays a shaded square on each square metre of floor that gets shade. Each square has the height of its floor, so those
// on stairs follow the treads.
void GroundChunk::AddShadeCells() {
  Strip cells;
  for (int row = 0; row < rows_; ++row) {
    // Shade may reach beyond the chunk: there the height of its first or last row counts.
    const int floorRow = std::clamp(row - firstRow_, 0, static_cast<int>(Length) - 1);
    for (int column = 0; column < Across; ++column) {
      const float height = floorHeights_[floorRow * Across + column];
      if (height == Nothing) continue;
      int darkest = 0;
      for (int v = shadeSheet_.Height * row / rows_; v < shadeSheet_.Height * (row + 1) / rows_; v += 2) {
        for (int u = shadeSheet_.Width * column / Across; u < shadeSheet_.Width * (column + 1) / Across; u += 2)
          darkest = std::max(darkest, int(*std::max_element(shadeSheet_.At(u, v), shadeSheet_.At(u, v) + 4)));
      }
      if (darkest < Faintest) continue;
      const auto first = static_cast<std::uint32_t>(geometry_.Vertices.size());
      for (const auto& [right, up] : {std::pair(0, 0), {0, 1}, {1, 1}, {1, 0}}) {
        MeshVertex vertex;
        vertex.Position = {static_cast<float>(column + right) - HalfWidth, height + 0.03f,
                           static_cast<float>(row + up) + shadeFrom_};
        vertex.Uv[0] = static_cast<std::uint16_t>(65535 * (column + right) / Across);
        vertex.Uv[1] = static_cast<std::uint16_t>(65535 * (row + up) / rows_);
        geometry_.Vertices.push_back(vertex);
      }
      for (const std::uint32_t i : {0, 1, 2, 0, 2, 3}) cells.Add(first + i, geometry_.Vertices[first + i].Position);
    }
  }
  if (!cells.Indices.empty()) geometry_.ShadowSheet = shadeSheet_;
  AddPiece(cells, {.Bounds = {}, .To = 28, .Shadow = true});
}

void GroundChunk::AddPieces(int level) {
  if (level == 0) {
    std::size_t indices = 0;
    for (const auto& strips : strips_) {
      for (const Strip& strip : strips) indices += strip.Indices.size();
    }
    geometry_.Indices.reserve(indices + 6 * Across * static_cast<std::size_t>(rows_));
  }
  for (int strip = 0; strip < Strips; ++strip) {
    AddPiece(strips_[level][strip],
             {.Bounds = {}, .From = Details[level].From, .To = Details[level].To, .Aside = strip == Strips - 1});
  }
}

MeshGeometry GroundChunk::Finish() {
  AddShadeCells();
  // Not shrunk to fit: the spare capacity was never written, so it takes no memory, and a copy would take time.
  return std::move(geometry_);
}

}  // namespace engine
