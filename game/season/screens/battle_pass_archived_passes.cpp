/*
 * Lists the seasons that have begun and lets the player switch between them.
 * BattlePassArchivedPasses fills the list on creation and again whenever the service reports an
 * update, while an element just displays the Pass it is given. A click goes to the service, whose
 * update then brings the new selection back into the list.
 */
#include "game/season/screens/battle_pass_archived_passes.h"

#include "engine/math/share.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/ui/effects/grayscale_controller.h"
#include "game/ui/widgets/fill_list.h"

namespace Vantor::BattlePass {

static BattlePassService& Service() { return Services().Resolve<BattlePassService>(); }

void BattlePassArchivedElement::Describe(TypeBuilder<BattlePassArchivedElement>& type) {
  type.Field("ActivationButton", &BattlePassArchivedElement::ActivationButton_)
      .Field("ActivationButtonText", &BattlePassArchivedElement::ActivationButtonText_)
      .Field("CallToAction", &BattlePassArchivedElement::CallToAction_)
      .Field("ActiveElements", &BattlePassArchivedElement::ActiveElements_)
      .Field("IdleElements", &BattlePassArchivedElement::IdleElements_)
      .Field("CompletedElements", &BattlePassArchivedElement::CompletedElements_)
      .Field("NameText", &BattlePassArchivedElement::NameText_)
      .Field("BannerTitleText", &BattlePassArchivedElement::BannerTitleText_)
      .Field("LevelText", &BattlePassArchivedElement::LevelText_)
      .Field("ProgressText", &BattlePassArchivedElement::ProgressText_)
      .Field("ProgressFill", &BattlePassArchivedElement::ProgressFill_);
}

void BattlePassArchivedElement::Setup(const Pass& pass, bool isActive) {
  const Pass::Progress progress = pass.ProgressToNextLevel();
  // The current season is not treated as done even if all its rewards are claimed, so the player
  // can always return to it.
  const bool isDone = pass.IsCompleted() && pass.State != BattlePassState::Current;
  NameText_->SetText(texts->Find(pass.Name));
  BannerTitleText_->SetText(texts->Find(pass.BannerTitle));
  LevelText_->SetText(std::to_string(pass.Level));
  ProgressText_->SetText(progress.Written());
  ProgressFill_->SetFillAmount(ShareOf(progress.Has, progress.Needs));
  // Selecting the active season again would change nothing, and a finished former season has
  // nothing left to earn.
  ActivationButton_->SetInteractable(!isActive && !isDone);
  ActivationButtonText_->SetText(texts->Find(isActive ? "BattlePass_Active"
                                             : isDone ? "BattlePass_Complete"
                                                      : "BattlePass_Reactivate"));
  CallToAction_->SetActive(!isActive && pass.HasClaims());
  // The three conditions exclude each other, so one group is shown at a time. Being active comes
  // first: a finished season that is still selected shows its active elements.
  for (const auto& [elements, areShown] : {std::pair(&ActiveElements_, isActive),
                                           {&CompletedElements_, !isActive && isDone},
                                           {&IdleElements_, !isActive && !isDone}}) {
    for (const Ref<SceneObject>& element : *elements) ShowPart(element, areShown);
  }
  PartOf<UI::GrayscaleController>(Owner()).SetGrayscaleEffect(isDone && !isActive);
}

void BattlePassArchivedPasses::Describe(TypeBuilder<BattlePassArchivedPasses>& type) {
  type.Base<UIView>()
      .Field("Content", &BattlePassArchivedPasses::Content_)
      .Field("ElementTemplate", &BattlePassArchivedPasses::ElementTemplate_)
      .Field("SeasonAssets", &BattlePassArchivedPasses::SeasonAssets_);
}
void BattlePassArchivedPasses::OnCreate() {
  UIView::OnCreate();
  Service().OnUpdated.Add(this, &BattlePassArchivedPasses::InitializeScrollView);
  InitializeScrollView();
}

void BattlePassArchivedPasses::InitializeScrollView() {
  std::vector<const Pass*> begun;
  // Seasons without assets are left out, and Find logs an error for them at each refill. The
  // pointers lead into the list of the service and are meant for this call only.
  for (const Pass& pass : Service().AllBattlePasses())
    if (pass.State != BattlePassState::Future && SeasonAssets_->Find(pass.Id)) begun.push_back(&pass);
  UI::FillList<BattlePassArchivedElement>(
      *Content_, *ElementTemplate_, begun, [this](BattlePassArchivedElement& element, const Pass* pass) {
        // Comparing addresses is enough, since both pointers come from the same list.
        element.Setup(*pass, pass == Service().ActiveBattlePass());
        // Keeps the id and not the pointer, because the service replaces its passes at each load
        // and the click may come much later.
        element.ActivationButton().Clicked.Add(this, [id = pass->Id] { Service().SetActiveBattlePass(id); });
      });
}

}  // namespace Vantor::BattlePass
