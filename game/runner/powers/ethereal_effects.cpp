#include "game/runner/powers/ethereal_effects.h"

#include "framework/objects/service_locator.h"
#include "game/track/obstacles/ethereal/ethereal_manager.h"

namespace Vantor::Powers {
namespace {

// One activation of the power. The surfaces stay solid while any activation lasts.
class KeepsAwake final : public IGameEffectInstanceData {
 public:
  KeepsAwake(EtherealManager& manager, EtherealPartsType type) : manager_(&manager) {
    switch (type) {
      case EtherealPartsType::All: manager.AddEndlessExpirationAllSurfaces(reason_); break;
      case EtherealPartsType::OnlyBridges: manager.AddEndlessExpirationBridgeSurfaces(reason_); break;
      case EtherealPartsType::OnlyRamps: manager.AddEndlessExpirationRampSurfaces(reason_); break;
    }
  }
  void Deactivate() override {
    if (manager_) manager_->RemoveEndlessExpiration(reason_);
  }

 private:
  Ref<EtherealManager> manager_;
  EtherealManager::Reason reason_ =
      std::make_shared<EtherealManager::ExpirationInfo>(ExpirationMode::Endless, 0.0f, 0.0f);
};

EtherealManager* FindManager() { return dynamic_cast<EtherealManager*>(ServiceLocator::Find<IEtherealManager>()); }

}  // namespace

EnumNames<EtherealPartsType> NamesOf(EtherealPartsType) {
  using enum EtherealPartsType;
  static constexpr std::pair<std::string_view, EtherealPartsType> names[] = {
      {"All", All}, {"OnlyBridges", OnlyBridges}, {"OnlyRamps", OnlyRamps}};
  return names;
}

void EnableEtherealPartsEffect::Describe(TypeBuilder<EnableEtherealPartsEffect>& type) {
  type.Field("Type", &EnableEtherealPartsEffect::Type_)
      .Field("ExpirationMode", &EnableEtherealPartsEffect::ExpirationMode_)
      .Field("Duration", &EnableEtherealPartsEffect::Duration_)
      .Field("WarningThreshold", &EnableEtherealPartsEffect::WarningThreshold_);
}

std::shared_ptr<IGameEffectInstanceData> EnableEtherealPartsEffect::Activate(Power&, const KeywordResolver&) const {
  EtherealManager* const manager = FindManager();
  if (!manager) return nullptr;
  if (ExpirationMode_ == ExpirationMode::Endless) return std::make_shared<KeepsAwake>(*manager, Type_);
  switch (Type_) {
    case EtherealPartsType::All: manager->ShowEtherealSurfaces(ExpirationMode_, Duration_, WarningThreshold_); break;
    case EtherealPartsType::OnlyBridges:
      manager->ShowEtherealSurfacesOnlyBridges(ExpirationMode_, Duration_, WarningThreshold_);
      break;
    case EtherealPartsType::OnlyRamps:
      manager->ShowEtherealSurfacesOnlyRamps(ExpirationMode_, Duration_, WarningThreshold_);
      break;
  }
  return nullptr;
}

}  // namespace Vantor::Powers
