#pragma once
#include <exception>
#include <memory>
#include <string>
#include <string_view>

namespace engine {

class Object;

enum class LogType { Error, Assert, Warning, Log, Exception };

// Receives everything that is logged. Tests and the developer console put their own in place of the usual one.
class LogHandler {
 public:
  virtual ~LogHandler() = default;
  virtual void OnLog(LogType type, const Object* context, std::string_view text) = 0;
  virtual void OnException(std::exception_ptr error, const Object* context, std::string_view where) = 0;
};

// Whether the usual handler also writes what is neither a warning nor an error.
inline constinit bool logsPlainMessages = true;

// Logging never throws. `context` is the object that a message speaks of.
void Log(std::string_view text, const Object* context = nullptr);
void LogWarning(std::string_view text, const Object* context = nullptr);
void LogError(std::string_view text, const Object* context = nullptr);
void LogOf(LogType type, std::string_view text, const Object* context = nullptr);

// Says where an error ended that nobody caught. Cancelled is an end, not a fault, and stays silent.
void LogException(std::exception_ptr error, std::string_view where = {}, const Object* context = nullptr);

// Gives the former handler back; null brings the usual one, which writes to the standard error stream.
std::shared_ptr<LogHandler> SetLogHandler(std::shared_ptr<LogHandler> handler);

}  // namespace engine
