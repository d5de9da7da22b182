#include "game/runner/powers/make_runner_invincible_effect.h"

#include "game/track/runner/find_runner.h"

namespace Vantor::Powers {
namespace {

class Protection final : public IGameEffectInstanceData {
 public:
  explicit Protection(IRunnerPawn& runner) { runner.AddInvincibility(InvincibilityType::NoDamage); }
  void Deactivate() override {
    if (IRunnerPawn* const runner = FindRunner()) runner->RemoveInvincibility(InvincibilityType::NoDamage);
  }
};

}  // namespace

std::shared_ptr<IGameEffectInstanceData> MakeRunnerInvincibleEffect::Activate(Power&, const KeywordResolver&) const {
  IRunnerPawn* const runner = FindRunner();
  return runner ? std::make_shared<Protection>(*runner) : nullptr;
}

}  // namespace Vantor::Powers
