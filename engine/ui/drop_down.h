#pragma once
#include <string>
#include <vector>

#include "engine/data/event.h"
#include "engine/ui/selectable.h"

namespace engine {

class Label;
class SceneObject;

// A choice from a list that unfolds when it is touched.
class DropDown final : public Selectable, public IPointerClickHandler {
 public:
  static void Describe(TypeBuilder<DropDown>& type);

  const std::vector<std::string>& Options() const { return options_; }
  void SetOptions(std::vector<std::string> options);
  int Index() const { return index_; }
  void SetIndex(int index);  // calls Changed if the index is another one
  void SetWithoutEvent(int index);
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
  Ref<Label> caption_;  // shows the chosen option
  Ref<SceneObject> list_;  // the unfolded list, inactive until the drop-down is touched; a button in it folds it again
  Ref<SceneObject> row_;  // template for the options, inactive inside the list: a button with a label
  std::vector<Ref<SceneObject>> rows_;
};

}  // namespace engine
