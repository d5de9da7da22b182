#pragma once
#include <bit>
#include <span>
#include <string>
#include <string_view>
#include <utility>

#include "engine/data/flags.h"
#include "engine/errors/errors.h"
#include "framework/grids/volumes.h"
#include "framework/names.h"

// Names for the neighbours of a cell, and for the cell's own sides. Front is +Z, top +Y, right +X. The values are
// flags.
namespace Ostrel::Nembra::GameCore {

// The 6 neighbours that share a face with the cell.
enum class FaceAdjacentNeighborLocations { None, Front = 2, Back = 4, Left = 8, Right = 16, Top = 32, Bottom = 64 };

// The 18 neighbours that share a face or an edge with the cell.
enum class EdgeAdjacentNeighborLocations {
  None,
  FrontTop = 1,
  Front = 2,
  FrontBottom = 4,
  BackTop = 8,
  Back = 16,
  BackBottom = 32,
  TopLeft = 64,
  Left = 128,
  BottomLeft = 256,
  TopRight = 512,
  Right = 1024,
  BottomRight = 2048,
  Top = 4096,
  Bottom = 8192,
  FrontLeft = 16384,
  BackLeft = 32768,
  FrontRight = 65536,
  BackRight = 131072
};

enum class FaceLocations { None, Top = 1, Bottom = 2, Left = 4, Right = 8, Front = 16, Back = 32 };

enum class EdgeLocations {
  None,
  FrontTop = 1,
  FrontBottom = 2,
  FrontLeft = 4,
  FrontRight = 8,
  BackTop = 16,
  BackBottom = 32,
  BackLeft = 64,
  BackRight = 128,
  TopLeft = 256,
  BottomLeft = 512,
  TopRight = 1024,
  BottomRight = 2048
};

enum class VertexLocations {
  FrontTopLeft = 1,
  FrontTopRight = 2,
  FrontBottomLeft = 4,
  FrontBottomRight = 8,
  BackTopLeft = 16,
  BackTopRight = 32,
  BackBottomLeft = 64,
  BackBottomRight = 128
};

void AreFlags(FaceAdjacentNeighborLocations);
void AreFlags(EdgeAdjacentNeighborLocations);
void AreFlags(FaceLocations);
void AreFlags(EdgeLocations);
void AreFlags(VertexLocations);

// A single flag with its offset from the middle of the cell.
template <class E>
struct Location {
  E Flag;
  std::string_view Name;
  Coordinates Offset;
};
// All single flags in ascending order.
std::span<const Location<FaceAdjacentNeighborLocations>> AllLocations(FaceAdjacentNeighborLocations);
std::span<const Location<EdgeAdjacentNeighborLocations>> AllLocations(EdgeAdjacentNeighborLocations);
std::span<const Location<FaceLocations>> AllLocations(FaceLocations);
std::span<const Location<EdgeLocations>> AllLocations(EdgeLocations);

template <class E>
concept IsLocation = requires(E e) {
  AllLocations(e);
};

template <IsLocation E>
constexpr bool HasMoreThanOneFlagSet(E locations) {
  return std::popcount(static_cast<unsigned>(locations)) > 1;
}

template <IsLocation E>
std::string NamesOfLocations(E flags) {  // "Front, Back"
  std::string names;
  for (const auto& location : AllLocations(flags)) {
    if (HasAll(flags, location.Flag)) names.append(names.empty() ? "" : ", ").append(location.Name);
  }
  return names.empty() ? "None" : names;
}

// Throw InvalidArgument unless exactly one flag is set.
Coordinates GetOffsetFromCenter(FaceAdjacentNeighborLocations location);
Coordinates GetOffsetFromSource(EdgeAdjacentNeighborLocations location);

// OffsetFromCellToLocation throws InvalidArgument when no neighbour has this offset.
bool LocationExistsAtOffset(Coordinates offset);
EdgeAdjacentNeighborLocations OffsetFromCellToLocation(Coordinates offset);

// ---- edges of a cell, or of a block of cells ----

Axis GetAxis(EdgeLocations edge);  // the axis along which the edge runs
int GetLength(EdgeLocations edge, GridDimensions dimensions);
// The edge's cell that is nearest to (0, 0, 0).
Coordinates GetStartingCoordinates(EdgeLocations edge, GridDimensions dimensions);
std::pair<EdgeAdjacentNeighborLocations, EdgeAdjacentNeighborLocations> GetConnectableNeighborLocations(
    EdgeLocations forEdge);

// An edge of a cell, and the edge of its neighbour that lies on the same line.
struct ConnectableEdgeLocationPair {
  EdgeLocations SourceEdgeLocation, TargetEdgeLocation;
  friend bool operator==(ConnectableEdgeLocationPair, ConnectableEdgeLocationPair) = default;
};
std::span<const ConnectableEdgeLocationPair> GetPairsForNeighborAt(EdgeAdjacentNeighborLocations neighborLocation);
// Whether the cells share a face or an edge. GetEdgeLocationPairsThatConnect throws InvalidArgument when they do not.
bool EdgeLocationPairExistsFor(Coordinates source, Coordinates target);
std::span<const ConnectableEdgeLocationPair> GetEdgeLocationPairsThatConnect(Coordinates source, Coordinates target);
// None when the edge does not touch this neighbour.
EdgeLocations FindEdgeLocationThatConnects(EdgeLocations sourceEdge, EdgeAdjacentNeighborLocations targetLocation);

// ---- faces ----

std::span<const EdgeLocations> GetEdges(FaceLocations face);
// The faces of two cells that look at each other; None for cells that do not lie in one row.
std::pair<FaceLocations, FaceLocations> GetTouchingFacesInDirection(Coordinates origin, Coordinates destination);

// Thrown for a neighbour that a cell does not have.
struct NeighborDoesNotExistException : Error {
  using Error::Error;
};

}  // namespace Ostrel::Nembra::GameCore
