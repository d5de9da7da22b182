#pragma once
#include <gtest/gtest.h>

#include <functional>

#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "framework/boot/application_lifetime.h"
#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"
#include "startup/asked_before.h"

namespace Vantor {

// The started game of a player who has played before.
struct StartedGame : testing::Test {
  StartedGame() { AskedBefore(); }
  bool TitleComes() {
    return Comes(
        [] { return ApplicationLifetime::Instance() && ApplicationLifetime::Instance()->IsApplicationReady(); });
  }
  bool Comes(const std::function<bool()>& what, double seconds = 15) {
    for (const double start = Time::UnscaledNow(); !what(); Game.Step(1 / 60.0)) {
      if (Time::UnscaledNow() - start > seconds) return false;
    }
    return true;
  }

  template <class T>
  static T& Service() {
    return Services().Resolve<T>();
  }
  template <class T>
  static T* View() {
    return Service<UI::UIManager>().GetView<T>();
  }

  TestGame Game{{.FirstScene = "Application"}};
};

}  // namespace Vantor
