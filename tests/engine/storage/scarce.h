#pragma once
#include <sys/resource.h>

#include <csignal>

// The system refuses what goes beyond so much of a resource, until the end of the scope.
class Scarce {
 public:
  static Scarce Disk(rlim_t bytes) { return {RLIMIT_FSIZE, bytes}; }  // in one file: a full disk
  static Scarce OpenFiles() { return {RLIMIT_NOFILE, 0}; }  // no further ones

  Scarce(const Scarce&) = delete;
  ~Scarce() {
    ::setrlimit(resource_, &before_);
    std::signal(SIGXFSZ, signal_);
  }

 private:
  Scarce(decltype(RLIMIT_FSIZE) resource, rlim_t amount) : resource_(resource), signal_(std::signal(SIGXFSZ, SIG_IGN)) {
    ::getrlimit(resource, &before_);
    const rlimit little{amount, before_.rlim_max};
    ::setrlimit(resource, &little);
  }

  decltype(RLIMIT_FSIZE) resource_;
  rlimit before_{};
  void (*signal_)(int);
};
