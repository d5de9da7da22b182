#include "engine/text/text.h"
#include "engine/ui/label.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/ui/framework/view_id.h"
#include "run/flow/whole_run.h"

namespace Vantor {
namespace {

constexpr const char* Mark = "(sample) ";

static std::vector<Label*> LabelsIn(const SceneObject& object, Which which) {
  std::vector<Label*> labels;
  object.FindAllInChildren(labels, which);
  return labels;
}

// Marks the texts that stand in the files of screens. A screen must replace them or give them a key; a mark that is
// still seen is a forgotten sample. Signs such as "!" need no translation.
static void MarkSamples(const SceneObject& file) {
  for (Label* const label : LabelsIn(file, Which::All)) {
    if (std::ranges::any_of(label->Text(), [](unsigned char c) { return std::isalnum(c); }))
      label->SetText(Mark + label->Text());
  }
}

static std::string SamplesIn(const SceneObject& view) {
  std::string found;
  for (const Label* const label : LabelsIn(view, Which::Active)) {
    if (Contains(label->Text(), Mark)) found += label->Owner().Path() + ": " + label->Text() + "\n";
  }
  return found;
}

TEST_F(WholeRun, NoPageShowsASample) {
  ASSERT_TRUE(HubComes());
  auto& views = Service<UI::UIManager>();
  std::string found;
  for (const UI::UIViewEntry& entry : views.Catalog().Views()) {
    if (!entry.Prefab || entry.ViewMode != UI::UIViewRole::Page) continue;
    if (entry.UIViewId == UI::ViewId::BattlePass) continue;  // cannot be opened before the first season
    MarkSamples(*entry.Prefab);
    const auto loaded = views.LoadView(entry.UIViewId);
    ASSERT_TRUE(Comes([&] { return loaded.Done(); }));
    Game.Run(1);
    const UI::UIView* const view = views.GetView(entry.UIViewId);
    if (view) found += SamplesIn(view->Owner());  // null: the view closed itself, since it has nothing to show
  }
  EXPECT_EQ(found, "");
}

TEST_F(WholeRun, NeitherARunNorItsResultShowsASample) {
  ASSERT_TRUE(HubComes());
  for (const UI::UIViewEntry& entry : Service<UI::UIManager>().Catalog().Views())
    if (entry.Prefab) MarkSamples(*entry.Prefab);
  ASSERT_TRUE(RunComes());
  Game.Run(2);
  EXPECT_EQ(SamplesIn(View<UI::RunnerPawnHUD>()->Owner()), "");
  Fall();
  ASSERT_TRUE(ResultComes());
  Game.Run(3);
  EXPECT_EQ(SamplesIn(View<UI::EndGameView>()->Owner()), "");
}

}  // namespace
}  // namespace Vantor
