#pragma once
#include <vector>

#include "engine/objects/scene_object.h"

namespace engine {

// Resets a used copy to what a fresh copy of its source would be: which parts are active, where each stands, what the
// engine's own components show. Added to the copies that pools hand out again. Parts that were added to the copy stay.
class Renewal final : public Component {
 public:
  static Renewal& AddTo(SceneObject& copy, const SceneObject& source);

  // Call it while the copy is inactive. Position and scale of the copy itself are left to the caller.
  void Renew() const;
  bool Whole() const;  // false once a part was destroyed or got another parent, which Renew cannot undo

 private:
  struct Part {
    Ref<SceneObject> Own;
    Ref<const SceneObject> Source;
    Ref<SceneObject> Parent;  // parent of Own; null for the copy itself, which may hang anywhere
  };
  struct Behaviour {
    Ref<Component> Own;
    Ref<const Component> Source;
  };
  void Note(SceneObject& own, const SceneObject& source);
  // While on, copied references to parts of the source become references to the parts of the copy.
  void Match(bool on) const;
  std::vector<Part> parts_;  // the copy itself comes first
  std::vector<Behaviour> behaviours_;
};

}  // namespace engine
