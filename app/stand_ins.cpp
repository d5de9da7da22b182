// Stand-ins for services that no boot step makes yet.
#include "stand_ins.h"

#include "engine/routines/task.h"
#include "framework/objects/service_locator.h"
#include "game/shop/shop_service.h"

using Ostrel::Nembra::GameCore::ServiceLocator;

// The fold registers one default-made object per listed type, from left to right.
template <class... Services>
static void Provide() {
  (ServiceLocator::Current().Register(std::make_shared<Services>()), ...);
}

static engine::Task<> ProvideAll() {
  // Register goes through ServiceLocator::Current(), so nothing is registered until the locator
  // exists.
  co_await engine::Until([] { return ServiceLocator::Exists(); });
  Provide<Vantor::Shop::ShopService>();
}

void RegisterStandIns() {
  engine::AtStart(engine::Moment::AfterFirstScene, [] { ProvideAll(); });
}
