/*
 * Opens the statistics page for a player who owns a pet but has not run with it, and checks the
 * picture shown as the favourite.
 */
#include "game/statistics/player_stats_view.h"

#include "run/flow/whole_run.h"

namespace Vantor {

struct RecordsOnScreen : WholeRun {};

TEST_F(RecordsOnScreen, ShowAPetThatHasNotRunYet) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({}, {{"pet_mossmoth", 1}}));
  // The granted pet is equipped without any choice by the player, but only after some frames.
  ASSERT_TRUE(Comes([] { return VNTPlayerData::Instance()->Backpack().GetEquippedPet() != nullptr; }));
  Service<UI::UIManager>().LoadView(UI::ViewId::PlayerStats);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::PlayerStats; }));
  const auto& pet = *Screen().Child("Page/Sheet/Window/Content/Best/FavoritePetImage")->Find<Image>();
  // With no run to judge by, the equipped pet stands in as the favourite.
  EXPECT_EQ(pet.Sprite(), VNTPlayerData::Instance()->Backpack().GetEquippedPet()->Data().AlternativeIcon());
}

}  // namespace Vantor
