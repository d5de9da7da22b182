/*
 * Runs a screen with three pages: the equipped pet, the choice of another one, and the merge.
 * SwitchTo exchanges the pages, and ShowActivePet rebuilds the first one from the backpack when
 * the screen opens, when a pet has been equipped and on the way back. The merge page leaves its
 * results in LatestMergeResults, which OnBackPressed reads for the reward popup and
 * HandleHideCompleted empties when it decides on an ad. OnUpdate renews the texts that depend on
 * the input device.
 */
#include "game/pets/hub/ui_pet_hub_view.h"

#include "engine/input/input.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/number_on_record.h"
#include "game/ads/applovin_initializer.h"
#include "game/hub/intro_camera_controller.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/pet_controller.h"
#include "game/rewards/rewards_popup.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/spawning/menu_actor_positions.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/widgets/look_ready.h"
#include "game/ui/widgets/ui_tooltip.h"
#include "game/ui/widgets/words_for_tap.h"

namespace Vantor::UI {

void UI_PetHubView::Describe(TypeBuilder<UI_PetHubView>& type) {
  using View = UI_PetHubView;
  type.Base<UIView>()
      .Field("BackButton", &View::BackButton_)
      .Field("InfoButton", &View::InfoButton_)
      .Field("MergeButton", &View::MergeButton_)
      .Field("OpenSelectViewButton", &View::OpenSelectViewButton_)
      .Field("ContinueButton", &View::ContinueButton_)
      .Field("SelectBackButton", &View::SelectBackButton_)
      .Field("ActivePetView", &View::ActivePetView_)
      .Field("PetSelectionView", &View::PetSelectionView_)
      .Field("PetMerge", &View::PetMerge_)
      .Field("Tooltip", &View::Tooltip_)
      .Field("NameText", &View::NameText_)
      .Field("RarityAndTypeText", &View::RarityAndTypeText_)
      .Field("Call", &View::Call_)
      .Field("Core", &View::Core_)
      .Field("Powers", &View::Powers_)
      .Field("Perks", &View::Perks_)
      .Field("Traits", &View::Traits_)
      .Field("CallToAction", &View::CallToAction_)
      .Field("Popup", &View::Popup_)
      .Field("AboutButton", &View::AboutButton_);
}

static VNTBackpack& Backpack() { return VNTPlayerData::Instance()->Backpack(); }

static void Celebrate() {
  if (auto* const pet = scenes->FindAny<Pets::PetController>()) pet->DoALilCelebrate();
}

void UI_PetHubView::OnCreate() {
  UIView::OnCreate();
  BackButton_->Clicked.Add(this, &UI_PetHubView::OnBackPressed);
  ContinueButton_->Clicked.Add(this, [this] { Manager().GoOnBelow(*this); });
  SelectBackButton_->Clicked.Add(this, &UI_PetHubView::OnBackPressed);
  PetMerge_->BackButton->Clicked.Add(this, &UI_PetHubView::OnBackPressed);
  InfoButton_->Clicked.Add(this, [this] { Manager().LoadView(ViewId::PetsInfo); });
  AboutButton_->Clicked.Add(this, [this] { Popup_->Show(Backpack().GetEquippedPet()); });
  OpenSelectViewButton_->Clicked.Add(this, [this] {
    SwitchTo(PetSelectionView_->Owner());
    PetSelectionView_->Show(Tooltip_.Get());
  });
  // Choosing a pet doesn't change the page yet; that happens in the handler of PetEquipped below.
  PetSelectionView_->PetSelected.Add(this, [this](const VNTBackpack::PetPtr& pet) {
    Popup_->Pet = pet;
    Popup_->SetPetEquipped(true);
  });
  Popup_->PetEquipped.Add(this, [this] {
    Popup_->Close();
    ShowActivePet();
    // Comes after ShowActivePet, which hands the newly equipped pet to the run, so that the
    // celebration is looked for in the updated scene.
    Celebrate();
  });
  MergeButton_->Clicked.Add(this, [this] {
    SwitchTo(PetMerge_->Owner());
    // The list covers the latest visit to the merge page, so a visit without a merge brings up no
    // reward popup on the way back.
    PetMerge_->LatestMergeResults.clear();
    PetMerge_->PopulateView(Tooltip_.Get());
  });
}

static MenuActorPositions* Places() {
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  // Null while no run is active, so both callers check the result.
  return run ? run->MenuActorPositions() : nullptr;
}

void UI_PetHubView::HandleShowStarted() {
  UIView::HandleShowStarted();
  if (MenuActorPositions* const places = Places()) places->OnViewPetScreen();
  InventoryPetPopup::SetBackpack(&Backpack());
  ShowActivePet();
}

void UI_PetHubView::HandleHideStarted() {
  UIView::HandleHideStarted();
  if (MenuActorPositions* const places = Places()) places->OnBeginPetScreenHide();
}

void UI_PetHubView::HandleHideCompleted() {
  UIView::HandleHideCompleted();
  if (Destroyed()) return;  // the game is quitting
  auto* const videos = Ads::Find();
  // The exchange stands first in the condition, so the results are emptied even when no ad service
  // is found, and the same merges don't count again at the next hide.
  if (!std::exchange(PetMerge_->LatestMergeResults, {}).empty() && videos)
    videos->ShowInterstitial("AdPlacement_PostPetMerge");
}

// Goes through the layers from the front: an open popup closes first, then the fanfare, and only
// on the first page does the whole screen close. From the other two pages the way leads back to
// the first.
void UI_PetHubView::OnBackPressed() {
  if (Popup_->Owner().ActiveItself()) return Popup_->Close();
  if (PetMerge_->ClosesFanfare()) return;
  if (ActivePetView_->ActiveItself()) return Close();
  // Has to be read before ShowActivePet, which may deactivate the merge page at once.
  const bool hasMerged = PetMerge_->Owner().ActiveItself() && !PetMerge_->LatestMergeResults.empty();
  ShowActivePet();
  if (hasMerged) ShowMergeResult();
}

static Task<GrantedReward> Granted(ItemPtr pet) {
  // Describes the pet as one item with its instance, in a task that completes without waiting,
  // since the popup unwraps a task.
  co_return GrantedReward{.Items = {{pet->Id(), 1}}, .Instances = {pet->InstanceId()}};
}

Task<> UI_PetHubView::ShowMergeResult() {
  using Rewards::UI_ViewRewardsPopup;
  const VNTBackpack::PetPtr pet = Backpack().GetEquippedPet();
  const std::string note = Format(texts->Find("PetHub_MergeFanfare_Title"), pet->DisplayName());
  const auto popup = co_await Manager().Load<UI_ViewRewardsPopup>(
      ViewId::RewardsPopup, [note](UI_ViewRewardsPopup& view) { view.Prepare({.Note = note}); });
  // If no popup was loaded, the pet celebrates right away; otherwise only after the unwrapping has
  // completed.
  if (popup) co_await popup->Unwrap(Granted(pet->Item()));
  Celebrate();
}

// Pages with clips fade out above the next one, untouchable, and deactivate themselves at the end.
void UI_PetHubView::SwitchTo(const SceneObject& page) {
  for (SceneObject* const one : {ActivePetView_.Get(), &PetSelectionView_->Owner(), &PetMerge_->Owner()}) {
    const bool comes = one == &page;
    auto* const clips = one->Find<AnimationPlayer>();
    // A page that leaves and has clips must stay active here, or its fading would not be seen.
    if (comes || !clips) one->SetActive(comes);
    // A page that was already hidden plays nothing: on the way from the first page to the merge,
    // the selection page is skipped here.
    if (!clips || !one->ActiveItself()) continue;
    clips->Play(comes ? "page_comes" : "page_leaves");
    // Also makes a returning page touchable again, which was locked when it left.
    PartOf<CanvasGroup>(*one).SetInteractable(comes);
  }
  const bool isFirst = &page == ActivePetView_.Get();
  BackButton_->Owner().SetActive(isFirst);  // the other pages have their own buttons
  InfoButton_->Owner().SetActive(isFirst);
}

void UI_PetHubView::ShowActivePet() {
  SwitchTo(*ActivePetView_);
  const VNTBackpack::PetPtr pet = Backpack().GetEquippedPet();
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  if (run && run->ActivePet()) run->ActivePet()->InstantiateCurrentPet(pet);
  if (auto* const cameras = ServiceLocator::Find<IntroCameraController>()) cameras->SwitchToPetCamera();

  const std::size_t count = Backpack().Pets().size();
  // The equipped pet is no choice, so it is taken off the count: a single pet gives 1 > 1, false,
  // while it is equipped, but 1 > 0, true, while it stays at home.
  const bool canChoose = count > (pet ? 1 : 0), hasNewPet = canChoose && NewPets.Get() > 0;
  // Only after hasNewPet has been read. The call to action thus lasts for this display of the page
  // and is gone at the next, unless another pet has arrived.
  NewPets.Set(0);
  // A merge needs both a pet that learns and at least one other to give up.
  MergeButton_->SetInteractable(pet && canChoose);
  OpenSelectViewButton_->SetInteractable(canChoose);
  CallToAction_->SetActive(hasNewPet);
  PartOf<Label>(*OpenSelectViewButton_->Owner().Child("Text")).SetKey(pet ? "Pets_Others" : "Pets_Choose");
  LookGolden(*OpenSelectViewButton_, hasNewPet || (!pet && canChoose));
  ContinueButton_->Owner().SetActive(pet && !hasNewPet);
  AboutButton_->Owner().SetActive(pet != nullptr);
  Powers_->SetActive(pet != nullptr);
  Call_->Owner().SetActive(pet != nullptr);
  RarityAndTypeText_->Owner().Parent()->SetActive(pet != nullptr);
  // Without a pet the row of the core power explains why the page is empty. Traits_ and Perks_
  // keep their old icons, which is harmless to the eye because Powers_ above them is hidden.
  if (!pet) {
    NameText_->SetText(texts->Find(count > 0 ? "Pets_AtHome" : "Pets_None"));
    return Core_->ShowText(texts->Find(count > 0 ? "Pets_AtHomeText" : "Pets_NoneText"), "icons/paw");
  }
  NameText_->SetText(pet->DisplayName());
  RarityAndTypeText_->SetText(RarityAndKind(*pet));
  ShowHowToCall(*pet);
  Core_->Show(TextsOfCorePower(*pet));
  Traits_->ShowTraits(*pet, Tooltip_.Get(), true);
  Traits_->Owner().Parent()->SetActive(!pet->GetTraitNames(false).empty());  // a pet born without traits gets none
}

// These texts name what the player taps or presses.
void UI_PetHubView::ShowHowToCall(const Pets::Pet& pet) {
  // Remembered together with the texts, so that OnUpdate rebuilds them once per change of device
  // and not in every frame.
  device_ = input->LastDevice();
  Call_->ShowText(Format(texts->Find("Pets_Call"), WordsForTap()), "icons/berry");
  Perks_->ShowPerks(pet, Tooltip_.Get(), true);
}

void UI_PetHubView::OnUpdate() {
  UIView::OnUpdate();
  // While the row is hidden, device_ keeps its old value, so a change made in the meantime is
  // caught up on when the row appears again.
  if (device_ == input->LastDevice() || !Call_->Owner().ActiveInScene()) return;
  if (!VNTPlayerData::Instance()) return;  // a tool shows the page alone
  if (const VNTBackpack::PetPtr pet = Backpack().GetEquippedPet()) ShowHowToCall(*pet);
}

}  // namespace Vantor::UI
