#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

#include "game/names.h"

namespace Vantor::Powers {

// Listens until it is destroyed.
class SubPowerTriggerListener {
 public:
  virtual ~SubPowerTriggerListener() = default;
};

// A trigger in a power's formula: a game event (`game/game_events.h`, `framework/events/core_events.h`), or the change
// of a game variable.
//   EnemyKilled              each time
//   EnemyKilled(%Chance:25)  in a quarter of them; 0.25 means the same
//   CollectCoins(c:10)       with each ten coins; an event without a quantity counts each of its reports as one
//   HeartsGained(2)          when exactly two hearts are gained at once
//   $ScoreMultiplier         on any change; (increase), (decrease), (c:5) by five more, (2) when it becomes 2,
//   (%Chance:0.25)
// The first change of a variable is compared with 0.
class SubPowerTrigger {
 public:
  using Callback = std::function<void()>;

  // Throws FormatError for an open bracket or a count that is not above 0.
  static std::shared_ptr<const SubPowerTrigger> Parse(std::string_view text);
  virtual ~SubPowerTrigger() = default;
  virtual std::unique_ptr<SubPowerTriggerListener> Listen(Callback callback) const = 0;
  virtual std::string GetDebugString() const = 0;  // for developers, such as "enemykilled every '6' times"
};

// The two parts of "Name(parameter)". Throws FormatError if the bracket stays open.
struct NameWithParameter {
  explicit NameWithParameter(std::string_view text);
  std::string Name, Parameter;
  bool HasParameter = false;
};

}  // namespace Vantor::Powers
