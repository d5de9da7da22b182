#pragma once
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "game/pets/hub/pet_power_row.h"

namespace Vantor::UI {

// Presents the perk that a pet has just learnt. The perk's icon flies from the donor's tray to this panel, and later to
// the recipient's tray.
class PetMergeFanfare final : public Component {
 public:
  static void Describe(TypeBuilder<PetMergeFanfare>& type);
  void OnCreate() override;

  // Completes when the player closes the panel. The donated icon may be destroyed in the meantime.
  Task<> Play(std::string title, std::string perk, Ref<SceneObject> donatedIcon);
  Task<> FlyTo(Ref<SceneObject> icon);  // call after Play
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
