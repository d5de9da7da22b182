#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "engine/rendering/theme.h"

namespace samples {

// Dresses the world. The digit keys choose another theme, and each theme shows its own objects.
class ThemeChoice final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<ThemeChoice>& type);
  void OnCreate() override;
  void OnUpdate() override;

 private:
  struct Entry {
    static void Describe(engine::TypeBuilder<Entry>& type);
    engine::Ref<engine::Theme> Theme;
    std::vector<engine::Ref<engine::SceneObject>> Only;  // what no other theme shows
  };
  void Choose(int index);
  std::vector<Entry> Themes_;
  int First_ = 0;
};

}  // namespace samples
