#pragma once

namespace Vantor {

// A flag that is up for as long as this is there: so that two quick touches do not start the same thing twice.
class Busy {
 public:
  explicit Busy(bool& flag) : flag_(flag) { flag_ = true; }
  ~Busy() { flag_ = false; }
  Busy(const Busy&) = delete;

 private:
  bool& flag_;
};

}  // namespace Vantor
