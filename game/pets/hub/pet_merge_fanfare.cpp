/*
 * Presents a learnt perk in one coroutine: a copy of the donated icon flies to the middle, waits
 * there for the player and then lands in the recipient's slot. Play awaits both flights in turn,
 * and between them it is suspended on readyToClose_, which Close sets from the button. Since the
 * copy does the flying, the donated icon isn't needed after the first steps.
 */
#include "game/pets/hub/pet_merge_fanfare.h"

#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "engine/ui/text/texts.h"

namespace Vantor::UI {

void PetMergeFanfare::Describe(TypeBuilder<PetMergeFanfare>& type) {
  type.Field("Backdrop", &PetMergeFanfare::Backdrop_)
      .Field("FlyingIconLayer", &PetMergeFanfare::FlyingIconLayer_)
      .Field("TapToCloseButton", &PetMergeFanfare::TapToCloseButton_)
      .Field("Title", &PetMergeFanfare::Title_)
      .Field("Lesson", &PetMergeFanfare::Lesson_)
      .Field("TitleLocKey", &PetMergeFanfare::TitleLocKey_)
      .Field("Animator", &PetMergeFanfare::Animator_)
      .Field("FadeDuration", &PetMergeFanfare::FadeDuration_)
      .Field("FlyToCenterDuration", &PetMergeFanfare::FlyToCenterDuration_);
}

void PetMergeFanfare::OnCreate() { TapToCloseButton_->Clicked.Add(this, &PetMergeFanfare::Close); }

Task<> PetMergeFanfare::Play(std::string recipient, Ref<MergeablePetPowerIcon> recipientPowerIcon,
                             Ref<MergeablePetPowerIcon> donatedIcon) {
  // A source that the last run's Close has set would let the icon fly out without waiting, so each
  // run begins with a fresh one.
  readyToClose_ = {};
  Title_->SetText(Format(texts->Find(TitleLocKey_), recipient));
  Lesson_->Show(TextsOfPerk(donatedIcon->PowerName()));
  Backdrop_->SetAlpha(0);
  Owner().SetActive(true);
  SceneObject& donated = donatedIcon->Owner();
  auto& flying = Instantiate(*donatedIcon, FlyingIconLayer_.Get());
  flying.Copy(*donatedIcon, false);
  flying.Owner().SetPosition(donated.Position());
  // Dividing by the layer's scale keeps the icon's size on the screen: a donor icon at scale 1 on
  // a layer at 0.5 gets the local scale 2.
  flying.Owner().SetLocalScale(donated.Scale() / FlyingIconLayer_->Scale());
  co_await CreateFlyInSequence(flying.Owner());
  co_await readyToClose_.Get();
  recipientPowerIcon->HideImages();
  co_await CreateFlyOutSequence(flying.Owner(), *recipientPowerIcon);
  recipientPowerIcon->Copy(flying, true);
  // The copy may go only now, as the slot has just taken its look from it.
  Destroy(&flying.Owner());
  Owner().SetActive(false);
}

Sequence PetMergeFanfare::CreateFlyInSequence(SceneObject& icon) {
  if (Animator_) Animator_->SetTrigger("Show");
  Sequence fly = StartSequence(this);
  // Append begins the step, and both Joins run beside it, so the flight lasts as long as the
  // longer of the two durations.
  fly.Append(FadeTo(*Backdrop_, 1, FadeDuration_).SetEase(Ease::OutCubic))
      .Join(MoveLocalTo(icon, Vec3(0), FlyToCenterDuration_).SetEase(Ease::OutSine))
      .Join(ScaleTo(icon, 2, FlyToCenterDuration_).SetEase(Ease::InCubic));
  return fly;
}

Sequence PetMergeFanfare::CreateFlyOutSequence(SceneObject& icon, MergeablePetPowerIcon& destination) {
  const SceneObject& slot = destination.Owner();
  Sequence fly = StartSequence(this);
  fly.Append(MoveTo(icon, slot.Position(), FlyToCenterDuration_).SetEase(Ease::InExpo))
      .Join(ScaleTo(icon, slot.Scale() / FlyingIconLayer_->Scale(), FlyToCenterDuration_).SetEase(Ease::InCubic))
      .Join(FadeTo(*Backdrop_, 0, FadeDuration_).SetEase(Ease::InCubic));
  return fly;
}

}  // namespace Vantor::UI
