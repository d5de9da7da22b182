#include "engine/text/text.h"
#include "engine/ui/label.h"
#include "run/flow/whole_run.h"

namespace Vantor {
namespace {

using UI::UIViewRole;

// Texts in a file are samples of what code writes there. Marks such as "!" say the same to everybody.
bool IsSample(const Label& label) {
  return std::ranges::any_of(label.Text(), [](unsigned char c) { return std::isalnum(c); });
}

// Where a screen still says what its file says.
void FindSamples(const SceneObject& shown, const SceneObject& file, std::string& found) {
  if (!shown.ActiveItself()) return;
  const Label *const now = shown.Find<Label>(), *const then = file.Find<Label>();
  if (now && then && IsSample(*then) && now->Text() == then->Text()) found += shown.Path() + ": " + then->Text() + "\n";
  file.EachChild([&](const SceneObject& child) {
    if (const SceneObject* const same = shown.Child(child.Name())) FindSamples(*same, child, found);
  });
}

TEST_F(WholeRun, NoPageShowsANewPlayerWhatWasOnlyASample) {
  ASSERT_TRUE(HubComes());
  auto& views = Service<UI::UIManager>();
  std::string found;
  const auto look = [&](const UI::UIViewEntry& entry) {
    const auto view = views.LoadView(entry.UIViewId);
    ASSERT_TRUE(Comes([&] { return view.Done(); }));
    Game.Run(1);
    if (const UI::UIView* const shown = views.GetView(entry.UIViewId))
      FindSamples(shown->Owner(), *entry.Prefab, found);
  };
  for (const UI::UIViewEntry& entry : views.Catalog().Views()) {
    if (entry.Prefab && entry.ViewMode == UIViewRole::Page) look(entry);
  }
  look(*views.Catalog().Find(UI::ViewId::MainHub));
  EXPECT_EQ(found, "");
}

}  // namespace
}  // namespace Vantor
