/*
 * Receives each log message, hands it to the handler that was there before, writes it to the file
 * and raises Logged for listeners such as LogPanel. Handlers form a chain through previous_, and
 * installed_ points weakly to the latest, so it keeps none alive. Lines logged before Open wait in
 * early_ and follow the file's first line. The mutex writing_ guards the stream, path_ and early_
 * together. Install belongs on the main thread, because the handler takes the thread that
 * constructs it for the main one.
 */
#include "tools/console/log_handler.h"

#include <algorithm>
#include <cmath>

#include "engine/input/keyboard.h"
#include "engine/log/error_text.h"
#include "engine/rendering/renderer.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/date_time.h"
#include "engine/text/format.h"
#include "framework/files/file_system.h"
#include "framework/platform/device.h"
#include "game/platform/runtime_build_info.h"

namespace Vantor::Tools {

static constexpr std::string_view InMilliseconds = "yyyy-MM-ddTHH:mm:ss.fffZ";
static constexpr std::size_t LogCopiesMax = 5;
static constexpr std::size_t MostEarlyLetters = 1 << 18;  // bytes; without a log file they are never written

std::string LogHandler::GetLogsDirectory() { return DataFolder() / "Logs"; }

std::shared_ptr<LogHandler> LogHandler::Install() {
  const auto handler = std::make_shared<LogHandler>();
  SetOverrideHandler(handler);
  return handler;
}

void LogHandler::SetOverrideHandler(std::shared_ptr<LogHandler> handler) {
  if (!handler) return;
  // Walks down the chain as far as it consists of this class; the cast gives null at the first
  // handler of another kind, which ends the loop.
  for (auto each = TryGet(); each; each = std::dynamic_pointer_cast<LogHandler>(each->previous_))
    if (each == handler) return;  // a handler that follows itself would log for ever
  handler->previous_ = SetLogHandler(handler);
  installed_ = handler;
}

std::shared_ptr<LogHandler> LogHandler::DisableOverrideHandler() {
  const auto handler = TryGet();
  if (!handler) return nullptr;
  installed_ = std::dynamic_pointer_cast<LogHandler>(handler->previous_);
  const auto current = SetLogHandler(handler->previous_);
  // SetLogHandler returns what was active until now. If that was a later handler of another kind,
  // it is put back at once, and only installed_ has changed.
  if (current != handler) SetLogHandler(current);  // a handler installed after this one stays
  return handler;
}

void LogHandler::Remove() {
  if (TryGet().get() == this) DisableOverrideHandler();
  const std::scoped_lock lock(writing_);
  output_.close();
}

bool LogHandler::HasNativeKeyboard() { return keyboard->Present(); }

bool LogHandler::NeedAlternativeToPlayerDotLog() {
  const std::scoped_lock lock(writing_);
  return !HasNativeKeyboard() && output_.is_open();
}

// ---- the files ----

static void RemoveOldFiles(const std::string& folder, std::string_view fileName) {
  const std::vector<std::string> files = FileSystem::GetFilePaths(folder, std::string(fileName) + "*");
  // The file just opened counts, too: with seven files, indices 0 and 1 are deleted and five
  // remain.
  for (std::size_t i = 0; i + LogCopiesMax < files.size(); ++i) {  // sorted by name, which is the time
    try {
      engine::DeleteFile(files[i]);
    } catch (const std::exception& error) {
      LogError(Format("Exception when deleting old log file \"{0}\": {1}", files[i], error.what()));
    }
  }
}

void LogHandler::Open(std::string_view fileName) {
  const std::string folder = GetLogsDirectory();
  const DateTime now = DateTime::UtcNow();
  const std::string path = Format("{0}/{1}_{2}.log", folder, fileName, now.ToString("yyyyMMddTHHmmssZ"));
  {
    // The lock ends before the calls of Log and RemoveOldFiles below. Both can log, which leads
    // back to FileLog, and that locks the same mutex; a std::mutex must not be locked twice by one
    // thread.
    const std::scoped_lock lock(writing_);
    MakeFolder(folder);
    output_.open(path);
    if (!output_) throw FileError("The system does not let me write " + path);
    output_ << Format("{0} | Vantor v{1} ({2})\n", now.ToString(InMilliseconds), RuntimeBuildInfo::ApplicationVersion(),
                      Device::Model())
            << std::exchange(early_, "") << std::flush;
    // Set last, after the stream is known to work. FileLog takes an empty path as the sign to go
    // on collecting early lines, so a failed opening leaves them in memory.
    path_ = path;
  }
  Log("[LogHandler] opening log file at " + path);
  RemoveOldFiles(folder, fileName);
}

static std::string_view NameOfType(LogType type) {
  // Indexed by the enum's number, so the order has to follow that of LogType.
  constexpr std::string_view Names[] = {"Error", "Assert", "Warning", "Log", "Exception"};
  return Names[static_cast<int>(type)];
}

void LogHandler::FileLog(LogType logLevel, std::string_view message) {
  const std::string line =
      Format("[{0}][{1}] - {2}\n", DateTime::UtcNow().ToString(InMilliseconds), NameOfType(logLevel), message);
  const std::scoped_lock lock(writing_);
  if (path_.empty()) {
    // The size is tested before the line is added, so the last line may exceed the limit; later
    // ones are dropped.
    if (early_.size() < MostEarlyLetters) early_ += line;
  } else {
    output_ << line << std::flush;  // flushed at once, so that a crash loses no lines
  }
}

// ---- what is logged ----

void LogHandler::RaiseLogged(LogType type, std::string_view line) const {
  if (IsMainThread()) Logged(type, line);
}

void LogHandler::OnLog(LogType type, const Object* context, std::string_view text) {
  if (DisableLogs) return;
  previous_->OnLog(type, context, text);
  FileLog(type, text);
  RaiseLogged(type, text);
}

void LogHandler::OnException(std::exception_ptr error, const Object* context, std::string_view where) {
  // Comes before the test of DisableLogs, unlike in OnLog, so that exceptions reach the former
  // handler even while logs are off.
  previous_->OnException(error, context, where);
  if (DisableLogs) return;
  const std::string text = TextOf(error, where);
  FileLog(LogType::Exception, text);
  RaiseLogged(LogType::Exception, text);
}

// ---- colours ----

// Any hue of full saturation, drawn at the tag's first use.
static Colour ColourOfTag(std::string_view tag) {
  static std::map<std::string, Colour, std::less<>> colours;
  if (const auto known = colours.find(tag); known != colours.end()) return known->second;
  const float hue = 6 * renderer->RandomShare(), brightness = 0.5f + 0.5f * renderer->RandomShare();
  const auto part = [=](float shift) {
    // Gives one colour channel for a hue from 0 to 6. Hue 0 yields 1 for shift 0 and 0 for shifts
    // 4 and 2, which is red; hue 2 yields 1 only for shift 4, which is green.
    return brightness * std::clamp(std::abs(std::fmod(hue + shift, 6.f) - 3) - 1, 0.f, 1.f);
  };
  return colours.emplace(tag, Colour{part(0), part(4), part(2), 1}).first->second;
}

std::string LogHandler::FormatWithColor(std::string_view text, std::optional<Colour> forceTagColor) {
  std::string coloured;
  while (text.starts_with('[')) {
    const std::size_t end = text.find(']');
    // An unclosed bracket or an empty pair ends the tags. So does a blank: in "[Net] [Retry]" only
    // the first tag is coloured, and the rest is appended as it is.
    if (end == text.npos || end < 2) break;
    const std::string_view tag = text.substr(1, end - 1);
    coloured += Format("[<color={0}>{1}</color>]", (forceTagColor ? *forceTagColor : ColourOfTag(tag)).Text(), tag);
    text.remove_prefix(end + 1);
  }
  return coloured.empty() ? coloured : coloured.append(text);
}

}  // namespace Vantor::Tools
