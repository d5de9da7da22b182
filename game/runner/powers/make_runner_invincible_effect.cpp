/*
 * Adds the NoDamage invincibility to the runner on activation and removes it when the power ends.
 */
#include "game/runner/powers/make_runner_invincible_effect.h"

#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Powers {
namespace {

class Protection final : public AppliedToRunner {
  using AppliedToRunner::AppliedToRunner;
  // The type must be the one that ActivateOn adds.
  void DeactivateOn(RunnerPawnExtension& runner) override { runner.RemoveInvincibility(InvincibilityType::NoDamage); }
};

}  // namespace

std::shared_ptr<IGameEffectInstanceData> MakeRunnerInvincibleEffect::ActivateOn(RunnerPawnExtension& runner, Power&,
                                                                                const KeywordResolver&) const {
  runner.AddInvincibility(InvincibilityType::NoDamage);
  // This object is what ties the removal to the power's end; without it the invincibility would
  // stay.
  return std::make_shared<Protection>(runner, *this);
}

}  // namespace Vantor::Powers
