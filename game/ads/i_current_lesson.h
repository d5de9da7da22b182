#pragma once
#include <string>

namespace Vantor::Ads {

// The lesson that is being taught; implemented and registered by the tutorial.
class ICurrentLesson {
 public:
  virtual std::string CurrentLesson() const = 0;  // id of the lesson; empty if none is active

 protected:
  ~ICurrentLesson() = default;
};

}  // namespace Vantor::Ads
