#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "game/names.h"

namespace Vantor::Powers {

// Answers whether the game is in a certain state now.
class StateConditionChecker {
 public:
  virtual ~StateConditionChecker() = default;
  virtual bool GameStateIsMatch() = 0;
};

// A state in a power's formula:
//   FullHealth, Shielded, HoldTouchGesture
//   DistanceRun(>500)   metres of this run; also (<500), (:500) and (100...200), both included
//   SpeedBracket(>1)    how far the runner has sped up
//   $ExtraJumpCount     a game variable is above 0; ($ExtraJumpCount(1...2) compares it)
class SubPowerStatus {
 public:
  using CheckerMaker = std::function<std::unique_ptr<StateConditionChecker>()>;

  static SubPowerStatus Parse(std::string_view text);  // throws FormatError, or NotFound for an unknown name
  std::unique_ptr<StateConditionChecker> GetChecker() const { return make_(); }  // creates a checker for one activation
  const std::string& GetDebugString() const { return debugString_; }  // for developers

 private:
  SubPowerStatus(CheckerMaker make, std::string debugString)
      : make_(std::move(make)), debugString_(std::move(debugString)) {}
  CheckerMaker make_;
  std::string debugString_;
};

}  // namespace Vantor::Powers
