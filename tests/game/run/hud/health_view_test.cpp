/*
 * Checks that the row of hearts stays on its plate and follows each change of health. Results are
 * read from the widgets in the scene, not from numbers kept by the view.
 */
#include "game/run/hud/health_view.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/ui/canvas.h"
#include "powers/run_with_powers.h"

namespace Vantor::UI {
namespace {

// Fixed health to feed the view. The full hearts come first, then the maximum: Hearts(2, 3) reads
// "xx-".
struct Hearts final : Ostrel::Nembra::RunnerMode::IReadOnlyHealth {
  explicit Hearts(int full, int all) : Full(full), All(all) {}
  int MaxHitPoints() const override { return All; }
  int HitPointsRemaining() const override { return Full; }
  int Full, All;
};

SceneObject& PlateFor(RunWithPowers& run) {
  SceneObject& plate = *InstantiateAsleep(*assets->Find<SceneObject>("ui/views/run_hud")).Child("Hearts");
  plate.SetParent(&run.World.game.Add<Canvas>().Owner());
  return plate;
}

TEST(HealthView, KeepsManyHeartsOnThePlate) {
  RunWithPowers run;
  const SceneObject& plate = PlateFor(run);
  plate.Find<HealthView>()->Initialize(Hearts(9, 9));
  run.World.Step(Seconds{0.1});
  const SceneObject& row = *plate.Child("HealthViewArea");
  const auto right = [](const SceneObject& part) { return part.Find<engine::RectTransform>()->WorldCorners()[2].x; };
  ASSERT_EQ(row.ChildCount(), 9);
  EXPECT_GT(right(*row.Child(8)), right(*row.Child(0)));
  // The ninth heart must lie right of the first yet end within the plate, so a long row may
  // neither collapse nor spill over.
  EXPECT_LE(right(*row.Child(8)), right(plate));
}

TEST(HealthView, TakesAndGivesSingleHearts) {
  RunWithPowers run;
  const SceneObject& plate = PlateFor(run);
  auto& view = *plate.Find<HealthView>();
  const auto shown = [&] {
    // Gives changes 0.6 seconds to settle before the widgets are counted.
    run.World.Step(Seconds{0.6});
    std::string hearts;
    for (const HealthWidget* const heart : plate.FindAllInChildren<HealthWidget>())
      hearts += heart->IsFullHeart() ? 'x' : '-';
    return hearts;
  };
  view.Initialize(Hearts(2, 3));
  EXPECT_EQ(shown(), "xx-");
  // The maximum grows first, from 3 to 5, to make room for 2 + 2 = 4 full hearts. Later 4 - 3
  // leaves 1 full heart of 5 - 1 = 4.
  view.IncreaseMaxHealth(2);
  view.AddHealth(2);
  EXPECT_EQ(shown(), "xxxx-");
  view.RemoveHealth(3);
  view.DecreaseMaxHealth(1);
  EXPECT_EQ(shown(), "x---");
  view.SetHealth(Hearts(1, 2));
  EXPECT_EQ(shown(), "x-");
}

}  // namespace
}  // namespace Vantor::UI
