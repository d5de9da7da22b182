#pragma once
#include <filesystem>
#include <string>

#include "web/web_server.h"

namespace services {

// The service's own program, at a free port, until the test ends.
class BackendProgram {
 public:
  ~BackendProgram() { Kill(); }
  void Start(const std::string& database, const std::filesystem::path& workingFolder = ".");
  void Kill();
  bool Runs() const { return process_ > 0; }
  bool Answers() const;  // within a second
  std::size_t MostMemory() const;  // bytes that it has held at once

  const int Port = WebServer().Port();  // free again at once

 private:
  int process_ = 0;
};

}  // namespace services
