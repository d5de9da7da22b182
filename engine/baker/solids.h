#pragma once
#include "engine/baker/shape.h"

namespace engine::baker {

struct BoxShape final : Shape {
  static void Describe(TypeBuilder<BoxShape>& type);
  Vec3 Size{1};  // metres
  float Taper = 1;  // size of its upper face as a share of the lower
  float Bevel = 0.05f;  // metres
  void Make(Workshop& shop) const override;
};

struct PrismShape final : Shape {
  static void Describe(TypeBuilder<PrismShape>& type);
  int Sides = 6;
  float Radius = 0.5f, TopRadius = -1;  // metres; below 0 the upper radius is the same
  float Height = 1;
  float Bevel = 0.03f;
  void Make(Workshop& shop) const override;
};

// A flat, convex outline with a thickness: signs, teeth, stripes.
struct PlateShape final : Shape {
  static void Describe(TypeBuilder<PlateShape>& type);
  std::vector<Vec2> Outline;  // metres in x and y, in order around it
  float Depth = 0.1f;  // metres along z, from the middle
  float Bevel = 0.03f;
  bool Thin = false;  // without a rim: for small or distant plates
  void Make(Workshop& shop) const override;
};

// A ball around its middle, or an egg: foliage, heads, curls.
struct BallShape final : Shape {
  static void Describe(TypeBuilder<BallShape>& type);
  Vec3 Size{1};  // metres, its whole width
  int Faces = 32;  // 20, 32 or 80
  float Rough = 0;  // depth of its dents, as a share of the radius
  float Soft = 1;  // 0: every facet shows; 1: none does
  std::optional<Tone> Crown;  // the colour towards its upper end
  void Make(Workshop& shop) const override;
};

struct TurnedRing {
  static void Describe(TypeBuilder<TurnedRing>& type);
  float Height = 0, Radius = 1;  // metres
  std::optional<Tone> Colour;  // none: the colour of the ring below
};

// A body as from a lathe: pots, coins, torsos.
struct TurnedShape final : Shape {
  static void Describe(TypeBuilder<TurnedShape>& type);
  std::vector<TurnedRing> Rings;  // the cross-sections from the lowest to the highest
  int Sides = 8;
  float Soft = 0.6f;
  float Depth = 1;  // depth as a share of the width
  bool OpenBelow = false, OpenAbove = false;
  void Make(Workshop& shop) const override;
};

// A soft bar with round ends.
struct LimbShape final : Shape {
  static void Describe(TypeBuilder<LimbShape>& type);
  Vec3 From{0}, To{0, 1, 0};  // metres
  float Radius = 0.1f, EndRadius = -1;
  int Sides = 7;
  void Make(Workshop& shop) const override;
};

// A band along points, such as a scarf or a tail.
struct BandShape final : Shape {
  static void Describe(TypeBuilder<BandShape>& type);
  std::vector<Vec3> Points;  // metres
  float Width = 0.1f, EndWidth = -1;  // metres
  float Thickness = 0.05f;
  float Roll = 0;  // degrees about its length, from one end to the other
  std::optional<Tone> Stripe;  // a stripe across the band near its end
  std::vector<std::string> Joints;  // each moves an equal part of its length; none: Joint moves it all
  void Make(Workshop& shop) const override;
};

// Several parts that are placed together and keep their own colours.
struct GroupShape final : Shape {
  static void Describe(TypeBuilder<GroupShape>& type);
  Shapes Parts;
  void Make(Workshop& shop) const override;
};

}  // namespace engine::baker
