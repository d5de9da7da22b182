/*
 * Shows a power's text or computed number in the world and in the log, to check powers during a
 * run. Both effects end in DisplayString and leave no state behind.
 */
#include "game/runner/powers/debug_effects.h"

#include "engine/log/log.h"
#include "engine/text/numbers.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/score/score_floater.h"

namespace Vantor::Powers {

void DebugPrintEffect::DisplayString(const std::string& text) {
  const auto* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  // Without a runner there is no place for the text, and it isn't logged either.
  if (!runner) return;
  Log(text);
  // The offset is turned with the runner, so the text keeps its place relative to him whichever
  // way he faces.
  const Vec3 ahead = runner->Rotation() * Vec3(0, 1, 10);
  ScoreFloater::SpawnText(IRunnerGameLifetime::ActiveInstance()->ScoreFloaterPrefab(), text, runner->Position() + ahead,
                          runner->Rotation() * Forward, 3);
}

std::shared_ptr<IGameEffectInstanceData> DebugPrintEffect::Activate(Power&, const KeywordResolver&) const {
  DisplayString(text_);
  return nullptr;
}

std::shared_ptr<IGameEffectInstanceData> DebugPrintValueEffect::Activate(Power&,
                                                                         const KeywordResolver& parameters) const {
  DebugPrintEffect::DisplayString(RoundTrip(Formula_.Evaluate(parameters)));
  return nullptr;
}

}  // namespace Vantor::Powers
