#pragma once

namespace engine {

enum class Moment;

// Run the hooks added by AtStart and AtReset, see engine/data/register.h.
void RunStartHooks(Moment moment);
void RunResetHooks();

}  // namespace engine
