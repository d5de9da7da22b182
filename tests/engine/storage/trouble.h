#pragma once
#include <sys/resource.h>

#include <csignal>
#include <filesystem>

// What the disk does to a game, until the end of the scope.

class FullDisk {  // a file cannot grow beyond so many bytes
 public:
  explicit FullDisk(rlim_t bytes) : signal_(std::signal(SIGXFSZ, SIG_IGN)) {
    ::getrlimit(RLIMIT_FSIZE, &before_);
    const rlimit small{bytes, before_.rlim_max};
    ::setrlimit(RLIMIT_FSIZE, &small);
  }
  ~FullDisk() {
    ::setrlimit(RLIMIT_FSIZE, &before_);
    std::signal(SIGXFSZ, signal_);
  }

 private:
  rlimit before_{};
  void (*signal_)(int);
};

class Unopenable {  // the file is there, but the system refuses to open it
 public:
  explicit Unopenable(std::filesystem::path file) : file_(std::move(file)), held_(file_.string() + ".held") {
    std::filesystem::rename(file_, held_);
    std::filesystem::create_symlink(file_, file_);  // leads to itself
  }
  ~Unopenable() { std::filesystem::rename(held_, file_); }

 private:
  std::filesystem::path file_, held_;
};
