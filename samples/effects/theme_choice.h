#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/theme.h"

namespace samples {

// Chooses the theme of the world by the digit keys.
class ThemeChoice final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<ThemeChoice>& type);
  void OnCreate() override;
  void OnUpdate() override;

 private:
  struct Entry {
    static void Describe(engine::TypeBuilder<Entry>& type);
    engine::Ref<engine::Theme> Theme;
    std::vector<engine::Ref<engine::SceneObject>> Only;  // objects that only this theme shows
  };
  void Choose(int index);
  std::vector<Entry> Themes_;
  int First_ = 0;
};

}  // namespace samples
