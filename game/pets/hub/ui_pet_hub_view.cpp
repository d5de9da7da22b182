#include "game/pets/hub/ui_pet_hub_view.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text/texts.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/number_on_record.h"
#include "game/ads/applovin_initializer.h"
#include "game/game_events.h"
#include "game/hub/intro_camera_controller.h"
#include "game/perks/perk_ui_cache.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/pet_controller.h"
#include "game/powers/powers_table.h"
#include "game/rewards/rewards_popup.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/spawning/menu_actor_positions.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/try.h"
#include "game/ui/widgets/fill_list.h"
#include "game/ui/widgets/localized_text_helper.h"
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
      .Field("ComesAlong", &View::ComesAlong_)
      .Field("SelectBackButton", &View::SelectBackButton_)
      .Field("TakeButton", &View::TakeButton_)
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
      .Field("Cards", &View::Cards_)
      .Field("PetTemplate", &View::PetTemplate_)
      .Field("Popup", &View::Popup_)
      .Field("AboutButton", &View::AboutButton_)
      .Field("ChosenCore", &View::ChosenCore_);
}

static VNTBackpack& Backpack() { return VNTPlayerData::Instance()->Backpack(); }
// Whether another pet knows a perk that the equipped one can take over.
static bool CanBeTaught() {
  const VNTBackpack::PetPtr pet = Backpack().GetEquippedPet();
  return pet && std::ranges::any_of(Backpack().Pets(), [&](const VNTBackpack::PetPtr& other) {
           return !Pets::PetMergeUtilities::TryGetPerkToDonate(*other, *pet).empty();
         });
}
static bool CanChoose() { return Backpack().Pets().size() > (Backpack().GetEquippedPet() ? 1 : 0); }

static void SetCaption(const Button& button, const std::string& key) {
  PartOf<Label>(*button.Owner().Child("Text")).SetKey(key);
}

void UI_PetHubView::OnCreate() {
  UIView::OnCreate();
  BackButton_->Clicked.Add(this, &UI_PetHubView::OnBackPressed);
  ContinueButton_->Clicked.Add(this, [this] { Manager().GoOnBelow(*this); });
  SelectBackButton_->Clicked.Add(this, &UI_PetHubView::OnBackPressed);
  PetMerge_->BackButton->Clicked.Add(this, &UI_PetHubView::OnBackPressed);
  InfoButton_->Clicked.Add(this, [this] { Manager().LoadView(ViewId::PetsInfo); });
  OpenSelectViewButton_->Clicked.Add(this, &UI_PetHubView::ShowPetsToChoose);
  TakeButton_->Clicked.Add(this, [this] { return TakeAlong(true); });
  AboutButton_->Clicked.Add(this, [this] { Popup_->Show(chosen_); });
  Popup_->Chosen.Add(this, &UI_PetHubView::TakeAlong);
  MergeButton_->Clicked.Add(this, [this] {
    if (!CanBeTaught()) return ShowWhatIsMissing(*MergeButton_);
    SwitchTo(&PetMerge_->Owner());
    PetMerge_->LatestMergeResults.clear();
    PetMerge_->PopulateView(Tooltip_.Get());
  });
}

// Wide windows show the stage beside the list of pets, so it holds the one that is chosen there.
static void PutOnStage(const VNTBackpack::PetPtr& pet) {
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  if (run && run->ActivePet()) run->ActivePet()->InstantiateCurrentPet(pet);
}
static void LookAt(const VNTBackpack::PetPtr& pet) {
  PutOnStage(pet);
  if (auto* const cameras = ServiceLocator::Find<IntroCameraController>()) cameras->SwitchToPetCamera();
}

static MenuActorPositions* Places() {
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  return run ? run->MenuActorPositions() : nullptr;
}

void UI_PetHubView::HandleShowStarted() {
  UIView::HandleShowStarted();
  if (!VNTPlayerData::Instance()) return;  // the stage of the tools has no player
  // The lesson also ends for a player who opens this page from the nest, or by a tap on the pet at home.
  if (auto* const lessons = FTUE::FTUEManager::Find()) lessons->OnKnown("petsFTUE");
  if (MenuActorPositions* const places = Places()) places->OnViewPetScreen();
  ShowActivePet();
  opensAtChoice_ = !newPets_.empty() && CanChoose();
  if (opensAtChoice_) ShowPetsToChoose();
}

void UI_PetHubView::HandleHideStarted() {
  UIView::HandleHideStarted();
  if (PetSelectionView_->ActiveItself()) PutOnStage(Backpack().GetEquippedPet());
  if (MenuActorPositions* const places = Places()) places->OnBeginPetScreenHide();
}

void UI_PetHubView::HandleHideCompleted() {
  UIView::HandleHideCompleted();
  if (Destroyed()) return;  // the game is quitting
  auto* const videos = Ads::Find();
  if (!std::exchange(PetMerge_->LatestMergeResults, {}).empty() && videos)
    videos->ShowInterstitial("AdPlacement_PostPetMerge");
}

void UI_PetHubView::OnBackPressed() {
  if (Popup_->Owner().ActiveItself()) return Popup_->Close();
  if (PetMerge_->ClosesFanfare()) return;
  if (ActivePetView_->ActiveItself() || (opensAtChoice_ && PetSelectionView_->ActiveItself())) return Close();
  const bool hasMerged = PetMerge_->Owner().ActiveItself() && !PetMerge_->LatestMergeResults.empty();
  ShowActivePet();
  if (hasMerged) ShowMergeResult();
}

static Task<GrantedReward> Granted(ItemPtr pet) {
  co_return GrantedReward{.Items = {{pet->Id(), 1}}, .Instances = {pet->InstanceId()}};
}

Task<> UI_PetHubView::ShowMergeResult() {
  using Rewards::UI_ViewRewardsPopup;
  const VNTBackpack::PetPtr pet = Backpack().GetEquippedPet();
  const std::string note = Format(texts->Find("PetHub_MergeFanfare_Title"), pet->DisplayName());
  const auto popup = co_await Manager().Load<UI_ViewRewardsPopup>(
      ViewId::RewardsPopup, [note](UI_ViewRewardsPopup& view) { view.Prepare({.Note = note}); });
  if (popup) co_await popup->Unwrap(Granted(pet->Item()));
}

void UI_PetHubView::SwitchTo(const Ref<SceneObject>& page) {
  for (const Ref<SceneObject>& one : {ActivePetView_, PetSelectionView_, Ref(&PetMerge_->Owner())}) {
    one->SetActive(one == page);
  }
  const bool isFirst = page == ActivePetView_;
  BackButton_->Owner().SetActive(isFirst);  // the other pages have their own buttons
  InfoButton_->Owner().SetActive(isFirst);
}

// ---- equipped pet ----

// New pets are the last ones in the backpack.
void UI_PetHubView::NoticeNewPets() {
  const int count = NewPets.Get();
  if (count <= 0) return;
  const auto& pets = Backpack().Pets();
  for (std::size_t i = pets.size() - std::min<std::size_t>(count, pets.size()); i < pets.size(); ++i)
    newPets_.push_back(pets[i]->Item()->InstanceId());
  NewPets.Set(0);
}

void UI_PetHubView::ShowWhatIsMissing(const Button& pressed) {
  const VNTBackpack::PetPtr pet = Backpack().GetEquippedPet();
  std::string why = Backpack().Pets().empty() ? "Pets_None" : "Pets_AtHome";
  if (pet) why = PetMergeController::WhyNothingNew(*pet);
  Tooltip_->Show(Vec2(PartOf<engine::RectTransform>(pressed.Owner()).WorldCentre()), texts->Find(why),
                 texts->Find(why + "Text"));
}

void UI_PetHubView::ShowActivePet() {
  opensAtChoice_ = false;
  SwitchTo(ActivePetView_);
  const VNTBackpack::PetPtr pet = Backpack().GetEquippedPet();
  LookAt(pet);
  const std::size_t count = Backpack().Pets().size();
  LookReady(*MergeButton_, CanBeTaught());
  LookReady(*OpenSelectViewButton_, CanChoose());
  const bool isAlone = pet && count == 1;
  ComesAlong_->SetActive(isAlone);
  MergeButton_->Owner().SetActive(!isAlone);
  OpenSelectViewButton_->Owner().SetActive(!isAlone);
  NoticeNewPets();
  const bool hasNewPet = !newPets_.empty() && CanChoose();
  CallToAction_->SetActive(hasNewPet);
  SetCaption(*OpenSelectViewButton_, pet ? "Pets_Others" : "Pets_Choose");
  LookGolden(*OpenSelectViewButton_, hasNewPet || (!pet && CanChoose()));
  ContinueButton_->Owner().SetActive(pet && !hasNewPet);
  Powers_->SetActive(pet != nullptr);
  Call_->Owner().SetActive(pet != nullptr);
  RarityAndTypeText_->Owner().Parent()->SetActive(pet != nullptr);
  if (!pet) {
    NameText_->SetText(texts->Find(count > 0 ? "Pets_AtHome" : "Pets_None"));
    return Core_->ShowText(texts->Find(count > 0 ? "Pets_AtHomeText" : "Pets_NoneText"), "icons/paw");
  }
  NameText_->SetText(pet->DisplayName());
  RarityAndTypeText_->SetText(RarityAndKind(*pet));
  ShowHowToCall(*pet);
  Core_->ShowCorePower(*pet);
  ShowTraits(*Traits_, *pet, Tooltip_.Get());
  Traits_->Parent()->SetActive(!pet->GetTraitNames(false).empty());  // a pet born without traits never gets any
}

// These texts name what the player taps or presses.
void UI_PetHubView::ShowHowToCall(const Pets::Pet& pet) {
  device_ = input->LastDevice();
  Call_->ShowText(Format(texts->Find("Pets_Call"), WordsForTap()), "icons/berry");
  ShowPerks(*Perks_, pet, Tooltip_.Get());
}

void UI_PetHubView::OnUpdate() {
  UIView::OnUpdate();
  if (device_ == input->LastDevice() || !Call_->Owner().ActiveInScene()) return;
  if (const VNTBackpack::PetPtr pet = Backpack().GetEquippedPet()) ShowHowToCall(*pet);
}

// ---- selection ----

void UI_PetHubView::ShowPetsToChoose() {
  if (!CanChoose()) return ShowWhatIsMissing(*OpenSelectViewButton_);
  SwitchTo(PetSelectionView_);
  std::vector<VNTBackpack::PetPtr> pets = Backpack().Pets();
  const auto isNew = [this](const VNTBackpack::PetPtr& pet) {
    return !pet->IsEquipped() && std::ranges::count(newPets_, pet->Item()->InstanceId()) > 0;
  };
  std::ranges::stable_sort(pets, {}, [&](const auto& pet) { return pet->IsEquipped() ? 0 : isNew(pet) ? 1 : 2; });
  chosenCard_ = nullptr;
  chosen_ = nullptr;
  FillList<PetInfoCard>(*Cards_, PetTemplate_->Owner(), pets,
                        [&, this](PetInfoCard& card, const VNTBackpack::PetPtr& pet) {
                          card.Show(*pet, Tooltip_.Get());
                          card.Mark(pet->IsEquipped(), isNew(pet));
                          PartOf<Button>(card.Owner()).Clicked.Add(this, [this, &card, pet] {
                            ChoosePet(card, pet);
                            LookAt(pet);
                          });
                          if (!chosen_ || isNew(pet)) ChoosePet(card, pet);  // the latest one in the end
                        });
  newPets_.clear();
  LookAt(chosen_);
}

void UI_PetHubView::ChoosePet(PetInfoCard& card, const VNTBackpack::PetPtr& pet) {
  if (chosenCard_ == &card) return Popup_->Show(pet);
  if (chosenCard_) chosenCard_->SetChosen(false);
  chosenCard_ = &card;
  chosen_ = pet;
  card.SetChosen(true);
  ChosenCore_->ShowCorePower(*pet);
  LookReady(*TakeButton_, !pet->IsEquipped());
  SetCaption(*TakeButton_, pet->IsEquipped() ? "Pets_ComesAlong" : "Pets_Take");
}

Task<> UI_PetHubView::TakeAlong(bool comes) {
  if (chosen_ && chosen_->IsEquipped() != comes) {
    if (!co_await Try(*this, comes ? Backpack().EquipPetAsync(chosen_) : Backpack().UnequipPetAsync(chosen_)))
      co_return;
    GameEventSystem::Report(MetaGameEvents::PetEquipped, comes ? 1 : 0, 0);
    if (auto* const pet = scenes->FindAny<Pets::PetController>(); pet && comes) pet->DoALilCelebrate();
  }
  Popup_->Close();
  ShowActivePet();
}

}  // namespace Vantor::UI
