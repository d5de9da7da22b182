#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

#include "services/local/database.h"

namespace services {

// A kind of database for the service, empty at the start of each test.
struct DatabaseKind {
  const char* Name;
  std::function<std::unique_ptr<Database>(const std::filesystem::path& folder)> Open;
  bool OneWriter;
  std::function<std::string(const std::filesystem::path& folder)> Address;  // as an argument for the service's program
  void (*Crash)();  // crashes the database server, which then starts again
};
extern const DatabaseKind AFile, APostgres;

}  // namespace services
