#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "services/local/database.h"

namespace services {

// Where the service keeps everything in a test: of its own, and empty at first.
struct DatabaseKind {
  const char* Name;
  std::function<std::unique_ptr<Database>(const std::filesystem::path& folder)> Open;
  bool OneWriter;
  std::function<std::string(const std::filesystem::path& folder)> Address;  // for another program
  void (*Crash)();  // the database itself, which is there again afterwards
};
extern const DatabaseKind AFile, APostgres;

}  // namespace services
