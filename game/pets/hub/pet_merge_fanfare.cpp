#include "game/pets/hub/pet_merge_fanfare.h"

#include "engine/tweens/tween.h"
#include "framework/objects/part_of.h"

namespace Vantor::UI {

void PetMergeFanfare::Describe(TypeBuilder<PetMergeFanfare>& type) {
  type.Field("Title", &PetMergeFanfare::Title_)
      .Field("Lesson", &PetMergeFanfare::Lesson_)
      .Field("FlyingIcon", &PetMergeFanfare::FlyingIcon_)
      .Field("TapToCloseButton", &PetMergeFanfare::TapToCloseButton_)
      .Field("CanvasGroup", &PetMergeFanfare::CanvasGroup_);
}

void PetMergeFanfare::OnCreate() { TapToCloseButton_->Clicked.Add(this, &PetMergeFanfare::Close); }

Task<> PetMergeFanfare::Play(std::string title, std::string perk, Ref<SceneObject> donatedIcon) {
  finished_ = {};
  const Vec3 from = donatedIcon->Position();
  Title_->SetText(std::move(title));
  Lesson_->ShowPerk(perk);
  FlyingIcon_->SetSprite(PartOf<Image>(*donatedIcon->Child("Icon")).Sprite());
  FlyingIcon_->SetEnabled(false);
  CanvasGroup_->SetAlpha(1);
  Owner().SetActive(true);
  co_await NextFrame();  // the layout needs a frame to set the panel's size
  co_await Fly(from, FlyingIcon_->Owner().Position(), 0.4f, 1);
  FlyingIcon_->SetEnabled(true);
  co_await finished_.Get();
}

Task<> PetMergeFanfare::FlyTo(Ref<SceneObject> icon) {
  FadeTo(*CanvasGroup_, 0, 0.15f).OnComplete([this] { Owner().SetActive(false); });
  co_await Fly(FlyingIcon_->Owner().Position(), icon->Position(), 1, 0.4f);
}

// Animates a copy of the icon, because the panel's layout controls the position of the original.
Task<> PetMergeFanfare::Fly(Vec3 from, Vec3 to, float sizeBefore, float sizeThen) {
  constexpr float Seconds = 0.4f;
  SceneObject& picture = Instantiate(FlyingIcon_->Owner(), Owner().Parent());
  PartOf<Image>(picture).SetEnabled(true);
  picture.SetPosition(from);
  picture.SetLocalScale(Vec3(sizeBefore));
  ScaleTo(picture, sizeThen, Seconds).SetEase(Ease::InOutSine);
  co_await MoveTo(picture, to, Seconds).SetEase(Ease::InOutSine);
  Destroy(&picture);
}

}  // namespace Vantor::UI
