#include "game/run/hud/health_view.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/ui/canvas.h"
#include "powers/run_with_powers.h"

namespace Vantor::UI {
namespace {

struct NineHearts final : Ostrel::Nembra::RunnerMode::IReadOnlyHealth {
  int MaxHitPoints() const override { return 9; }
  int HitPointsRemaining() const override { return 9; }
};

TEST(HealthView, KeepsManyHeartsOnThePlate) {
  RunWithPowers run;
  SceneObject& hud = InstantiateAsleep(*assets->Find<SceneObject>("ui/views/run_hud"));
  SceneObject& plate = *hud.Child("Hearts");
  plate.SetParent(&run.World.game.Add<Canvas>().Owner());
  plate.Find<HealthView>()->Initialize(NineHearts());
  run.World.Step(Seconds{0.1});
  const SceneObject& row = *plate.Child("HealthViewArea");
  const auto right = [](const SceneObject& part) { return part.Find<engine::RectTransform>()->WorldCorners()[2].x; };
  ASSERT_EQ(row.ChildCount(), 9);
  EXPECT_GT(right(*row.Child(8)), right(*row.Child(0)));
  EXPECT_LE(right(*row.Child(8)), right(plate));
}

}  // namespace
}  // namespace Vantor::UI
