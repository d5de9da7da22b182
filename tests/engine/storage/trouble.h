#pragma once
#include <sys/resource.h>

#include <csignal>
#include <filesystem>

// Faults of the disk, for as long as the object exists.

class FullDisk {  // files cannot grow beyond this many bytes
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

class Unopenable {  // the file exists, but cannot be opened
 public:
  explicit Unopenable(std::filesystem::path file) : file_(std::move(file)), held_(file_.string() + ".held") {
    std::filesystem::rename(file_, held_);
    std::filesystem::create_symlink(file_, file_);  // a link to itself
  }
  ~Unopenable() { std::filesystem::rename(held_, file_); }

 private:
  std::filesystem::path file_, held_;
};
