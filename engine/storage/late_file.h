#pragma once
#include <condition_variable>
#include <filesystem>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

namespace engine {

// Writes a file on a thread of its own, so that no frame waits for the disk. Only the latest text matters: it replaces
// one that still waits. A write that fails is not repeated.
class LateFile {
 public:
  explicit LateFile(std::filesystem::path file);
  ~LateFile();  // waits until the latest text is written
  void Write(std::string text);
  // Like Write, but the text outlives the game as soon as this returns, unless the disk refuses it. Waits for a write
  // that is under way.
  void WriteNow(const std::string& text);

 private:
  void Run();

  std::filesystem::path file_;
  std::mutex mutex_;
  std::condition_variable changed_;
  std::optional<std::string> text_;  // text that waits to be written
  bool isWriting_ = false;  // the thread is replacing the file
  bool ends_ = false;
  std::thread thread_;  // last: it uses all of the above
};

}  // namespace engine
