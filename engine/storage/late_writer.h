#pragma once
#include <condition_variable>
#include <functional>
#include <mutex>
#include <optional>
#include <string>
#include <thread>

namespace engine {

// Hands texts to a function on a thread of its own, so that no frame waits for it. Only the latest text matters: it
// replaces one that still waits. The function must not throw.
class LateWriter {
 public:
  explicit LateWriter(std::function<void(const std::string& text)> write);
  ~LateWriter();  // waits until the latest text is written
  void Write(std::string text);

 protected:
  // Waits for a write that is under way, and drops a text that waits. No other begins before the lock ends.
  std::unique_lock<std::mutex> Stop();

 private:
  void Run();

  std::function<void(const std::string& text)> write_;
  std::mutex mutex_;
  std::condition_variable changed_;
  std::optional<std::string> text_;  // text that waits to be written
  bool isWriting_ = false;
  bool ends_ = false;
  std::thread thread_;  // last: it uses all of the above
};

}  // namespace engine
