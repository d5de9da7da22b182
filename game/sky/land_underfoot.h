#pragma once

namespace Ostrel::Nembra::RunnerMode {
class SegmentTheme;
}

namespace Vantor::Sky {

// The land where somebody runs, or where his road begins. Null until it is loaded.
Ostrel::Nembra::RunnerMode::SegmentTheme* LandUnderfoot();

}  // namespace Vantor::Sky
