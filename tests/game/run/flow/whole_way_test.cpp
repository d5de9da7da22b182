/*
 * Plays one account from its first run to a hatched pet that runs along, through the buttons a
 * player would tap. Runs raise the level until the shop can be used, coins buy a chest, an egg is
 * hatched in the nest and its pet is equipped. Each stage needs what the one before left on the
 * account, so their order matters. The helpers let a view settle before the next tap. At the end
 * the game restarts, and pets, gear and coins must come back unchanged.
 */
#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "game/account/account_level_service.h"
#include "game/loot/loot_hub_view.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/pet_controller.h"
#include "game/ui/framework/view_id.h"
#include "run/player/run_player.h"
#include "services/backend/inventory_system.h"
#include "services/backend/unlockables_system.h"
#include "shop/at_the_shop.h"

namespace Vantor {
namespace {

using UI::ViewId;

// A new player who owns only what runs bring. The test touches nothing but the screen.
struct Newcomer : AtTheShop {
  // Names WholeRun::SetUp outright, so whatever AtTheShop would set up itself is passed over.
  void SetUp() override { WholeRun::SetUp(); }

  static int Level() { return Service<AccountLevel::AccountLevelService>().PlayerLevel(); }
  static std::size_t Pets() { return VNTPlayerData::Instance()->Backpack().Pets().size(); }
  static const services::Unlockable& Nest() { return Service<UnlockablesSystem>().Slots()[0]; }

  void Touch(std::string_view part) {
    Game.Run(0.7);  // popups have arrived by then
    const SceneObject* const found = Screen().Child(part);
    ASSERT_TRUE(found && found->ActiveInScene()) << part;
    Tap(*found);
  }
  bool ComesTo(ViewId view) {  // the view has come, and nothing lies over it
    const auto isThere = [&] {
      if (!LooksAt(view)) return false;
      // The view is looked at twice, 0.7 seconds apart: if a popup lies over it by then, this try
      // fails and Comes goes on waiting.
      Game.Run(0.7);
      return Top() == view;
    };
    return Comes(isThere, 90);
  }
  void BeginRun() {
    ASSERT_TRUE(ComesTo(ViewId::MainHub));
    Touch("Run");
    ASSERT_TRUE(Comes([] { return RunnerGameLifetime::Active() && RunnerGameLifetime::Active()->IsRunning(); }));
  }
  void Run(int metres) {
    BeginRun();
    RunPlayer player(RunPlayer::IsCareful, 1);
    player.LooksAwayAfter = metres;
    // The metres do not end the run; it goes on until the end view exists. The player thinks once
    // before each frame of 1/60 second.
    while (!View<UI::EndGameView>()) {
      player.Think();
      Game.Step(1 / 60.0);
    }
    ASSERT_TRUE(ResultComes());
    Game.Run(3);
    Touch("MenuButton");
    ASSERT_TRUE(HubComes());
  }
};

TEST_F(Newcomer, RunsUntilTheShopOpensBuysHatchesAnEggAndRunsOnWithThePet) {
  ASSERT_TRUE(HubComes());
  for (int runs = 0; runs < 8 && Level() < 4; ++runs) {
    Run(2250);
    // A failed ASSERT inside Run returns from Run alone, so the loop has to look for it here.
    if (HasFatalFailure()) return;
    ASSERT_TRUE(ComesTo(ViewId::MainHub)) << "past the gifts of his new levels";
  }
  ASSERT_GE(Level(), 4);
  const std::size_t pets = Pets();
  EXPECT_GE(pets, 1u) << "one comes with a level";

  const int coins = Coins();
  const auto gear = Gear();
  Touch("Tabs/Tabs/Shop");
  ASSERT_TRUE(ComesTo(ViewId::ShopPopup));
  GoToChests();
  Tap(*Screen().Child("Page/Sheet/Window/Content/Chests/Items")->Child(0)->Child("Price"));
  ASSERT_TRUE(Comes([] { return Top() == ViewId::RewardsPopup; }));
  ASSERT_TRUE(ComesTo(ViewId::ShopPopup));
  EXPECT_EQ(Coins(), coins - 250);
  EXPECT_GT(Gear(), gear);
  Touch("Page/Back");

  ASSERT_TRUE(ComesTo(ViewId::MainHub));
  Touch("Nest/Button");
  ASSERT_TRUE(ComesTo(ViewId::LootHub));
  const std::string slot = "Page/Sheet/Window/Content/SlotsContainer";
  Game.Run(0.7);
  Tap(*Screen().Child(slot)->Child(0)->Child("UnlockButton"));
  ASSERT_TRUE(Comes([] { return Nest().CompleteTime > 0; }));
  Touch("Page/Sheet/Window/Content/WatchAd/WatchAdButton");
  // A CompleteTime above zero showed that hatching had begun; the ad cuts the wait, and then the
  // slot can be claimed.
  ASSERT_TRUE(Comes([] { return Nest().CanClaim; }));
  Game.Run(0.7);
  Tap(*Screen().Child(slot)->Child(0)->Child("ClaimButton"));
  ASSERT_TRUE(Comes([] { return Top() == ViewId::RewardsPopup; }));
  ASSERT_TRUE(ComesTo(ViewId::LootHub));
  ASSERT_EQ(Pets(), pets + 1);
  Touch("Page/Back");
  ASSERT_TRUE(ComesTo(ViewId::MainHub));
  const auto& pet = *scenes->FindAny<Pets::PetController>()->Owner().FindInChildren<MeshRenderer>();
  // The pet stands in the world, so the centre of its mesh is projected through the main camera to
  // find the point to tap.
  Tap(Vec2(Camera::Main()->ScreenPoint(pet.WorldBounds().Centre)));
  ASSERT_TRUE(ComesTo(ViewId::Pets));
  Touch("ActivePetView/Panel/Buttons/OpenSelectViewButton");
  Game.Run(1.5);
  const SceneObject& cards = *Screen().Child("PetSelectionView/ScrollView/Sheet/Window/Content/Cards");
  Tap(*cards.Child(cards.ChildCount() - 1)->Child("Art"));  // the new pet
  const auto companion = [] { return VNTPlayerData::Instance()->Backpack().GetEquippedPet()->Item()->InstanceId(); };
  // Takes the last pet in the backpack for the hatched one. The wait below also proves that the
  // last card stood for that same pet.
  const std::string hatched = VNTPlayerData::Instance()->Backpack().Pets().back()->Item()->InstanceId();
  ASSERT_TRUE(Comes([&] { return companion() == hatched; }));
  Touch("BackButton");
  ASSERT_TRUE(ComesTo(ViewId::MainHub));

  const auto now = Gear();
  const int left = Coins();
  Game.Restart();
  // GoogleTest calls SetUp once per test, so the restarted game needs it called by hand.
  SetUp();
  ASSERT_TRUE(HubComes());
  EXPECT_EQ(Pets(), pets + 1);
  EXPECT_EQ(Gear(), now);
  EXPECT_EQ(Coins(), left);
  BeginRun();
  ASSERT_TRUE(RunnerGameLifetime::Active()->ActivePet());
  EXPECT_EQ(RunnerGameLifetime::Active()->ActivePet()->CurrentPet()->Item()->InstanceId(), hatched);
}

}  // namespace
}  // namespace Vantor
