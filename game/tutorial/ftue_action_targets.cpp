#include "game/tutorial/ftue_action_targets.h"

#include "framework/objects/part_of.h"
#include "game/tutorial/ftue_manager.h"

namespace Vantor::FTUE {

void FTUEBaseActionTarget::RegisterSelf() {
  if (FTUEManager* const manager = FTUEManager::Find(); manager && CanRegister())
    manager->RegisterConnectionObject(*this);
}
void FTUEBaseActionTarget::DeregisterSelf() {
  if (FTUEManager* const manager = FTUEManager::Find()) manager->UnregisterConnectionObject(*this);
}

void FTUEImageActionTarget::Describe(TypeBuilder<FTUEImageActionTarget>& type) {
  type.Base<FTUEBaseActionTarget>().Field("DummyRectTransform", &FTUEImageActionTarget::DummyRectTransform_);
}

std::array<Vec3, 4> FTUEImageActionTarget::GetCanvasCoordinates() const {
  return DummyRectTransform_ ? DummyRectTransform_->WorldCorners() : PartOf<RectTransform>(Owner()).WorldCorners();
}

Button& FTUEButtonActionTarget::LinkedButton() const { return PartOf<Button>(Owner()); }

void FTUEDynamicButtonActionTarget::Setup(std::string id, bool registers) {
  DeregisterSelf();
  SetId(std::move(id));
  if (registers && ActiveAndEnabled()) RegisterSelf();
}

}  // namespace Vantor::FTUE
