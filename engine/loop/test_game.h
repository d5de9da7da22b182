#pragma once
#include <filesystem>

#include "engine/loop/engine.h"
#include "engine/objects/world.h"
#include "engine/scenes/scenes.h"

namespace engine {

// A whole game without a window, for tests and measurements. Its data folder is its own and goes with it.
//   engine::TestGame game;
//   engine::SceneObject& o = game.Create("Post");
//   game.Step(0.5);
class TestGame {
 public:
  explicit TestGame(EngineOptions options = {});
  ~TestGame();

  void Step(double seconds) { engine_->Frame(seconds); }  // one frame of that length
  void Frames(int count, double seconds = 1 / 60.0) {
    while (count-- > 0) Step(seconds);
  }
  void Run(double seconds) { Frames(static_cast<int>(seconds * 60 + 0.5)); }  // 60 frames a second
  void Restart();  // the data folder stays
  void RestartWith(const std::filesystem::path& dataFolder);  // a copy of it

  SceneObject& Create(std::string name, SceneObject* parent = nullptr) {
    return world->Create(std::move(name), parent);
  }
  template <class T>
  T& Add(std::string name = "Object") {  // on an object of its own
    return Create(std::move(name)).template Add<T>();
  }
  const std::filesystem::path& DataFolder() const { return folder_; }

 private:
  EngineOptions options_;
  std::filesystem::path folder_;
  std::unique_ptr<Engine> engine_;
};

}  // namespace engine
