#pragma once
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "game/pets/hub/pet_power_row.h"

namespace Vantor::UI {

// What a pet has just learnt. Its picture comes out of the other one's tray and goes on into its own.
class PetMergeFanfare final : public Component {
 public:
  static void Describe(TypeBuilder<PetMergeFanfare>& type);
  void OnCreate() override;

  // Until the player closes it. The icon may go meanwhile.
  Task<> Play(std::string title, std::string perk, Ref<SceneObject> donatedIcon);
  Task<> FlyTo(Ref<SceneObject> icon);  // then
  void Close() { finished_.Set(); }

 private:
  Task<> Fly(Vec3 from, Vec3 to, float sizeBefore, float sizeThen);

  Ref<Label> Title_;
  Ref<PetPowerRow> Lesson_;
  Ref<Image> FlyingIcon_;
  Ref<Button> TapToCloseButton_;
  Ref<CanvasGroup> CanvasGroup_;
  TaskSource<> finished_;
};

}  // namespace Vantor::UI
