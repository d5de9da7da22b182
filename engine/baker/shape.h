#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/baker/tone.h"
#include "engine/baker/workshop.h"
#include "engine/data/describe.h"

namespace engine::baker {

// One part of a model's recipe. Every kind stands on its lower middle unless it says otherwise.
class Shape : public Part {
 public:
  static void Describe(TypeBuilder<Shape>& type);

  void Add(Workshop& shop) const;  // with its copies, in its place

  Vec3 At{0};  // metres
  Quat Turn = NoRotation;
  Vec3 Scale{1};
  Tone Colour;
  std::optional<Tone> Top;  // for what faces up
  float EdgeLight = 1.1f;  // brightness of the bevels
  float Glow = -1;  // 0 to 1: keeps its own light in every theme and glows so much. Below 0: lit by the scene
  std::string Joint;  // that moves it, and from which it is placed; empty: that of the group around it
  int Copies = 1;
  Vec3 Step{0};  // from one copy to the next, metres
  Quat StepTurn = NoRotation;  // the same, about the model's origin
  bool Mirrored = false;  // once more on the other side (-x)
  bool OnlyShade = false;  // throws its shadow and is never seen itself
  std::vector<std::string> OnlyIn;  // names of themes; empty: all
  int FromDetail = 0, UntilDetail = 9;  // levels that show it: 0 is the nearest; the second is the first one without it

 protected:
  virtual void Make(Workshop& shop) const = 0;  // around the origin
  Paint PaintFor(Workshop& shop) const;
};

using Shapes = std::vector<std::unique_ptr<Shape>>;

}  // namespace engine::baker
