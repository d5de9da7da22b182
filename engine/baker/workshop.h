#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/baker/dice.h"
#include "engine/baker/mesh_builder.h"
#include "engine/baker/tone.h"

namespace engine {
class Theme;
}

namespace engine::baker {

struct RestingJoint {
  std::string Name;
  Mat4 ToModel{1};
};

// What shapes need while they are made: the mesh under construction, colours, random numbers and the level of detail.
struct Workshop {
  MeshBuilder& Mesh;
  const Theme* Theme;  // null: only fixed colours
  engine::baker::Dice Dice;
  int Detail = 0;  // 0 near, 1 beyond some 14 m, 2 beyond some 27 m
  std::vector<RestingJoint> Joints = {};
  bool UsedTheme = false;  // set once any colour came out of the palette
  std::vector<std::string> Complaints = {};

  bool In(std::string_view theme) const;
  Vec3 Colour(const Tone& tone);  // random within the tone's range
  Vec3 Colour(std::string_view palette, float at);  // the colour at this point of the palette's range

  int FindJoint(std::string_view name);  // -1, with a complaint, when there is none
  float Bevel(float metres) const { return Detail < 2 && !FarFrom(metres, 0.05f) ? metres : 0; }
  // Whether something of that size appears so small at this level of detail that it needs less detail.
  bool FarFrom(float metres, float small) const { return metres < small * static_cast<float>(Detail); }
  void Complain(std::string text) { Complaints.push_back(std::move(text)); }
};

// Gives one part random numbers of its own, so that a change inside it does not reshape the parts after it.
class OwnDice {
 public:
  explicit OwnDice(Workshop& shop) : shop_(shop), next_(shop.Dice.Next()) { shop.Dice = Dice(next_); }
  ~OwnDice() { shop_.Dice = Dice(next_ ^ 0x9E3779B9u); }
  OwnDice(const OwnDice&) = delete;

 private:
  Workshop& shop_;
  std::uint32_t next_;
};

}  // namespace engine::baker
