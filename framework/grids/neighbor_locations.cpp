/*
 * Answers geometric questions about a cell's neighbours, faces and edges from constant tables that
 * tie each flag to a name and an offset. Lookups by flag and by offset scan the same tables, so
 * both directions agree. Two further tables tell which edges of neighbouring cells coincide and
 * which edges bound a face. For two cells, the path is to subtract their coordinates, turn the
 * offset into a neighbour flag and fetch that neighbour's edge pairs. Returned spans point into
 * static tables, so they stay valid and nobody has to free them.
 */
#include "framework/grids/neighbor_locations.h"

#include <algorithm>

#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {
namespace {

using Face = FaceAdjacentNeighborLocations;
using Near = EdgeAdjacentNeighborLocations;
using Edge = EdgeLocations;

// Rows must stay in ascending flag order: AdjacentNeighbors collects its pairs in this order and
// finds one by counting the lower flags, so a misplaced row would make its indexer return another
// neighbour.
constexpr Location<Face> Faces[] = {
    {Face::Front, "Front", {0, 0, 1}}, {Face::Back, "Back", {0, 0, -1}}, {Face::Left, "Left", {-1, 0, 0}},
    {Face::Right, "Right", {1, 0, 0}}, {Face::Top, "Top", {0, 1, 0}},    {Face::Bottom, "Bottom", {0, -1, 0}},
};
// The ordering rule of Faces holds here too. Offsets have one or two nonzero parts; the cell
// itself and corner neighbours such as {1, 1, 1} have no row and are therefore not found.
constexpr Location<Near> Neighbors[] = {
    {Near::FrontTop, "FrontTop", {0, 1, 1}},
    {Near::Front, "Front", {0, 0, 1}},
    {Near::FrontBottom, "FrontBottom", {0, -1, 1}},
    {Near::BackTop, "BackTop", {0, 1, -1}},
    {Near::Back, "Back", {0, 0, -1}},
    {Near::BackBottom, "BackBottom", {0, -1, -1}},
    {Near::TopLeft, "TopLeft", {-1, 1, 0}},
    {Near::Left, "Left", {-1, 0, 0}},
    {Near::BottomLeft, "BottomLeft", {-1, -1, 0}},
    {Near::TopRight, "TopRight", {1, 1, 0}},
    {Near::Right, "Right", {1, 0, 0}},
    {Near::BottomRight, "BottomRight", {1, -1, 0}},
    {Near::Top, "Top", {0, 1, 0}},
    {Near::Bottom, "Bottom", {0, -1, 0}},
    {Near::FrontLeft, "FrontLeft", {-1, 0, 1}},
    {Near::BackLeft, "BackLeft", {-1, 0, -1}},
    {Near::FrontRight, "FrontRight", {1, 0, 1}},
    {Near::BackRight, "BackRight", {1, 0, -1}},
};
constexpr Location<FaceLocations> OwnFaces[] = {
    {FaceLocations::Top, "Top", {0, 1, 0}},     {FaceLocations::Bottom, "Bottom", {0, -1, 0}},
    {FaceLocations::Left, "Left", {-1, 0, 0}},  {FaceLocations::Right, "Right", {1, 0, 0}},
    {FaceLocations::Front, "Front", {0, 0, 1}}, {FaceLocations::Back, "Back", {0, 0, -1}},
};
// An edge's offset has exactly one zero, on the axis along which the edge runs. GetAxis depends on
// this.
constexpr Location<Edge> Edges[] = {
    {Edge::FrontTop, "FrontTop", {0, 1, 1}},    {Edge::FrontBottom, "FrontBottom", {0, -1, 1}},
    {Edge::FrontLeft, "FrontLeft", {-1, 0, 1}}, {Edge::FrontRight, "FrontRight", {1, 0, 1}},
    {Edge::BackTop, "BackTop", {0, 1, -1}},     {Edge::BackBottom, "BackBottom", {0, -1, -1}},
    {Edge::BackLeft, "BackLeft", {-1, 0, -1}},  {Edge::BackRight, "BackRight", {1, 0, -1}},
    {Edge::TopLeft, "TopLeft", {-1, 1, 0}},     {Edge::BottomLeft, "BottomLeft", {-1, -1, 0}},
    {Edge::TopRight, "TopRight", {1, 1, 0}},    {Edge::BottomRight, "BottomRight", {1, -1, 0}},
};

// Compares the whole value, so None and combined flags give null, which callers turn into their
// exceptions. The pointer outlives the local span because it refers to a static table.
template <class E>
const Location<E>* Find(E flag) {
  const auto all = AllLocations(flag);
  const auto found = std::ranges::find(all, flag, &Location<E>::Flag);
  return found == all.end() ? nullptr : &*found;
}
// E() only selects the table by its type. An offset without a row gives None, so None must never
// get a row of its own.
template <class E>
E FindAt(Coordinates offset) {
  const auto all = AllLocations(E());
  const auto found = std::ranges::find(all, offset, &Location<E>::Offset);
  return found == all.end() ? E::None : found->Flag;
}

// The edges that a cell shares with a neighbour: four at a common face, one otherwise.
struct SharedLines {
  Near Neighbor;
  // A neighbour across an edge fills only the first pair. The others are zero-initialised to None,
  // which GetPairsForNeighborAt uses to tell the two kinds of neighbour apart.
  ConnectableEdgeLocationPair Pairs[4];
};
// The target edge is the source edge with its offset negated on the axes where the neighbour's
// offset is not zero. For Front {0, 0, 1}, FrontTop {0, 1, 1} becomes {0, 1, -1}, which is
// BackTop. Opposite neighbours hold the same pairs swapped, so a change to one row needs the
// matching change in the other.
constexpr SharedLines AllSharedLines[] = {
    {Near::FrontTop, {{Edge::FrontTop, Edge::BackBottom}}},
    {Near::Front,
     {{Edge::FrontTop, Edge::BackTop},
      {Edge::FrontRight, Edge::BackRight},
      {Edge::FrontBottom, Edge::BackBottom},
      {Edge::FrontLeft, Edge::BackLeft}}},
    {Near::FrontBottom, {{Edge::FrontBottom, Edge::BackTop}}},
    {Near::BackTop, {{Edge::BackTop, Edge::FrontBottom}}},
    {Near::Back,
     {{Edge::BackBottom, Edge::FrontBottom},
      {Edge::BackLeft, Edge::FrontLeft},
      {Edge::BackRight, Edge::FrontRight},
      {Edge::BackTop, Edge::FrontTop}}},
    {Near::BackBottom, {{Edge::BackBottom, Edge::FrontTop}}},
    {Near::TopLeft, {{Edge::TopLeft, Edge::BottomRight}}},
    {Near::Left,
     {{Edge::BackLeft, Edge::BackRight},
      {Edge::BottomLeft, Edge::BottomRight},
      {Edge::FrontLeft, Edge::FrontRight},
      {Edge::TopLeft, Edge::TopRight}}},
    {Near::BottomLeft, {{Edge::BottomLeft, Edge::TopRight}}},
    {Near::TopRight, {{Edge::TopRight, Edge::BottomLeft}}},
    {Near::Right,
     {{Edge::BackRight, Edge::BackLeft},
      {Edge::BottomRight, Edge::BottomLeft},
      {Edge::FrontRight, Edge::FrontLeft},
      {Edge::TopRight, Edge::TopLeft}}},
    {Near::BottomRight, {{Edge::BottomRight, Edge::TopLeft}}},
    {Near::Top,
     {{Edge::BackTop, Edge::BackBottom},
      {Edge::FrontTop, Edge::FrontBottom},
      {Edge::TopLeft, Edge::BottomLeft},
      {Edge::TopRight, Edge::BottomRight}}},
    {Near::Bottom,
     {{Edge::BackBottom, Edge::BackTop},
      {Edge::FrontBottom, Edge::FrontTop},
      {Edge::BottomLeft, Edge::TopLeft},
      {Edge::BottomRight, Edge::TopRight}}},
    {Near::FrontLeft, {{Edge::FrontLeft, Edge::BackRight}}},
    {Near::BackLeft, {{Edge::BackLeft, Edge::FrontRight}}},
    {Near::FrontRight, {{Edge::FrontRight, Edge::BackLeft}}},
    {Near::BackRight, {{Edge::BackRight, Edge::FrontLeft}}},
};

struct EdgesOfFace {
  FaceLocations Face;
  Edge Edges[4];
};
// A face has the four edges whose offsets share its nonzero part: Top {0, 1, 0} has those with Y =
// 1. An edge thus appears under two faces.
constexpr EdgesOfFace AllEdgesOfFaces[] = {
    {FaceLocations::Front, {Edge::FrontTop, Edge::FrontBottom, Edge::FrontLeft, Edge::FrontRight}},
    {FaceLocations::Back, {Edge::BackTop, Edge::BackBottom, Edge::BackLeft, Edge::BackRight}},
    {FaceLocations::Left, {Edge::TopLeft, Edge::BottomLeft, Edge::FrontLeft, Edge::BackLeft}},
    {FaceLocations::Right, {Edge::TopRight, Edge::BottomRight, Edge::FrontRight, Edge::BackRight}},
    {FaceLocations::Top, {Edge::FrontTop, Edge::BackTop, Edge::TopLeft, Edge::TopRight}},
    {FaceLocations::Bottom, {Edge::FrontBottom, Edge::BackBottom, Edge::BottomLeft, Edge::BottomRight}},
};

}  // namespace

// The argument's type alone picks the table and its value is ignored, so generic code can pass a
// default value.
std::span<const Location<Face>> AllLocations(Face) { return Faces; }
std::span<const Location<Near>> AllLocations(Near) { return Neighbors; }
std::span<const Location<FaceLocations>> AllLocations(FaceLocations) { return OwnFaces; }
std::span<const Location<Edge>> AllLocations(Edge) { return Edges; }

Coordinates GetOffsetFromCenter(Face location) {
  if (const auto* found = Find(location)) return found->Offset;
  throw InvalidArgument(
      "Argument to this method must be a single flag of the FaceAdjacentNeighborLocations enumeration");
}
Coordinates GetOffsetFromSource(Near location) {
  if (const auto* found = Find(location)) return found->Offset;
  throw InvalidArgument(
      "Argument to this method must be a single flag of the EdgeAdjacentNeighborLocations enumeration");
}

bool LocationExistsAtOffset(Coordinates offset) { return FindAt<Near>(offset) != Near::None; }
Near OffsetFromCellToLocation(Coordinates offset) {
  const Near found = FindAt<Near>(offset);
  if (found == Near::None) throw InvalidArgument(Format("No known neighbor location for offset: {0}", offset));
  return found;
}

Axis GetAxis(Edge edge) {
  if (const auto* found = Find(edge)) {
    // The zero part names the axis: FrontTop {0, 1, 1} runs along X, FrontLeft {-1, 0, 1} along Y
    // and TopLeft {-1, 1, 0} along Z.
    return found->Offset.X == 0 ? Axis::X : found->Offset.Y == 0 ? Axis::Y : Axis::Z;
  }
  // Find fails for combined flags as well as for None; this test only chooses the message.
  if (HasMoreThanOneFlagSet(edge)) throw InvalidArgument("Edge location must be exactly one edge.", "edge");
  throw InvalidArgument(Format("Axis not known for location with value {0}", static_cast<int>(edge)), "edge");
}

// FrontLeft runs along Y, so a block 4 wide, 5 high and 6 deep gives 5. Throws for the same edges
// as GetAxis.
int GetLength(Edge edge, GridDimensions dimensions) {
  return Coordinates{dimensions.Width, dimensions.Height, dimensions.Depth}.GetCoordinateAlongAxis(GetAxis(edge));
}

Coordinates GetStartingCoordinates(Edge edge, GridDimensions dimensions) {
  const auto* found = Find(edge);
  if (!found) {
    throw InvalidArgument("Method was invoked on an edge for which a starting location is not known", "edge");
  }
  const Coordinates offset = found->Offset, last = dimensions.MaxCoordinates();
  // A positive part puts the edge at the far side of the block, a negative one at the near side,
  // and the axis along which it runs starts at 0. With last = (3, 4, 5), TopRight {1, 1, 0} gives
  // (3, 4, 0).
  return {offset.X > 0 ? last.X : 0, offset.Y > 0 ? last.Y : 0, offset.Z > 0 ? last.Z : 0};
}

// Gives the neighbour diagonally across the edge and one of the two face neighbours that also
// touch it. Their order depends on the edge: the diagonal one is first for FrontTop but second for
// FrontBottom.
std::pair<Near, Near> GetConnectableNeighborLocations(Edge forEdge) {
  switch (forEdge) {
    case Edge::FrontTop: return {Near::FrontTop, Near::Front};
    case Edge::FrontBottom: return {Near::Front, Near::FrontBottom};
    case Edge::FrontLeft: return {Near::FrontLeft, Near::Front};
    case Edge::FrontRight: return {Near::FrontRight, Near::Right};
    case Edge::BackTop: return {Near::BackTop, Near::Back};
    case Edge::BackBottom: return {Near::Back, Near::BackBottom};
    case Edge::BackLeft: return {Near::BackLeft, Near::Back};
    case Edge::BackRight: return {Near::Back, Near::BackRight};
    case Edge::TopLeft: return {Near::TopLeft, Near::Left};
    case Edge::BottomLeft: return {Near::Left, Near::BottomLeft};
    case Edge::TopRight: return {Near::Right, Near::TopRight};
    case Edge::BottomRight: return {Near::Right, Near::BottomRight};
    default: throw InvalidArgument("Edge location must be exactly one edge.", "forEdge");
  }
}

std::span<const ConnectableEdgeLocationPair> GetPairsForNeighborAt(Near neighborLocation) {
  const auto* found = std::ranges::find(AllSharedLines, neighborLocation, &SharedLines::Neighbor);
  if (found == std::end(AllSharedLines)) {
    throw InvalidArgument(
        Format("No known connectable edge pairs for neighbor at: {0}", NamesOfLocations(neighborLocation)),
        "neighborLocation");
  }
  // An empty second pair marks a neighbour across an edge, so the unused None pairs never reach
  // the caller.
  return std::span(found->Pairs).first(found->Pairs[1].SourceEdgeLocation == Edge::None ? 1 : 4);
}

bool EdgeLocationPairExistsFor(Coordinates source, Coordinates target) {
  return LocationExistsAtOffset(target - source);
}

std::span<const ConnectableEdgeLocationPair> GetEdgeLocationPairsThatConnect(Coordinates source, Coordinates target) {
  // Checked first so that the error speaks of the two cells instead of a bare offset. A cell
  // paired with itself is refused here too.
  if (!EdgeLocationPairExistsFor(source, target)) {
    throw InvalidArgument(
        "Incompatible pair of neighboring cells. Cells must be adjacent to one another along at least one edge.");
  }
  return GetPairsForNeighborAt(OffsetFromCellToLocation(target - source));
}

// FrontTop towards Top gives FrontBottom, while FrontTop towards Left gives None. A targetLocation
// that is not a single known flag throws instead.
Edge FindEdgeLocationThatConnects(Edge sourceEdge, Near targetLocation) {
  for (const auto& [source, target] : GetPairsForNeighborAt(targetLocation)) {
    if (source == sourceEdge) return target;
  }
  return Edge::None;
}

std::span<const Edge> GetEdges(FaceLocations face) {
  // No face has no edges, which is not an error; combined flags match no row and throw below.
  if (face == FaceLocations::None) return {};
  const auto* found = std::ranges::find(AllEdgesOfFaces, face, &EdgesOfFace::Face);
  if (found == std::end(AllEdgesOfFaces)) {
    throw InvalidArgument(Format("No face known for: {0} ", NamesOfLocations(face)));
  }
  return found->Edges;
}

std::pair<FaceLocations, FaceLocations> GetTouchingFacesInDirection(Coordinates origin, Coordinates destination) {
  const auto sign = [](int value) { return (value > 0) - (value < 0); };
  // Reducing each part to its sign makes the distance irrelevant: from (3, 5, 2) to (3, 1, 2) the
  // direction is {0, -1, 0}, giving Bottom and Top. Two nonzero parts, or equal cells, match no
  // face and give None twice.
  const Coordinates way = destination - origin, direction{sign(way.X), sign(way.Y), sign(way.Z)};
  return {FindAt<FaceLocations>(direction), FindAt<FaceLocations>(direction * -1)};
}

}  // namespace Ostrel::Nembra::GameCore
