#pragma once
#include "engine/baker/shape.h"

namespace engine::baker {

// Old stonework in the palette's "stone", with "moss" in its joints. Every shape begins at the origin and goes along
// +z.

struct Hole {
  static void Describe(TypeBuilder<Hole>& type);
  int Strip = 0;  // index from the left
  float From = 0, To = 1;  // metres along z
};

// A floor of slabs in strips side by side, its middle at x = 0 and its top at y = 0. No slab belongs to two strips.
struct PavingShape final : Shape {
  static void Describe(TypeBuilder<PavingShape>& type);
  int Strips = 3;
  float Width = 3, Length = 12;  // metres; the width is one strip's
  std::vector<Hole> Holes;  // places without slabs, where the masonry under the floor shows
  float Moss = 1;  // how much moss grows in the seams
  // Metres by which its bed reaches out on both sides, under walls; 0 for floors that lie side by side.
  float Apron = 1;
  float Calm = -1;  // 1: light and plain, 0: of many tones; below 0: the middle strip is calm, the others are not
  void Make(Workshop& shop) const override;

 private:
  void Strip(Workshop& shop, int strip) const;
  void Slab(Workshop& shop, int strip, float x, float width, float z, float length, bool edge) const;
  void Bed(Workshop& shop, int strip) const;
  void Edge(Workshop& shop, const Hole& hole) const;
  static void Courses(Workshop& shop, float length, float depth, float bevel, const Mat4& place);
  bool Middle(int strip) const { return Calm < 0 ? strip * 2 + 1 == Strips : Calm > 0.5f; }  // lighter and calmer
  float Left(int strip) const { return (static_cast<float>(strip) - static_cast<float>(Strips) / 2) * Width; }
};

// A low, broken parapet on a footing, with plants where stones are missing.
struct WallShape final : Shape {
  static void Describe(TypeBuilder<WallShape>& type);
  float Length = 12;  // metres
  std::vector<Hole> Holes;  // stretches without wall; Strip is ignored
  void Make(Workshop& shop) const override;
};

struct ColumnShape final : Shape {
  static void Describe(TypeBuilder<ColumnShape>& type);
  float Height = 3.6f;  // metres up to the upper end of the shaft
  float Size = 1;  // thickness; 1 is 0.9 m
  bool Broken = false;  // has no capital
  Shapes Crown;  // stand on the capital
  void Make(Workshop& shop) const override;
};

// A ring of wedge-shaped stones, standing on y = 0 and seen along z.
struct ArchShape final : Shape {
  static void Describe(TypeBuilder<ArchShape>& type);
  float Inner = 5.1f, Thickness = 2.05f, Depth = 2.1f;  // metres
  float Rise = 0.8f;  // height as a share of half the width
  int Stones = 11;
  bool Keystone = true;
  float Bevel = 0.1f;
  void Make(Workshop& shop) const override;
};

}  // namespace engine::baker
