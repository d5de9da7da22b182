// Stand-ins for services that no boot step makes yet, and for the steps that will load the powers.
#include "stand_ins.h"

#include "engine/data/assets.h"
#include "engine/objects/scene_object.h"
#include "engine/routines/task.h"
#include "engine/scenes/scenes.h"
#include "framework/objects/service_locator.h"
#include "framework/values/data_tables_collection.h"
#include "game/account/account_level_service.h"
#include "game/account/session/backend_manager.h"
#include "game/account/session/game_coordinator.h"
#include "game/powers/rows/fetch_powers.h"
#include "game/powers/values/vn_vars.h"
#include "game/quests/daily_quests_service.h"
#include "game/shop/shop_service.h"

using Ostrel::Nembra::GameCore::ServiceLocator;

template <class... Services>
static void Provide() {
  (ServiceLocator::Current().Register(std::make_shared<Services>()), ...);
}

// Until a boot step does it.
static engine::Task<> SignIn() {
  engine::SceneObject& backend = engine::Instantiate(*engine::assets->Find<engine::SceneObject>("session/backend"));
  engine::scenes->KeepAcrossScenes(backend);
  ServiceLocator::Current().Register(backend.Find<Vantor::BackendManager>());
  ServiceLocator::Current().Register(backend.Find<Vantor::GameCoordinator>());
  co_await engine::Until([] { return ServiceLocator::Current().Resolve<Vantor::GameCoordinator>().IsInitialized(); });
}

static engine::Task<> ProvideAll() {
  co_await engine::Until([] { return ServiceLocator::Exists(); });
  co_await SignIn();
  Provide<Vantor::AccountLevel::AccountLevelService>();
  Provide<Vantor::Quests::DailyQuestsService>();
  Provide<Vantor::Shop::ShopService>();

  using Ostrel::Nembra::GameCore::DataTablesCollection;
  co_await engine::Until([] { return ServiceLocator::Current().Contains<DataTablesCollection>(); });
  Vantor::VNVars::FetchAllVariables();
  co_await Vantor::Powers::FetchPowersUtility::LoadPowerStats();
}

void RegisterStandIns() {
  engine::AtStart(engine::Moment::AfterFirstScene, [] { ProvideAll(); });
}
