/*
 * Makes objects known to the FTUEManager while they are enabled, and finds the rectangle to light
 * up and its rounding. Disabling a target raises Gone, by which a waiting button with the same id
 * can take its place. Lit is virtual, so the coordinates and rounding of a button target are those
 * of the button found below it.
 */
#include "game/tutorial/ftue_action_targets.h"

#include "engine/errors/errors.h"
#include "engine/ui/image.h"
#include "engine/ui/slab.h"
#include "framework/objects/part_of.h"
#include "game/tutorial/ftue_manager.h"

namespace Vantor::FTUE {

void FTUEBaseActionTarget::RegisterSelf() {
  if (FTUEManager* const manager = FTUEManager::Find(); manager && CanRegister())
    manager->RegisterConnectionObject(*this);
}
void FTUEBaseActionTarget::DeregisterSelf() {
  // Unregisters before raising Gone, because listeners ask the manager in CanRegister whether the
  // id is still taken.
  if (FTUEManager* const manager = FTUEManager::Find()) manager->UnregisterConnectionObject(*this);
  Gone(*this);
}

void FTUEImageActionTarget::Describe(TypeBuilder<FTUEImageActionTarget>& type) {
  type.Base<FTUEBaseActionTarget>().Field("DummyRectTransform", &FTUEImageActionTarget::DummyRectTransform_);
}

const RectTransform& FTUEImageActionTarget::Lit() const {
  return DummyRectTransform_ ? *DummyRectTransform_ : PartOf<RectTransform>(Owner());
}

float FTUEImageActionTarget::Rounding() const {
  const auto* const image = Lit().Owner().Find<engine::Image>();
  // Only a Slab gives a radius for its size; another image, or none, gets the base class's 28.
  const auto* const slab = image ? dynamic_cast<const engine::Slab*>(image->Sprite().Get()) : nullptr;
  return slab ? slab->RadiusOf(Lit().Rect().Size()) : FTUEBaseActionTarget::Rounding();
}

void FTUEButtonActionTarget::Describe(TypeBuilder<FTUEButtonActionTarget>& type) {
  type.Base<FTUEImageActionTarget>().Field("OnlyFirst", &FTUEButtonActionTarget::OnlyFirst_);
}

void FTUEButtonActionTarget::OnCreate() {
  if (!OnlyFirst_) return;
  // Now this button may be the first, unless its page closes, on which all buttons go one after the other.
  Gone.Add(this, [this](const FTUEBaseActionTarget& gone) {
    const bool isShown = ActiveAndEnabled() && Owner().ActiveInScene();
    // RegisterSelf checks CanRegister again, so once one waiting button has the id, the others
    // find it taken.
    if (&gone != this && gone.Id() == Id() && isShown) RegisterSelf();
  });
}

const RectTransform& FTUEButtonActionTarget::Lit() const {
  const auto* const button = DummyRectTransform_ ? nullptr : Owner().FindInChildren<Button>();
  return button ? PartOf<RectTransform>(button->Owner()) : FTUEImageActionTarget::Lit();
}

Button& FTUEButtonActionTarget::LinkedButton() const {
  Button* const button = Owner().FindInChildren<Button>();
  if (!button) throw InvalidOperation(Owner().Origin() + ": a lesson points at it, but it has no button");
  return *button;
}

bool FTUEButtonActionTarget::CanRegister() const {
  const FTUEManager* const manager = FTUEManager::Find();
  const bool isTaken = OnlyFirst_ && manager && manager->GetRegisteredActionTarget(Id());
  return FTUEImageActionTarget::CanRegister() && !isTaken;
}

void FTUEDynamicButtonActionTarget::Setup(std::string id, bool registers) {
  // Deregisters under the old id, since listeners of Gone compare it with theirs. After Clear the
  // id is empty, and CanRegister refuses it.
  DeregisterSelf();
  SetId(std::move(id));
  if (registers && ActiveAndEnabled()) RegisterSelf();
}

}  // namespace Vantor::FTUE
