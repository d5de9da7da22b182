/*
 * Checks the lifetime and lookup of shared objects: services registered with the locator,
 * singletons made on first use, and singletons that live in a scene. The locator has to be
 * initialized before services are registered, and it goes away when the game restarts. Several
 * tests depend on when destruction happens, at once or at the end of a frame.
 */
#include "framework/objects/service_locator.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/scene_singleton.h"
#include "framework/objects/singleton.h"

using namespace Ostrel::Nembra::GameCore;
using engine::Component;

namespace {

struct Relic final : SceneSingleton<Relic> {};
struct Catalogue final : Singleton<Catalogue> {
  int Pages = 0;
};
// Its destructor needs another service, so the locator and the time scale manager must still be
// usable while this one is being destroyed.
struct Radio {
  ~Radio() { ServiceLocator::Current().Resolve<ITimeScaleManager>().RequestUnpause(); }
};

// Returns an empty string when the call does not throw, so a mistake that goes unnoticed fails the
// comparison.
std::string ErrorOf(const std::function<void()>& call) {
  try {
    call();
  } catch (const engine::Error& error) {
    return error.what();
  }
  return "";
}

}  // namespace

TEST(ServiceLocator, FindsAServiceByTheTypeItWasRegisteredAs) {
  engine::TestGame game;
  // Find may be used before Initialize and then gives nothing.
  EXPECT_FALSE(ServiceLocator::Find<ITimeScaleManager>());
  ServiceLocator::Initialize();
  ServiceLocator& services = ServiceLocator::Current();
  auto& manager = game.Add<TimeScaleManager>();
  services.Register<ITimeScaleManager>(&manager);
  EXPECT_EQ(&services.TimeScaleManager(), &manager);
  EXPECT_EQ(ServiceLocator::Find<ITimeScaleManager>(), &manager);
  // Lookup goes by the exact type given to Register. The object is a TimeScaleManager but was
  // registered as its interface.
  EXPECT_FALSE(ServiceLocator::Find<TimeScaleManager>());

  // These run in order while the manager is still registered as ITimeScaleManager, which the third
  // one needs. The messages give the type without its namespace.
  const std::pair<std::string, std::function<void()>> mistakes[] = {
      {"ServiceLocator has already been initialized.", [] { ServiceLocator::Initialize(); }},
      {"Attempting to register null for TimeScaleManager.", [&] { services.Register<TimeScaleManager>(nullptr); }},
      {"Service of type ITimeScaleManager has already been registered.",
       [&] { services.Register<ITimeScaleManager>(&manager); }},
      {"Service of type TimeScaleManager has not been registered.", [&] { services.Resolve<TimeScaleManager>(); }},
      {"Service of type TimeScaleManager has not been registered.", [&] { services.Unregister<TimeScaleManager>(); }},
      {"Service of type Radio has not been registered.", [&] { services.Resolve<Radio>(); }},
  };
  for (const auto& [text, mistake] : mistakes) EXPECT_EQ(ErrorOf(mistake), text);

  game.Restart();
  EXPECT_FALSE(ServiceLocator::Exists());
}

TEST(ServiceLocator, ForgetsADestroyedServiceButLetsItsOwnerUnregisterIt) {
  engine::TestGame game;
  ServiceLocator::Initialize();
  ServiceLocator& services = ServiceLocator::Current();
  auto& first = game.Add<TimeScaleManager>();
  services.Register(&first);
  engine::Destroy(&first);
  EXPECT_TRUE(services.Contains<TimeScaleManager>()) << "its last callbacks may still need it";
  // Destroy takes full effect when the frame ends, and the entry goes with the object. The name is
  // then free for a new service.
  game.Frames(1);
  EXPECT_FALSE(services.Contains<TimeScaleManager>());
  services.Register(&game.Add<TimeScaleManager>());
  services.Unregister<TimeScaleManager>();
}

TEST(ServiceLocator, KeepsItsOwnServicesUntilTheEndLatestFirst) {
  engine::TestGame game;
  ServiceLocator::Initialize();
  auto& manager = game.Add<TimeScaleManager>();
  manager.RequestPause();
  ServiceLocator::Current().Register<ITimeScaleManager>(&manager);
  // The locator holds the last reference to the Radio, so Cleanup runs its destructor. That one
  // ends the pause, which works only if the manager registered earlier can still be resolved.
  ServiceLocator::Current().Register(std::make_shared<Radio>());
  ServiceLocator::Cleanup();
  EXPECT_FALSE(manager.IsPaused());
}

TEST(Singleton, LivesFromItsFirstUseToTheEndOfTheGame) {
  engine::TestGame game;
  EXPECT_FALSE(Catalogue::InstanceExists());
  // The first call creates the instance, and TryGetInstance then finds the same one.
  Catalogue::Instance().Pages = 3;
  EXPECT_EQ(Catalogue::TryGetInstance()->Pages, 3);
  game.Restart();
  EXPECT_FALSE(Catalogue::InstanceExists());
}

TEST(SceneSingleton, DestroysTheWholeObjectOfASecondOne) {
  engine::Register<Relic>("Relic");
  engine::TestGame game;
  engine::Ref<Relic> first = &game.Add<Relic>("First");
  engine::Ref<engine::SceneObject> second = &game.Create("Second");
  second->Add<Relic>();
  // The second object is gone without a frame in between, not merely its Relic, and the first
  // stays the instance.
  EXPECT_FALSE(second);
  EXPECT_EQ(Relic::Instance(), first.Get());
  engine::Destroy(&first->Owner());
  EXPECT_FALSE(Relic::InstanceExists());
  Relic& third = game.Add<Relic>("Third");
  // The frame lets the destruction of the first one finish, which must not clear the third, now
  // the instance.
  game.Frames(1);
  EXPECT_EQ(Relic::Instance(), &third);
}
