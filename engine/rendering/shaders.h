#pragma once
#include <array>
#include <cstdint>
#include <initializer_list>

#include "engine/math/vector.h"

namespace engine {

// The uniform block that all shaders of one camera share, in its layout in memory.
struct CameraBlock {
  Mat4 ToClip{1};
  Vec4 Eye{0};  // position; w: seconds of game time
  Vec4 RightBend{0};  // the camera's right, flat on the ground; w: sideways bend per square metre
  Vec4 ToSun{0};  // w: downwards bend per square metre
  Vec4 Sun{0}, AmbientAbove{0}, AmbientBelow{0}, Fill{0};  // squared colours: light adds up in them
  Vec4 FogNear{0}, FogFar{0}, FogSun{0}, FogTowards{0}, Mist{0};
  Vec4 FogRange{0};  // start, 1 / length, most, haze towards the sun
  Vec4 MistRange{0};  // top, 1 / depth (negative)
  Vec4 ShadowDark{0};  // how much of each colour a full shadow takes
};

inline constexpr int MostJoints = 48;
struct JointBlock {
  std::array<Vec4, MostJoints * 3> Rows;  // three rows of each matrix, from rest to the world
};

// clang-format off
enum class Program : std::uint8_t {
  Lit, Glass, Ethereal,                                // meshes
  Figure, FigureGlass, FigureShadow, Outline,  // jointed ones
  ShadowSheet, Blob,                           // ground
  OpenSky, Backdrop, Horizon, EveningSky, StarrySky, SkyLayer,  // sky
  Flat, Fill, Grey, Frame, Line,                       // triangle lists
  Grade, Count                                         // the whole picture
};
// clang-format on

// The shader programs, compiled when they are first used.
class Shaders {
 public:
  ~Shaders();

  // Makes it the current program, and compiles it if needed.
  void Use(Program program);
  int WarmUp(int count);  // compiles up to `count` programs ahead; returns how many are left
  // Sets uValues of the current program from the first on, at most 7: see the comments in shaders.cpp.
  void SetValues(std::initializer_list<Vec4> values);

 private:
  struct Compiled {
    std::uint32_t Handle = 0;
    std::int32_t Values = -1;  // place of the uniform uValues
  };
  std::array<Compiled, static_cast<int>(Program::Count)> programs_;
  const Compiled* current_ = nullptr;
};

// Locations of vertex attributes.
namespace Attribute {
enum : std::uint32_t { Position, Normal, Colour, Sun, Joint, Uv, Row0, Row1, Row2, Tint, Heading };
}
namespace Block {
enum : std::uint32_t { Camera, Joints };
}

}  // namespace engine
