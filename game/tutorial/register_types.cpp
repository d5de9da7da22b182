/*
 * Enters the tutorial's types in the engine's registry, each under a string name. The string is
 * written out separately, so renaming a class leaves its registered name as it was until the
 * string is changed, too.
 */
#include "engine/data/register.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/tutorial/ftue_highlight_overlay.h"
#include "game/tutorial/ftue_manager.h"
#include "game/tutorial/initialize_ftue_manager_boot_step.h"

// Specialized for this folder's name, which is the template argument.
template <>
void engine::RegisterFolder<"game/tutorial">() {
  using namespace Vantor::FTUE;
  Register<FTUEBaseActionTarget>("FTUEBaseActionTarget");
  Register<FTUEButtonActionTarget>("FTUEButtonActionTarget");
  Register<FTUECollectionData>("FTUECollectionData");
  Register<FTUEDynamicButtonActionTarget>("FTUEDynamicButtonActionTarget");
  Register<FTUEHighlightOverlay>("FTUEHighlightOverlay");
  Register<FTUEHighlightPresentationData>("FTUEHighlightPresentationData");
  Register<FTUEImageActionTarget>("FTUEImageActionTarget");
  Register<FTUEManager>("FTUEManager");
  Register<FTUESequenceData>("FTUESequenceData");
  Register<InitializeFTUEManagerBootStep>("InitializeFTUEManagerBootStep");
}
