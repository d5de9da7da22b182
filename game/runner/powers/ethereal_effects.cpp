/*
 * Makes ethereal parts solid, either for as long as a power runs or for a limited span. Activate
 * chooses: in Endless mode it returns instance data that withdraws its request on deactivation,
 * otherwise the manager gets the duration and the end of the power changes nothing.
 */
#include "game/runner/powers/ethereal_effects.h"

#include "framework/objects/service_locator.h"

namespace Vantor::Powers {
namespace {

// One activation of the power. The surfaces stay solid while any activation lasts.
class KeepsAwake final : public IGameEffectInstanceData {
 public:
  KeepsAwake(EtherealManager& manager, EtherealPartsType type) : manager_(&manager) { manager.Show(type, reason_); }
  void Deactivate() override {
    // Removing by the very object given to Show ends this activation's claim and leaves those of
    // others in place.
    if (manager_) manager_->RemoveEndlessExpiration(reason_);
  }

 private:
  Ref<EtherealManager> manager_;
  EtherealManager::Reason reason_ =
      std::make_shared<EtherealManager::ExpirationInfo>(ExpirationMode::Endless, 0.0f, 0.0f);
};

}  // namespace

void EnableEtherealPartsEffect::Describe(TypeBuilder<EnableEtherealPartsEffect>& type) {
  type.Field("Type", &EnableEtherealPartsEffect::Type_)
      .Field("ExpirationMode", &EnableEtherealPartsEffect::ExpirationMode_)
      .Field("Duration", &EnableEtherealPartsEffect::Duration_)
      .Field("WarningThreshold", &EnableEtherealPartsEffect::WarningThreshold_);
}

std::shared_ptr<IGameEffectInstanceData> EnableEtherealPartsEffect::Activate(Power&, const KeywordResolver&) const {
  // The cast to a reference throws std::bad_cast if the service is of another class.
  auto& manager = dynamic_cast<EtherealManager&>(Services().Resolve<IEtherealManager>());
  if (ExpirationMode_ == ExpirationMode::Endless) return std::make_shared<KeepsAwake>(manager, Type_);
  manager.Show(Type_, std::make_shared<EtherealManager::ExpirationInfo>(ExpirationMode_, Duration_, WarningThreshold_));
  return nullptr;
}

}  // namespace Vantor::Powers
