#pragma once
#include <atomic>
#include <fstream>
#include <functional>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <thread>

#include "engine/log/log.h"
#include "engine/math/colour.h"
#include "game/names.h"

namespace Vantor::Tools {

// Stands between the game and its log: writes a file for each start, of which the latest five stay, and tells the
// console. What is neither a warning nor an error is written too, also without --log.
class LogHandler final : public engine::LogHandler {
 public:
  static std::string GetLogsDirectory();

  static std::shared_ptr<LogHandler> Install();  // in place of the handler before it
  void Remove();  // brings that one back, and closes the file
  void Open(std::string_view fileName);  // once the game's version is known: the file begins with it

  std::atomic<bool> DisableLogs = false;  // nobody hears anything, the file neither
  std::function<void(std::string_view line)> Logged;  // on the main thread, once the line is written

  const std::string& FullFilePath() const { return path_; }  // empty when the disk refuses
  void FileLog(LogType logLevel, std::string_view message);

  // "[Net][Retry] failed" with a colour for each of its leading tags, always the same for the same tag. Empty for a
  // text without any.
  static std::string FormatWithColor(std::string_view text, std::optional<Colour> forceTagColor = {});

  void OnLog(LogType type, const Object* context, std::string_view text) override;
  void OnException(std::exception_ptr error, const Object* context, std::string_view where) override;

 private:
  void Tell(std::string_view line) const;

  std::shared_ptr<engine::LogHandler> previous_;
  const std::thread::id mainThread_ = std::this_thread::get_id();
  std::string path_;
  std::mutex writing_;  // any thread may log
  std::ofstream output_;
  std::string early_;  // lines from before there was a file
};

}  // namespace Vantor::Tools
