#pragma once
#include "engine/baker/shape.h"

namespace engine::baker {

struct BoxShape final : Shape {
  static void Describe(TypeBuilder<BoxShape>& type);
  Vec3 Size{1};  // metres
  float Taper = 1;  // size of its upper face by the lower one
  float Bevel = 0.05f;  // metres
  void Make(Workshop& shop) const override;
};

struct PrismShape final : Shape {
  static void Describe(TypeBuilder<PrismShape>& type);
  int Sides = 6;
  float Radius = 0.5f, TopRadius = -1;  // metres; below 0: the same as below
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
  bool Thin = false;  // has no rim: for what is small or far away
  void Make(Workshop& shop) const override;
};

// A ball around its middle, or an egg: foliage, heads, curls.
struct BallShape final : Shape {
  static void Describe(TypeBuilder<BallShape>& type);
  Vec3 Size{1};  // metres, its whole width
  int Faces = 32;  // 20, 32 or 80
  float Rough = 0;  // dents, as a part of its radius
  float Soft = 1;  // 0 shows every facet, 1 none
  std::optional<Tone> Crown;  // the colour towards its upper end
  void Make(Workshop& shop) const override;
};

struct TurnedRing {
  static void Describe(TypeBuilder<TurnedRing>& type);
  float Height = 0, Radius = 1;  // metres
  std::optional<Tone> Colour;  // else that of the ring before
};

// A body as from a lathe: pots, coins, torsos.
struct TurnedShape final : Shape {
  static void Describe(TypeBuilder<TurnedShape>& type);
  std::vector<TurnedRing> Rings;  // from below
  int Sides = 8;
  float Soft = 0.6f;
  float Depth = 1;  // its depth by its width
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

// A band along points: scarves, tails.
struct BandShape final : Shape {
  static void Describe(TypeBuilder<BandShape>& type);
  std::vector<Vec3> Points;  // metres
  float Width = 0.1f, EndWidth = -1;  // metres
  float Thickness = 0.05f;
  float Roll = 0;  // degrees about its length, from one end to the other
  std::optional<Tone> Stripe;  // a cross band near its end
  std::vector<std::string> Joints;  // share its length evenly; none: its one joint moves it all
  void Make(Workshop& shop) const override;
};

// Parts that share a place, colours of their own.
struct GroupShape final : Shape {
  static void Describe(TypeBuilder<GroupShape>& type);
  Shapes Parts;
  void Make(Workshop& shop) const override;
};

}  // namespace engine::baker
