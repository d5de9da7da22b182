#pragma once
#include <vector>

#include "engine/objects/scene_object.h"

namespace engine {

// Makes a used copy what a fresh copy of its source would be: which parts are switched on, where each stands, what the
// engine's own components show. It sits on copies that pools hand out again. What was added to the copy stays on it.
class Renewal final : public Component {
 public:
  static Renewal& AddTo(SceneObject& copy, const SceneObject& source);

  // While the copy is switched off. Its own place and size are for the taker to set.
  void Renew() const;
  bool Whole() const;  // no part was destroyed or hung elsewhere: nothing brings that back

 private:
  struct Part {
    Ref<SceneObject> Own;
    Ref<const SceneObject> Source;
    Ref<SceneObject> Parent;  // of its own; the copy itself may hang anywhere
  };
  struct Behaviour {
    Ref<Component> Own;
    Ref<const Component> Source;
  };
  void Note(SceneObject& own, const SceneObject& source);
  void Match(bool on) const;  // references between the parts of the source, when copied, point to the own ones
  std::vector<Part> parts_;  // the copy itself comes first
  std::vector<Behaviour> behaviours_;
};

}  // namespace engine
