/*
 * Describes the faces, edges and neighbours of a grid cell as offsets and answers questions about
 * them by arithmetic. Four constant tables pair flags with names and offsets, in which +X is
 * right, +Y is top and +Z is front. Find goes from a flag to its entry and FindAt from an offset
 * back to a flag. The pairing functions build on both: the difference between two cells becomes a
 * neighbour location, which in turn yields the edges where the cells meet.
 */
#include "framework/core/grids/neighbor_locations.h"

#include <algorithm>

#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {
namespace {

using Face = FaceAdjacentNeighborLocations;
using Near = EdgeAdjacentNeighborLocations;
using Edge = EdgeLocations;

constexpr Location<Face> Faces[] = {
    {Face::Front, "Front", {0, 0, 1}}, {Face::Back, "Back", {0, 0, -1}}, {Face::Left, "Left", {-1, 0, 0}},
    {Face::Right, "Right", {1, 0, 0}}, {Face::Top, "Top", {0, 1, 0}},    {Face::Bottom, "Bottom", {0, -1, 0}},
};
// The 6 neighbours across a face have one nonzero component and the 12 across an edge have two.
// Corner neighbours such as {1, 1, 1} are left out, so lookups by offset do not find them.
constexpr Location<Near> Neighbors[] = {
    {Near::FrontTop, "FrontTop", {0, 1, 1}},        {Near::Front, "Front", {0, 0, 1}},
    {Near::FrontBottom, "FrontBottom", {0, -1, 1}}, {Near::BackTop, "BackTop", {0, 1, -1}},
    {Near::Back, "Back", {0, 0, -1}},               {Near::BackBottom, "BackBottom", {0, -1, -1}},
    {Near::TopLeft, "TopLeft", {-1, 1, 0}},         {Near::Left, "Left", {-1, 0, 0}},
    {Near::BottomLeft, "BottomLeft", {-1, -1, 0}},  {Near::TopRight, "TopRight", {1, 1, 0}},
    {Near::Right, "Right", {1, 0, 0}},              {Near::BottomRight, "BottomRight", {1, -1, 0}},
    {Near::Top, "Top", {0, 1, 0}},                  {Near::Bottom, "Bottom", {0, -1, 0}},
    {Near::FrontLeft, "FrontLeft", {-1, 0, 1}},     {Near::BackLeft, "BackLeft", {-1, 0, -1}},
    {Near::FrontRight, "FrontRight", {1, 0, 1}},    {Near::BackRight, "BackRight", {1, 0, -1}},
};
constexpr Location<FaceLocations> OwnFaces[] = {
    {FaceLocations::Top, "Top", {0, 1, 0}},     {FaceLocations::Bottom, "Bottom", {0, -1, 0}},
    {FaceLocations::Left, "Left", {-1, 0, 0}},  {FaceLocations::Right, "Right", {1, 0, 0}},
    {FaceLocations::Front, "Front", {0, 0, 1}}, {FaceLocations::Back, "Back", {0, 0, -1}},
};
// The zero component of an offset is the axis along which the edge runs. GetAxis relies on this.
constexpr Location<Edge> Edges[] = {
    {Edge::FrontTop, "FrontTop", {0, 1, 1}},     {Edge::FrontBottom, "FrontBottom", {0, -1, 1}},
    {Edge::FrontLeft, "FrontLeft", {-1, 0, 1}},  {Edge::FrontRight, "FrontRight", {1, 0, 1}},
    {Edge::BackTop, "BackTop", {0, 1, -1}},      {Edge::BackBottom, "BackBottom", {0, -1, -1}},
    {Edge::BackLeft, "BackLeft", {-1, 0, -1}},   {Edge::BackRight, "BackRight", {1, 0, -1}},
    {Edge::TopLeft, "TopLeft", {-1, 1, 0}},      {Edge::BottomLeft, "BottomLeft", {-1, -1, 0}},
    {Edge::TopRight, "TopRight", {1, 1, 0}},     {Edge::BottomRight, "BottomRight", {1, -1, 0}},
};

// Compares the whole value, so a combination of flags does not match the entries of its parts and
// gives null. The pointer leads into a constant table and stays valid.
template <class E>
const Location<E>* Find(E flag) {
  const auto all = AllLocations(flag);
  const auto found = std::ranges::find(all, flag, &Location<E>::Flag);
  return found == all.end() ? nullptr : &*found;
}
// E() only selects the AllLocations overload by its type. An offset that is not in the table, such
// as {0, 0, 0}, gives None.
template <class E>
E FindAt(Coordinates offset) {
  const auto all = AllLocations(E());
  const auto found = std::ranges::find(all, offset, &Location<E>::Offset);
  return found == all.end() ? E::None : found->Flag;
}

// Guards the functions that need exactly one edge: None and combinations throw, with a message for
// each case.
Coordinates OffsetOf(Edge edge) {
  if (const auto* found = Find(edge)) return found->Offset;
  throw InvalidArgument(HasMoreThanOneFlagSet(edge) ? "Edge location must be exactly one edge."
                                                    : Format("Axis not known for location with value {0}", static_cast<int>(edge)),
                        "edge");
}

}  // namespace

std::span<const Location<Face>> AllLocations(Face) { return Faces; }
std::span<const Location<Near>> AllLocations(Near) { return Neighbors; }
std::span<const Location<FaceLocations>> AllLocations(FaceLocations) { return OwnFaces; }
std::span<const Location<Edge>> AllLocations(Edge) { return Edges; }

Coordinates GetOffsetFromCenter(Face location) {
  if (const auto* found = Find(location)) return found->Offset;
  throw InvalidArgument("Argument to this method must be a single flag of the FaceAdjacentNeighborLocations enumeration");
}
Coordinates GetOffsetFromSource(Near location) {
  if (const auto* found = Find(location)) return found->Offset;
  throw InvalidArgument("Argument to this method must be a single flag of the EdgeAdjacentNeighborLocations enumeration");
}

bool LocationExistsAtOffset(Coordinates offset) { return FindAt<Near>(offset) != Near::None; }
Near OffsetFromCellToLocation(Coordinates offset) {
  const Near found = FindAt<Near>(offset);
  if (found == Near::None) throw InvalidArgument(Format("No known neighbor location for offset: {0}", offset));
  return found;
}

// FrontTop {0, 1, 1} runs along X, FrontLeft {-1, 0, 1} along Y and TopLeft {-1, 1, 0} along Z.
Axis GetAxis(Edge edge) {
  const Coordinates offset = OffsetOf(edge);
  return offset.X == 0 ? Axis::X : offset.Y == 0 ? Axis::Y : Axis::Z;
}

// The number of cells along the edge: for TopRight, which runs along Z, it is the depth.
int GetLength(Edge edge, GridDimensions dimensions) {
  return Coordinates{dimensions.Width, dimensions.Height, dimensions.Depth}.GetCoordinateAlongAxis(GetAxis(edge));
}

// Gives the cell at the low end of the edge. The component along the edge's own axis is 0 in the
// offset and so starts at 0. TopRight starts at {last.X, last.Y, 0}, and from there GetLength
// cells follow in the direction of rising Z.
Coordinates GetStartingCoordinates(Edge edge, GridDimensions dimensions) {
  const Coordinates offset = OffsetOf(edge), last = dimensions.MaxCoordinates();
  return {offset.X > 0 ? last.X : 0, offset.Y > 0 ? last.Y : 0, offset.Z > 0 ? last.Z : 0};
}

// Three neighbours touch an edge: one diagonal and two across a face. The pair holds the diagonal
// one and one of the others; for FrontTop, Top is left out. The order is not uniform: the diagonal
// comes first for FrontTop but second for FrontBottom.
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

// Gives the neighbour's name for the same line in space, or None if the neighbour does not touch
// it. FrontTop {0, 1, 1} seen from Front {0, 0, 1} is {0, 1, -1}, which is BackTop. Seen from Back
// it would be {0, 1, 3}, which no edge has.
Edge FindEdgeLocationThatConnects(Edge sourceEdge, Near targetLocation) {
  // Seen from the neighbour, a line lies two half cells nearer along each step that led there.
  return FindAt<Edge>(OffsetOf(sourceEdge) - 2 * GetOffsetFromSource(targetLocation));
}

// A neighbour across a face shares four edges and gives four pairs; a diagonal one shares a single
// edge and gives one. The first edge of a pair belongs to the source cell, the second to the
// neighbour.
std::vector<ConnectableEdgeLocationPair> GetPairsForNeighborAt(Near neighborLocation) {
  if (!Find(neighborLocation)) {
    throw InvalidArgument(Format("No known connectable edge pairs for neighbor at: {0}", static_cast<int>(neighborLocation)),
                          "neighborLocation");
  }
  std::vector<ConnectableEdgeLocationPair> pairs;
  for (const auto& edge : Edges) {
    const Edge target = FindEdgeLocationThatConnects(edge.Flag, neighborLocation);
    if (target != Edge::None) pairs.push_back({edge.Flag, target});
  }
  return pairs;
}

std::vector<ConnectableEdgeLocationPair> GetEdgeLocationPairsThatConnect(Coordinates source, Coordinates target) {
  // Checked first so that the error speaks of cells. It rejects the same cell, corner neighbours
  // and cells further apart.
  if (!LocationExistsAtOffset(target - source)) {
    throw InvalidArgument(
        "Incompatible pair of neighboring cells. Cells must be adjacent to one another along at least one edge.");
  }
  return GetPairsForNeighborAt(OffsetFromCellToLocation(target - source));
}

// Unlike the lookups that throw, this returns an empty list for anything but a single face.
std::vector<Edge> GetEdges(FaceLocations face) {
  std::vector<Edge> edges;
  const auto* found = Find(face);
  if (!found) return edges;
  for (const auto& edge : Edges) {
    // The sum is positive only if the edge lies on the side the face points to. For Top, FrontTop
    // gives 1, BackBottom -1 and FrontLeft 0, so four edges remain.
    const Coordinates shared = edge.Offset * found->Offset;
    if (shared.X + shared.Y + shared.Z > 0) edges.push_back(edge.Flag);
  }
  return edges;
}

// Returns the face of the origin that points to the destination, then the opposite face of the
// destination. Distance does not matter: a way of {0, 0, 6} becomes {0, 0, 1} and gives Front and
// Back. If the cells are the same or differ along more than one axis, both are None.
std::pair<FaceLocations, FaceLocations> GetTouchingFacesInDirection(Coordinates origin, Coordinates destination) {
  const auto sign = [](int value) { return (value > 0) - (value < 0); };
  const Coordinates way = destination - origin, direction{sign(way.X), sign(way.Y), sign(way.Z)};
  return {FindAt<FaceLocations>(direction), FindAt<FaceLocations>(direction * -1)};
}

}  // namespace Ostrel::Nembra::GameCore
