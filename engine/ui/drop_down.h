#pragma once
#include <string>
#include <vector>

#include "engine/data/event.h"
#include "engine/ui/selectable.h"

namespace engine {

class Label;
class SceneObject;

// One choice out of a list that unfolds at a touch.
class DropDown final : public Selectable, public IPointerClickHandler {
 public:
  static void Describe(TypeBuilder<DropDown>& type);

  const std::vector<std::string>& Options() const { return options_; }
  void SetOptions(std::vector<std::string> options);
  int Index() const { return index_; }
  void SetIndex(int index);  // tells `Changed` when it is news
  void SetWithoutTelling(int index);
  void RefreshShownValue();
  Event<int> Changed;

  void Unfold();
  void Fold();
  void OnPointerClick(const PointerEvent&) override;
  void OnEnable() override { RefreshShownValue(); }
  void OnDisable() override;

 private:
  std::vector<std::string> options_;
  int index_ = 0;
  Ref<Label> caption_;  // the chosen one
  Ref<SceneObject> list_;  // inactive until it unfolds; its own button folds it again
  Ref<SceneObject> row_;  // inactive, in the list: copied for each option. A button with a label
  std::vector<Ref<SceneObject>> rows_;
};

}  // namespace engine
