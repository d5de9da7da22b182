#pragma once

namespace Ostrel::Nembra::GameCore {

// Keeps a flag true as long as this object exists, so that an action cannot start again before it ends.
class Busy {
 public:
  explicit Busy(bool& flag) : flag_(flag) { flag_ = true; }
  ~Busy() { flag_ = false; }
  Busy(const Busy&) = delete;

 private:
  bool& flag_;
};

}  // namespace Ostrel::Nembra::GameCore
