#pragma once
#include "engine/baker/shape.h"

namespace engine::baker {

// Plants take their colours from "growth" and "moss" in the palette.

struct MossShape final : Shape {  // a flat patch between stones
  static void Describe(TypeBuilder<MossShape>& type);
  float Radius = 0.3f;  // metres
  void Make(Workshop& shop) const override;
};

struct GrassShape final : Shape {  // a single tuft
  static void Describe(TypeBuilder<GrassShape>& type);
  float Size = 1;
  void Make(Workshop& shop) const override;
};

struct FlowerShape final : Shape {
  static void Describe(TypeBuilder<FlowerShape>& type);
  void Make(Workshop& shop) const override;
};

struct BushShape final : Shape {
  static void Describe(TypeBuilder<BushShape>& type);
  float Size = 1;  // metres, roughly its height
  int Balls = 4;
  bool Fine = false;  // its middle has 80 faces instead of 32
  void Make(Workshop& shop) const override;
};

struct TreeShape final : Shape {
  static void Describe(TypeBuilder<TreeShape>& type);
  float Size = 1;  // 1 is some 4.5 m high
  float Flatness = 0.78f;  // height of its foliage as a share of the width
  bool Blossoming = false;  // with flowers in the palette's "blossom"
  bool Fine = false;
  void Make(Workshop& shop) const override;
};

struct IvyShape final : Shape {  // climbs around a column at the origin, on its -z side
  static void Describe(TypeBuilder<IvyShape>& type);
  float Radius = 0.46f, Height = 1.9f;  // size of the column in metres
  void Make(Workshop& shop) const override;
};

struct VineShape final : Shape {  // hangs down from the origin
  static void Describe(TypeBuilder<VineShape>& type);
  float Shortest = 0.6f, Longest = 1.7f;  // metres
  void Make(Workshop& shop) const override;
};

void AddMoss(Workshop& shop, Vec3 at, float radius);
void AddBush(Workshop& shop, Vec3 at, float size, int balls, bool fine = false);
void AddGrass(Workshop& shop, Vec3 at, float size);

}  // namespace engine::baker
