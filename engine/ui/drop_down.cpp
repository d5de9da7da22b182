/*
 * Lets the user choose one of several texts. A click unfolds the list by copying the template row
 * once for each option; a click on a row folds the list, which destroys the copies, and then sets
 * the index. All changes of the index go through SetWithoutEvent, which also updates the caption.
 */
#include "engine/ui/drop_down.h"

#include <algorithm>

#include "engine/objects/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"

namespace engine {

void DropDown::Describe(TypeBuilder<DropDown>& type) {
  type.Base<Selectable>()
      .Field("Options", &DropDown::options_)
      .Field("Index", &DropDown::index_)
      .Field("Caption", &DropDown::caption_)
      .Field("List", &DropDown::list_)
      .Field("Row", &DropDown::row_)
      .Field("Changed", &DropDown::Changed)
      .Operation("Fold", &DropDown::Fold);
}

void DropDown::SetOptions(std::vector<std::string> options) {
  Fold();
  options_ = std::move(options);
  SetWithoutEvent(index_);
}

void DropDown::SetIndex(int index) {
  const int former = index_;
  SetWithoutEvent(index);
  if (index_ != former) Changed(index_);
}

void DropDown::SetWithoutEvent(int index) {
  // With three options, 5 becomes 2; without options the index is 0 and the caption empty.
  index_ = std::clamp(index, 0, std::max(static_cast<int>(options_.size()) - 1, 0));
  RefreshShownValue();
}

void DropDown::RefreshShownValue() {
  if (caption_) caption_->SetText(index_ < static_cast<int>(options_.size()) ? options_[index_] : "");
}

void DropDown::OnPointerClick(const PointerEvent&) {
  if (IsInteractable()) Unfold();
}

void DropDown::Unfold() {
  // A list that is already open is left alone, or its rows would appear twice.
  if (!list_ || !row_ || list_->ActiveItself()) return;
  for (int i = 0; i < static_cast<int>(options_.size()); ++i) {
    SceneObject& row = Instantiate(*row_, row_->Parent());
    row.SetActive(true);
    if (auto* label = row.FindInChildren<Label>(Which::All)) label->SetText(options_[i]);
    if (auto* button = row.FindInChildren<Button>(Which::All)) {
      button->Clicked.Add(this, [this, i] {
        // Folding first lets listeners of Changed find the list closed.
        Fold();
        SetIndex(i);
      });
    }
    rows_.push_back(&row);
  }
  list_->SetActive(true);
}

void DropDown::Fold() {
  if (list_) list_->SetActive(false);
  for (const Ref<SceneObject>& row : rows_) Destroy(row);
  rows_.clear();
}

void DropDown::OnDisable() {
  Selectable::OnDisable();
  Fold();
}

}  // namespace engine
