/*
 * Drives a sample interface: it switches pages, fills a long list with made-up goals, opens a
 * popup and shows buttons in their pressed look. The list is filled at the start from a row
 * template whose parts are found by their path. Open and Ask are also exposed as operations under
 * those names.
 */
#include "samples/screen/screen_sample.h"

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/entrance.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "framework/objects/part_of.h"

namespace samples {

using namespace engine;
using Ostrel::Nembra::Utilities::PartOf;

void ScreenSample::Describe(TypeBuilder<ScreenSample>& type) {
  type.Field("Pages", &ScreenSample::pages_)
      .Field("TabMarks", &ScreenSample::tabMarks_)
      .Field("Held", &ScreenSample::held_)
      .Field("List", &ScreenSample::list_)
      .Field("Row", &ScreenSample::row_)
      .Field("Popup", &ScreenSample::popup_)
      .Field("RowCount", &ScreenSample::rowCount_)
      .Operation("Open", &ScreenSample::Open)
      .Operation("Ask", &ScreenSample::Ask);
}

void ScreenSample::OnStart() {
  FillList();
  StartRoutine(HoldForEver());
}

void ScreenSample::Open(int page) {
  // Pages and tab marks go in pairs, so tabMarks_ needs at least as many entries as pages_. A
  // number outside the range hides all pages and marks.
  for (int i = 0; i < static_cast<int>(pages_.size()); ++i) {
    pages_[i]->SetActive(i == page);
    tabMarks_[i]->SetActive(i == page);
  }
}

// Finds a part of a row by its path, such as "Goal/Line/Text". A template that lacks the place
// raises an error naming both the row's origin and the path.
template <class T>
static T& PartAt(const SceneObject& row, const char* place) {
  if (const SceneObject* const part = row.Child(place)) return PartOf<T>(*part);
  throw NotFound(row.Origin() + " has no " + place);
}

void ScreenSample::FillList() {
  // Icons and Names are matched by index, and the 7 in the loop is their length; change all three
  // together.
  static constexpr const char* Icons[] = {"icons/jump", "icons/slide",  "icons/coin",  "icons/heart",
                                          "icons/flag", "icons/magnet", "icons/shield"};
  static constexpr const char* Names[] = {"Jump over hurdles",     "Slide under banners", "Collect coins",
                                          "Run without a scratch", "Reach the old gate",  "Use a magnet",
                                          "Use a shield"};
  for (int i = 0; i < rowCount_; ++i) {
    SceneObject& row = Instantiate(*row_, list_.Get());
    // Varied but repeatable figures. The goal runs from 5 to 44, so it is never a zero divisor,
    // and the remainder keeps done between 0 and the goal. For i = 9: kind 2, goal 14, done 63 %
    // 15 = 3, shown as "10. Collect coins", "3 / 14" and a bar about 21% full.
    const int kind = i % 7, goal = 5 + i % 40, done = i * 7 % (goal + 1);
    PartAt<Image>(row, "Icon").SetSprite(assets->Find<Sprite>(Icons[kind]));
    PartAt<Label>(row, "Goal/Line/Text").SetText(Format("{0}. {1}", i + 1, Names[kind]));
    PartAt<Label>(row, "Goal/Line/Count").SetText(Format("{0} / {1}", done, goal));
    PartAt<Image>(row, "Goal/Bar/Fill").SetFillAmount(static_cast<float>(done) / static_cast<float>(goal));
  }
}

void ScreenSample::Ask() {
  SceneObject& popup = Instantiate(*popup_, &Owner());
  // Whichever button is clicked closes the popup. It is destroyed when its leaving animation
  // completes, as destroying it at once would cut that short. The lambdas refer to the popup
  // object and not to a local, so they stay valid after Ask returns.
  for (Button* button : popup.FindAllInChildren<Button>(Which::All)) {
    button->Clicked.Add(&popup,
                        [&popup] { PartOf<Entrance>(popup).Leave().OnComplete([&popup] { Destroy(&popup); }); });
  }
}

Routine ScreenSample::HoldForEver() {
  co_await NextFrame();
  // Sends a press with no release after it, one frame after the start.
  for (const Ref<SceneObject>& object : held_) PartOf<Button>(*object).OnPointerDown({});
}

}  // namespace samples
