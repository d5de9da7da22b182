#include "samples/screen/screen_sample.h"

#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "engine/ui/entrance.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

namespace samples {

using namespace engine;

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
  for (int i = 0; i < static_cast<int>(pages_.size()); ++i) {
    pages_[i]->SetActive(i == page);
    tabMarks_[i]->SetActive(i == page);
  }
}

void ScreenSample::FillList() {
  static constexpr const char* Icons[] = {"icons/jump", "icons/slide",  "icons/coin",  "icons/heart",
                                          "icons/flag", "icons/magnet", "icons/shield"};
  static constexpr const char* Names[] = {"Jump over hurdles",     "Slide under banners", "Collect coins",
                                          "Run without a scratch", "Reach the old gate",  "Use a magnet",
                                          "Use a shield"};
  for (int i = 0; i < rowCount_; ++i) {
    SceneObject& row = Instantiate(*row_, list_.Get());
    const int kind = i % 7, goal = 5 + i % 40, done = i * 7 % (goal + 1);
    row.Child("Icon")->Find<Image>()->SetSprite(assets->Find<Sprite>(Icons[kind]));
    row.Child("Goal/Line/Text")->Find<Label>()->SetText(Format("{0}. {1}", i + 1, Names[kind]));
    row.Child("Goal/Line/Count")->Find<Label>()->SetText(Format("{0} / {1}", done, goal));
    row.Child("Goal/Bar/Fill")->Find<Image>()->SetFillAmount(static_cast<float>(done) / static_cast<float>(goal));
  }
}

void ScreenSample::Ask() {
  SceneObject& popup = Instantiate(*popup_, &Owner());
  for (Button* button : popup.FindAllInChildren<Button>(Which::All)) {
    button->Clicked.Add(&popup,
                        [&popup] { popup.Find<Entrance>()->Leave().OnComplete([&popup] { Destroy(&popup); }); });
  }
}

Routine ScreenSample::HoldForEver() {
  co_await NextFrame();
  for (const Ref<SceneObject>& object : held_) object->Find<Button>()->OnPointerDown({});
}

}  // namespace samples
