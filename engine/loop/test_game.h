#pragma once
#include <filesystem>

#include "engine/loop/engine.h"
#include "engine/objects/world.h"
#include "engine/scenes/scenes.h"

namespace engine {

// A whole game without a window, for tests and measurements. Its data folder is deleted at the end.
//   engine::TestGame game;
//   engine::SceneObject& o = game.Create("Post");
//   game.Step(0.5);
class TestGame {
 public:
  explicit TestGame(EngineOptions options = {});
  ~TestGame();

  void Step(double seconds) { engine_->Frame(seconds); }  // runs one frame of this length, however long it is
  void Frames(int count, double seconds = 1 / 60.0) {
    while (count-- > 0) Step(seconds);
  }
  void Run(double seconds) { Frames(static_cast<int>(seconds * 60 + 0.5)); }  // runs frames of 1/60 s
  void Restart();  // ends the game and starts it again on the same data folder
  // Ends the game and starts it again on a copy of this folder.
  void RestartWith(const std::filesystem::path& dataFolder);

  SceneObject& Create(std::string name, SceneObject* parent = nullptr) {
    return world->Create(std::move(name), parent);
  }
  template <class T>
  T& Add(std::string name = "Object") {  // adds the component to a new object of this name
    return Create(std::move(name)).template Add<T>();
  }
  const std::filesystem::path& DataFolder() const { return folder_; }

 private:
  EngineOptions options_;
  std::filesystem::path folder_;
  std::unique_ptr<Engine> engine_;
};

}  // namespace engine
