#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/baker/tone.h"
#include "engine/baker/workshop.h"
#include "engine/data/describe.h"

namespace engine::baker {

// A part of a model's recipe. Its origin is the middle of its lower side, unless a kind says otherwise.
class Shape : public Part {
 public:
  static void Describe(TypeBuilder<Shape>& type);

  void Add(Workshop& shop) const;  // adds it and its copies to the mesh

  Vec3 At{0};  // metres
  Quat Turn = NoRotation;
  Vec3 Scale{1};
  Tone Colour;
  std::optional<Tone> Top;  // for faces that look up
  float EdgeLight = 1.1f;  // brightness of the bevels
  float Glow = -1;  // 0 to 1: looks the same in every theme and glows so much. Below 0: lit by the scene
  std::string Joint;  // the joint that moves it, and that At is relative to; empty: that of the group around it
  int Copies = 1;
  Vec3 Step{0};  // metres from one copy to the next
  Quat StepTurn = NoRotation;  // turn from one copy to the next, about the model's origin
  bool Mirrored = false;  // adds a mirrored copy on the other side (-x)
  bool OnlyShade = false;  // casts its shadow, but is never drawn
  std::vector<std::string> OnlyIn;  // names of themes; empty: all
  // Shown from the first level of detail, 0 being the nearest, to before the second.
  int FromDetail = 0, UntilDetail = 9;

 protected:
  virtual void Make(Workshop& shop) const = 0;  // around the origin
  Paint PaintFor(Workshop& shop) const;
};

using Shapes = std::vector<std::unique_ptr<Shape>>;

}  // namespace engine::baker
