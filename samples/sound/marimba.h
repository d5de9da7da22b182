#pragma once
#include <string>
#include <vector>

#include "engine/audio/sound_source.h"
#include "engine/objects/component.h"
#include "engine/ui/pointer.h"

namespace samples {

// Wooden bars side by side. Touch one to strike it, or run a finger over them.
class Marimba final : public engine::Component, public engine::IPointerDownHandler, public engine::IDragHandler {
 public:
  static void Describe(engine::TypeBuilder<Marimba>& type);
  void OnStart() override;
  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;

 private:
  int BarAt(engine::Vec2 point) const;
  void Strike(int bar);

  std::string notes_;  // a note for each bar, from left to right
  engine::Ref<engine::SceneObject> bar_;  // template of a bar
  engine::Ref<engine::SoundSource> source_;  // its clip is a C4

  std::vector<float> frequencies_;
  std::vector<engine::Ref<engine::SceneObject>> bars_;
  int struck_ = -1;  // bar that the finger is on; -1 for none
};

}  // namespace samples
