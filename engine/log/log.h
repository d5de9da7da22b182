#pragma once
#include <exception>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

class Object;

enum class LogType { Error, Assert, Warning, Log, Exception };

// Receives everything that is logged. Tests and the developer console install their own with SetLogHandler.
class LogHandler {
 public:
  virtual ~LogHandler() = default;
  virtual void OnLog(LogType type, const Object* context, std::string_view text) = 0;
  virtual void OnException(std::exception_ptr error, const Object* context, std::string_view where) = 0;
};

// Whether the default handler also writes messages of type Log, not only warnings and errors: --log sets it.
inline constinit bool logsPlainMessages = false;

// Logging never throws. `context` is the object that a message is about; null when there is none.
void Log(std::string_view text, const Object* context = nullptr);
void LogWarning(std::string_view text, const Object* context = nullptr);
void LogError(std::string_view text, const Object* context = nullptr);
void LogOf(LogType type, std::string_view text, const Object* context = nullptr);

// Logs an uncaught exception. `where` names what it has ended, such as a component or a task. Null and Cancelled, which
// is no fault, are not logged.
void LogException(std::exception_ptr error, std::string_view where = {}, const Object* context = nullptr);

// Returns the former handler. Null restores the default one, which writes to the standard error stream.
std::shared_ptr<LogHandler> SetLogHandler(std::shared_ptr<LogHandler> handler);

}  // namespace engine
