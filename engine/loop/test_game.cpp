/*
 * Runs an engine without a window on a temporary folder of its own. Each restart uses the same
 * stored options, and the old engine ends before its folder changes.
 */
#include "engine/loop/test_game.h"

#include <cstdlib>

#include "engine/errors/errors.h"

namespace engine {

static std::filesystem::path NewFolder() {
  // mkdtemp writes the real name over the six X in place.
  std::string name = std::filesystem::temp_directory_path() / "vantor-test-XXXXXX";
  if (!mkdtemp(name.data())) throw InvalidOperation("No temporary folder can be made at " + name);
  return name;
}

TestGame::TestGame(EngineOptions options) : options_(std::move(options)), folder_(NewFolder()) {
  options_.Headless = true;
  options_.DataFolder = folder_;
  engine_ = std::make_unique<Engine>(options_);
}

TestGame::~TestGame() {
  engine_.reset();
  // With an error code, a failed deletion does not throw out of the destructor.
  std::error_code ignored;
  std::filesystem::remove_all(folder_, ignored);
}

void TestGame::Restart() {
  // Assigning alone would build the new engine first, and the old one's destructor would then
  // reset the state they share.
  engine_.reset();
  engine_ = std::make_unique<Engine>(options_);
}

void TestGame::RestartWith(const std::filesystem::path& dataFolder) {
  engine_.reset();  // the engine writes to the folder until it has ended
  std::filesystem::remove_all(folder_);
  std::filesystem::copy(dataFolder, folder_, std::filesystem::copy_options::recursive);
  engine_ = std::make_unique<Engine>(options_);
}

}  // namespace engine
