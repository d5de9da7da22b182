/*
 * Counts each update as a frame and shows the smoothed rate, without decimals, on the label of the
 * same object.
 */
#include "game/ui/widgets/frame_rate_text.h"

#include <utility>

#include "engine/text/format.h"
#include "engine/ui/label.h"
#include "framework/objects/part_of.h"

namespace Vantor::UI {

void FrameRateText::OnUpdate() {
  fpsCalculator_.UpdateFrame(true);
  if (std::exchange(shown_, fpsCalculator_.SmoothFps()) != shown_)
    PartOf<Label>(Owner()).SetText(Format("FPS: {0:F0}", shown_));
}

}  // namespace Vantor::UI
