#pragma once
#include <atomic>
#include <fstream>
#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <thread>

#include "engine/data/event.h"
#include "engine/log/log.h"
#include "engine/math/colour.h"
#include "game/names.h"

namespace Vantor::Tools {

// Writes the log to a file in Logs/, one for each start, and passes it on to the console and to the former handler.
// Keeps the latest five files. Plain messages are written, too, also without --log.
class LogHandler final : public engine::LogHandler {
 public:
  static std::string GetLogsDirectory();

  static std::shared_ptr<LogHandler> Install();  // replaces the current handler
  static std::shared_ptr<LogHandler> TryGet() { return installed_.lock(); }  // null if none is installed
  static void SetOverrideHandler(std::shared_ptr<LogHandler> handler);  // null changes nothing
  static std::shared_ptr<LogHandler> DisableOverrideHandler();  // restores the former handler; null if none is there
  void Remove();  // restores the former handler and closes the file
  void Open(std::string_view fileName);  // the first line holds the game's version, which has to be known

  std::atomic<bool> DisableLogs = false;  // drops all messages, also for the file, but still passes exceptions on
  Event<LogType, std::string_view> Logged;  // raised on the main thread after each message

  const std::string& FullFilePath() const { return path_; }  // empty if the file could not be made
  void FileLog(LogType logLevel, std::string_view message);

  bool IsMainThread() const { return std::this_thread::get_id() == mainThread_; }
  static bool HasNativeKeyboard();  // false on a phone
  bool NeedAlternativeToPlayerDotLog();  // whether only the file keeps the log: on a phone nobody sees the error stream

  // Colours the leading tags of a text such as "[Net][Retry] failed", each tag always alike. Empty for a text without
  // tags.
  static std::string FormatWithColor(std::string_view text, std::optional<Colour> forceTagColor = {});

  void OnLog(LogType type, const Object* context, std::string_view text) override;
  void OnException(std::exception_ptr error, const Object* context, std::string_view where) override;

 private:
  void RaiseLogged(LogType type, std::string_view line) const;

  inline static constinit std::weak_ptr<LogHandler> installed_;
  std::shared_ptr<engine::LogHandler> previous_;
  const std::thread::id mainThread_ = std::this_thread::get_id();
  std::string path_;
  std::mutex writing_;  // guards the file: any thread may log
  std::ofstream output_;
  std::string early_;  // lines from before the file was opened
};

}  // namespace Vantor::Tools
