#pragma once

namespace engine {

enum class Moment;

// What AtStart and AtReset in engine/data/register.h have listed.
void RunStartHooks(Moment moment);
void RunResetHooks();

}  // namespace engine
