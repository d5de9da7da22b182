#pragma once

namespace Vantor {

// Keeps a flag true as long as this object exists, so that two quick taps do not start the same action twice.
class Busy {
 public:
  explicit Busy(bool& flag) : flag_(flag) { flag_ = true; }
  ~Busy() { flag_ = false; }
  Busy(const Busy&) = delete;

 private:
  bool& flag_;
};

}  // namespace Vantor
