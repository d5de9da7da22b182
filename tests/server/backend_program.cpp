#include "backend_program.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>

#include <fstream>
#include <utility>

namespace services {

void BackendProgram::Start(const std::string& database, const std::filesystem::path& workingFolder) {
  const std::string port = std::to_string(Port);
  const char* const arguments[] = {BACKEND_PROGRAM, "--port", port.c_str(), "--database", database.c_str(), nullptr};
  posix_spawn_file_actions_t actions;
  ::posix_spawn_file_actions_init(&actions);
  ::posix_spawn_file_actions_addchdir_np(&actions, workingFolder.c_str());
  EXPECT_EQ(::posix_spawn(&process_, BACKEND_PROGRAM, &actions, nullptr, const_cast<char**>(arguments), environ), 0);
  ::posix_spawn_file_actions_destroy(&actions);
}

void BackendProgram::Kill() {
  if (process_ <= 0) return;
  ::kill(process_, SIGKILL);
  ::waitpid(std::exchange(process_, 0), nullptr, 0);
}

bool BackendProgram::Answers() const {
  httplib::Client line("127.0.0.1", Port);
  line.set_read_timeout(1);
  const auto answer = line.Get("/time");
  return answer && answer->status == 200;
}

std::size_t BackendProgram::MostMemory() const {
  std::ifstream status("/proc/" + std::to_string(process_) + "/status");
  for (std::string word; status >> word;) {
    std::size_t kilobytes = 0;
    if (word == "VmHWM:" && status >> kilobytes) return kilobytes * 1024;
  }
  ADD_FAILURE() << "the program has ended";
  return 0;
}

}  // namespace services
