/*
 * Brings the runner's distance and coins to two labels after each of his moves, counting metres
 * from where he was in OnStart.
 */
#include "samples/causeway/runner_hud.h"

#include "engine/text/format.h"
#include "samples/causeway/runner.h"

namespace samples {

using namespace engine;

void RunnerHud::Describe(TypeBuilder<RunnerHud>& type) {
  type.Field("Runner", &RunnerHud::Runner_).Field("Metres", &RunnerHud::Metres_).Field("Coins", &RunnerHud::Coins_);
}

void RunnerHud::OnStart() {
  start_ = Runner_->Distance();
  Runner_->Moved.Add(this, &RunnerHud::Count);
}

// Texts are laid out anew only when they change.
void RunnerHud::Count() {
  const int metres = static_cast<int>(Runner_->Distance() - start_);
  // The shown value starts at -1, so that a count of 0 is written too.
  if (std::exchange(metres_, metres) != metres) Metres_->SetText(Format("{0} m", metres));
  if (std::exchange(coins_, Runner_->Coins()) != coins_) Coins_->SetText(Format("{0}", coins_));
}

}  // namespace samples
