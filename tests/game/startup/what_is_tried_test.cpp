/*
 * Covers an experiment that changes how runners are chosen, and the attribution of a player to a
 * campaign. Two fakes are registered while the game starts: one keeps the user properties
 * analytics receive, the other holds the callback through which a platform reports late. The tests
 * read the first after acting on the hub or on the second.
 */
#include "engine/storage/replaced_assets.h"
#include "framework/objects/part_of.h"
#include "game/analytics/analytics_event.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/analytics/attribution.h"
#include "game/hub/navigation_bar_model.h"
#include "game/ui/framework/view_id.h"
#include "run/flow/whole_run.h"

namespace Vantor {
namespace {

using Analytics::AnalyticsEvent, Analytics::AnalyticsServiceManager;

// Keeps the last value for each name. Reading with [] adds an empty entry for a missing name, so
// absence has to be tested with contains.
struct KnownOfPlayer final : Analytics::IAnalyticsService {
  void SetUserProperty(std::string_view name, std::string_view value) override { All[std::string(name)] = value; }
  void LogEvent(const AnalyticsEvent&) override {}
  std::map<std::string, std::string> All;
};

// A platform that learns only after a while which campaign brought the player.
struct Advertisers final : Analytics::IAttributionService {
  void Start(const std::string&, std::function<void(const Analytics::Attribution&)> changed) override {
    // Kept so that a test can report an attribution whenever it wants. It is empty until the game
    // calls Start, so it must not be called earlier.
    Changed = std::move(changed);
  }
  void TrackEvent(const std::string&) override { ++Starts; }
  void TrackAdRevenue(const AdRevenue&) override {}
  std::function<void(const Analytics::Attribution&)> Changed;
  int Starts = 0;
};

struct TriedOut : WholeRun {
  void SetUp() override {
    // With Control at 0 and Own at 1 the choice falls on "Own", so the test does not depend on
    // chance. The asset has to be replaced before any frame runs.
    ReplaceAsset("services/experiments.json", R"({"CharacterSelectionFlowExperiment": {"Control": 0, "Own": 1}})");
    AnalyticsServiceManager::RegisterService(Known);
    while (!ServiceLocator::Exists()) Game.Frames(1);
    // The services exist only after some frames, and the platform must be among them before
    // WholeRun::SetUp carries the start further.
    Services().Register<Analytics::IAttributionService>(Platform);
    WholeRun::SetUp();
  }
  const std::shared_ptr<KnownOfPlayer> Known = std::make_shared<KnownOfPlayer>();
  const std::shared_ptr<Advertisers> Platform = std::make_shared<Advertisers>();
};

TEST_F(TriedOut, LeadsToTheChosenRunnerFirstAndFromHimToAll) {
  ASSERT_TRUE(HubComes());
  EXPECT_EQ(Known->All["CharacterSelectionFlowExperiment"], "Own");
  scenes->FindAny<UI::UI_NavigationBarView>()->TabFromEnum(UI::ENavigationTab::Runner).Button().Click();
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::CharacterHub; }));
  // Gives the page time to come in before its button is clicked.
  Game.Run(0.5);
  PartOf<Button>(*scenes->FindByName("SelectButton")->Child("Button")).Click();
  EXPECT_TRUE(Comes([] { return Top() == UI::ViewId::CharacterSelection; }));
}

TEST_F(TriedOut, WhereHeComesFromIsKnownAsFarAsSomebodyTells) {
  EXPECT_EQ(Platform->Starts, 1);
  Platform->Changed({.Network = "Lanterns", .CostAmount = 0.25});
  EXPECT_EQ(Known->All["ua_network"], "Lanterns");
  EXPECT_EQ(Known->All["ua_adamount"], "0.25");
  // The report named no campaign, so the property is left out altogether and not set to an empty
  // text.
  EXPECT_FALSE(Known->All.contains("ua_campaign"));
}

}  // namespace
}  // namespace Vantor
