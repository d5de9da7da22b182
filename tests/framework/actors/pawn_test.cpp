/*
 * Steps a pawn frame by frame and reads from Acted which controllers had a say. The pawn's default
 * actions give "walk", each controller that is asked gives its own word, and ConsolidateActions
 * joins them in the order in which they arrive.
 */
#include "framework/actors/pawn.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"

using namespace engine;
using namespace Ostrel::Nembra::GameCore;

namespace {

struct Wish : BasePawnActions {
  std::string Text;
};

struct SteeredWalker final : Pawn {
  std::string Acted;
  Wish Default, All;
  // The cast holds because the default actions, the joined ones and those of every Script are all
  // of type Wish.
  void Act(BasePawnActions& actions) override { Acted = static_cast<Wish&>(actions).Text; }
  BasePawnActions& GetDefaultActions() override {
    Default.Text = "walk";
    return Default;
  }
  BasePawnActions& ConsolidateActions(const std::vector<BasePawnActions*>& actionsList) override {
    All.Text.clear();
    for (auto* actions : actionsList) All.Text += static_cast<Wish*>(actions)->Text + " ";
    return All;
  }
};

struct Script final : Pawn::PawnController {
  Script(std::string text, int frames) : Frames(frames) { Mine.Text = std::move(text); }
  bool Finished() const override { return Frames <= 0; }
  BasePawnActions& Think(float) override {
    --Frames;
    // Also is emptied before it is called, so the hook runs in one frame only.
    if (Also) std::exchange(Also, {})();
    return Mine;
  }
  Wish Mine;
  int Frames;
  std::function<void()> Also;
};

TEST(Pawn, AsksTheControllersFromTheTopAndDropsTheFinished) {
  Register<SteeredWalker>("SteeredWalker");
  TestGame game;
  auto& walker = game.Add<SteeredWalker>();
  const auto next = [&] {
    game.Step(0.1);
    return walker.Acted;
  };
  EXPECT_EQ(next(), "walk ");
  const auto player = std::make_shared<Script>("player", 99), scene = std::make_shared<Script>("scene", 2);
  walker.PushController(player);
  walker.PushController(scene);
  EXPECT_EQ(next(), "walk scene ");
  // The scene's second Think brings Frames to 0. It is finished within this frame, so the player
  // below it is asked in the same frame.
  EXPECT_EQ(next(), "walk scene player ");
  EXPECT_EQ(walker.Controller(), player.get());
  player->Also = [&] { walker.PushController(std::make_shared<Script>("pushed", 9)); };
  EXPECT_EQ(next(), "walk player ");  // the new controller starts in the next frame
  EXPECT_EQ(next(), "walk pushed ");
  // A paused pawn asks no controller, and only the default actions remain.
  walker.SetPaused(true);
  EXPECT_EQ(next(), "walk ");
}

}  // namespace
