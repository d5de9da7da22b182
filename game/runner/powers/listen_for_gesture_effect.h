#pragma once
#include <span>
#include <string>
#include <vector>

#include "framework/gestures/gesture.h"
#include "framework/gestures/swipe.h"
#include "game/names.h"
#include "game/powers/active_powers.h"

namespace Vantor::Powers {

// Starts another power when the player makes a gesture, and ends it with the gesture. As a row has it, in JSON:
//   {"effect": "ListenForGesture",
//    "formula": "{\"GestureType\": \"Swipe\", \"Direction\": \"Up\", \"Power\": \"SubPower_Glide\"}"}
class ListenForGestureEffect final : public IGameEffect {
 public:
  struct GestureConfig {
    std::string Power;  // name of the power's row
    std::string GestureType;  // "Swipe", "Tap", "DoubleTap" or "Hold", or its full class name
    std::string Direction;  // name or number of a SwipeDirection; empty: any
    std::string RunnerState;  // name of the runner's state, such as "RunningState"; empty: any
    std::string StopWhenGestureStops;  // "true": the power ends with the gesture; else by its own timer

    static void Describe(TypeBuilder<GestureConfig>& type);
  };

  void AssignFormula(const std::string& source);  // throws FormatError
  std::shared_ptr<IGameEffectInstanceData> Activate(Power& power, const KeywordResolver& parameters) const override;

  // Call once a frame with all gestures of the frame. Ends powers whose gesture is not among them.
  static void ProcessGestures(std::span<const Ref<IGesture>> gestures, std::string_view runnerState,
                              ActivePowers& powers);

 private:
  class Listener;
  static std::vector<Listener*>& Listeners();  // sorted by the time of activation

  bool Matches(const IGesture& gesture, std::string_view runnerState) const;

  GestureConfig config_;
  bool (*isOfType_)(const IGesture&) = nullptr;  // tells gestures of GestureType
  SwipeDirection direction_ = SwipeDirection::None;
};

}  // namespace Vantor::Powers
