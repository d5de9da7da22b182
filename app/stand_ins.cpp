// Stand-ins for services that no boot step makes yet.
#include "stand_ins.h"

#include "engine/routines/task.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/ads/applovin_initializer.h"
#include "game/runner/chosen_runner.h"
#include "game/runner/runner_pawn.h"
#include "game/quests/daily_quests_service.h"
#include "game/shop/shop_service.h"

using Ostrel::Nembra::GameCore::ServiceLocator;

template <class... Services>
static void Provide() {
  (ServiceLocator::Current().Register(std::make_shared<Services>()), ...);
}

// Until the player can choose one.
class FirstRunner final : public Ostrel::Nembra::RunnerMode::IChosenRunner {
 public:
  std::string Id() const override { return "character_veyla"; }
  engine::Ref<engine::SceneObject> BodyTemplate() const override { return nullptr; }
  std::vector<std::shared_ptr<Ostrel::Nembra::RunnerMode::Power>> StartingPowers() const override { return {}; }
  void ApplyGear(Ostrel::Nembra::RunnerMode::IPowerUser& runner) const override {
    auto& health = dynamic_cast<Ostrel::Nembra::RunnerMode::RunnerPawn&>(runner).PawnHealth();
    health.AddMaxHealth(2);
    health.FullHeal();
  }
};

static engine::Task<> ProvideAll() {
  co_await engine::Until([] { return ServiceLocator::Exists(); });
  Provide<Vantor::AccountLevel::AccountLevelService>();
  Provide<Vantor::Ads::ApplovinInitializer>();
  Provide<Vantor::Quests::DailyQuestsService>();
  Provide<Vantor::Shop::ShopService>();
  ServiceLocator::Current().Register<Ostrel::Nembra::RunnerMode::IChosenRunner>(std::make_shared<FirstRunner>());
}

void RegisterStandIns() {
  engine::AtStart(engine::Moment::AfterFirstScene, [] { ProvideAll(); });
}
