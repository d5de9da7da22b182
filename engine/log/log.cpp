/*
 * Passes messages and exceptions to one replaceable handler, which writes to stderr until another
 * is set. Whatever a handler throws is swallowed, so a failing log does not disturb the code that
 * logs.
 */
#include "engine/log/log.h"

#include <cstdio>
#include <utility>

#include "engine/errors/errors.h"
#include "engine/log/error_text.h"

namespace engine {

namespace {

class StreamHandler final : public LogHandler {
 public:
  void OnLog(LogType type, const Object*, std::string_view text) override {
    if (type == LogType::Log && !logsPlainMessages) return;
    const char* mark = type == LogType::Log ? "" : type == LogType::Warning ? "warning: " : "error: ";
    // A string_view need not end in a zero, so its length is passed along.
    std::fprintf(stderr, "%s%.*s\n", mark, static_cast<int>(text.size()), text.data());
  }
  void OnException(std::exception_ptr error, const Object* context, std::string_view where) override {
    OnLog(LogType::Exception, context, TextOf(error, where));
  }
};

// Created on first use, so that logging already works while other globals are being initialized.
// Returns a reference, through which SetLogHandler swaps the handler.
std::shared_ptr<LogHandler>& Handler() {
  static std::shared_ptr<LogHandler> handler = std::make_shared<StreamHandler>();
  return handler;
}

// Rethrowing is how the type behind the pointer is found. `error` must not be null, which
// LogException checks first.
bool IsCancelled(const std::exception_ptr& error) {
  try {
    std::rethrow_exception(error);
  } catch (const Cancelled&) {
    return true;
  } catch (...) {
    return false;
  }
}

}  // namespace

std::string TextOf(const std::exception_ptr& error, std::string_view where) {
  std::string text(where);
  if (!text.empty()) text += ": ";
  try {
    std::rethrow_exception(error);
  } catch (const std::exception& e) {
    text += e.what();
  } catch (...) {
    text += "unknown error";
  }
  return text;
}

void LogOf(LogType type, std::string_view text, const Object* context) {
  const auto handler = Handler();  // OnLog may replace the handler, which must outlive the call
  try {
    handler->OnLog(type, context, text);
  } catch (...) {
  }
}

void Log(std::string_view text, const Object* context) { LogOf(LogType::Log, text, context); }
void LogWarning(std::string_view text, const Object* context) { LogOf(LogType::Warning, text, context); }
void LogError(std::string_view text, const Object* context) { LogOf(LogType::Error, text, context); }

void LogException(std::exception_ptr error, std::string_view where, const Object* context) {
  if (!error || IsCancelled(error)) return;
  const auto handler = Handler();
  try {
    handler->OnException(error, context, where);
  } catch (...) {
  }
}

std::shared_ptr<LogHandler> SetLogHandler(std::shared_ptr<LogHandler> handler) {
  // Null brings back the default, so Handler() never holds null and callers need no check. The
  // previous handler is returned, so it can be put back later.
  if (!handler) handler = std::make_shared<StreamHandler>();
  return std::exchange(Handler(), std::move(handler));
}

}  // namespace engine
