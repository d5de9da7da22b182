#pragma once

namespace engine {
class LayoutElement;
class RectTransform;
}  // namespace engine

namespace Vantor::UI {

// Takes a part out of its layout group, in the same place and size. The returned element can bring it back.
engine::LayoutElement& LeaveLayout(engine::RectTransform& part);

}  // namespace Vantor::UI
