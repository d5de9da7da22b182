/*
 * Gives tests a game that starts from its first scene, with helpers to wait, pay, press and tap.
 * Nothing advances by itself: each helper that waits steps the game until its condition holds.
 * Comes is the base for most waiting, while taps first let the page of their target finish
 * showing.
 */
#pragma once
#include <gtest/gtest.h>

#include <functional>

#include "account/first_items.h"
#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/ui/interface.h"
#include "engine/ui/rect_transform.h"
#include "framework/boot/application_lifetime.h"
#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/widgets/choosing_frame.h"
#include "game/ui/widgets/things_to_press.h"
#include "services/backend/nakama_system.h"
#include "startup/asked_before.h"

namespace Vantor {

// The started game of a player who has played before, and owns three common purses.
struct StartedGame : testing::Test {
  // The game is a member, so it exists before this body runs, and the player's data is prepared
  // before a test steps any frame of its own.
  StartedGame() {
    AskedBefore();
    BeginWith();
  }
  bool TitleComes() {
    return Comes(
        [] { return ApplicationLifetime::Instance() && ApplicationLifetime::Instance()->IsApplicationReady(); });
  }
  bool Comes(const std::function<bool()>& what, double seconds = 15) {
    // The condition is tested before each step, so something already true costs no frame.
    // Otherwise frames of a sixtieth of a second follow until the unscaled clock has passed the
    // limit.
    for (const double start = Time::UnscaledNow(); !what(); Game.Step(1 / 60.0)) {
      if (Time::UnscaledNow() - start > seconds) return false;
    }
    return true;
  }

  // From the backend. Negative amounts are paid.
  bool Get(Amounts currencies, Amounts items = {}) {
    const auto got =
        Service<NakamaSystem>().Apply({.Currencies = std::move(currencies), .GrantItems = std::move(items)});
    return Comes([&] { return got.Done(); });
  }

  void PressKey(Key key) {
    // Down and up arrive in separate frames, so that code looking once a frame sees both.
    for (const bool down : {true, false}) {
      input->SendKey(key, down, Time::Real());
      Game.Frames(1);
    }
  }
  void Tap(Vec2 place) {  // pixels
    // The input gets the interface's present size before the finger lands, so that place and
    // screen are in the same pixels.
    input->SetScreen(ui->ScreenSize(), 160);
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
      input->SendFinger(1, phase, place, Time::Real());
      Game.Frames(2);
    }
  }
  void Tap(const SceneObject& what) {
    Read(what);
    Tap(Vec2(what.Find<RectTransform>()->WorldCentre()));
  }
  // A page takes no taps before it has come in.
  void Read(const SceneObject& button) {
    // A button outside any view yields null here and is not waited for.
    const auto* const view = button.FindInParents<UI::UIView>();
    while (view && view->IsShowing()) Game.Frames(1);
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
