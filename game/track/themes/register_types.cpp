#include "engine/data/register.h"
#include "game/track/themes/model_templates.h"
#include "game/track/themes/style_mirror_table.h"

template <>
void engine::RegisterFolder<"game/track/themes">() {
  using namespace Ostrel::Nembra::RunnerMode;
  KeepWhileRunning<modelTemplates>();
  Register<StyleMirrorTable>("StyleMirrorTable");
}
