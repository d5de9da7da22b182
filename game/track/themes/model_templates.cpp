/*
 * Builds templates for models that have no template file and lets data name a model wherever a
 * look template is expected. Reading such a reference goes through TemplateOf to the shared store,
 * which searches its list before it makes anything new.
 */
#include "game/track/themes/model_templates.h"

#include "engine/rendering/mesh_renderer.h"

namespace Ostrel::Nembra::RunnerMode {

SceneObject& ModelTemplates::Of(Mesh& model, const ModelPlacement& placement) {
  for (const Made& made : made_) {
    if (made.Model == &model && made.Placement == placement) return *made.Look;
  }
  Owned<SceneObject> look(new SceneObject(model.Name()));
  SceneObject* shown = look.get();
  if (placement != ModelPlacement{}) {  // a child holds the placement, because copying a look sets the pose of its root
    shown = new SceneObject("Model");
    shown->BuildUnder(*look);
    shown->SetLocalPosition(placement.Offset);
    // Mirroring happens before the offset is added: with an offset of 0.5 in x, a point of the
    // model at x = 2 appears at 0.5 - 2 = -1.5.
    shown->SetLocalScale({placement.Mirrored ? -1.0f : 1.0f, 1, 1});
  }
  shown->Add<MeshRenderer>([&](MeshRenderer& renderer) { renderer.Mesh = &model; });
  made_.push_back({&model, placement, std::move(look)});
  return *made_.back().Look;
}

SceneObject& TemplateOf(Mesh& model, const ModelPlacement& placement) { return modelTemplates->Of(model, placement); }

}  // namespace Ostrel::Nembra::RunnerMode

void engine::Value<Ostrel::Nembra::RunnerMode::LookTemplate>::Read(Look& to, const DataNode& data,
                                                                   const Reader& reader) {
  // An address that finds nothing gives a null look without a complaint here; an object of another
  // type gives null and a complaint.
  Object* const found = reader.Find(data);
  if (auto* model = dynamic_cast<Mesh*>(found)) {
    to = &Ostrel::Nembra::RunnerMode::TemplateOf(*model);
  } else if (!(to = dynamic_cast<SceneObject*>(found)) && found) {
    reader.Complain("neither a template nor a model: " + data.Text());
  }
}
