#pragma once
#include <unordered_set>

#include "engine/data/describe.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/mesh.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// A template to copy for the road. In data it is the address of one, or of a model alone, which needs no file for that.
class LookTemplate : public Ref<SceneObject> {
 public:
  using Ref::Ref;
  LookTemplate(Ref<SceneObject> look) : Ref(look) {}
};

using LookTemplates = std::unordered_set<Ref<SceneObject>>;  // to make pools for: the order says nothing

// The template of a model alone. There is one for each model and place in it, however many ask: pools tell looks apart
// by their template.
struct ModelPlacement {
  Vec3 Offset{0};  // metres from where the look is put
  bool Mirrored = false;  // left and right exchanged
  friend bool operator==(const ModelPlacement&, const ModelPlacement&) = default;
};
SceneObject& TemplateOf(Mesh& model, const ModelPlacement& placement = {});

}  // namespace Ostrel::Nembra::RunnerMode

template <>
struct engine::Value<Ostrel::Nembra::RunnerMode::LookTemplate>
    : engine::PlainValue<Ostrel::Nembra::RunnerMode::LookTemplate> {
  using Look = Ostrel::Nembra::RunnerMode::LookTemplate;
  static void Read(Look& to, const DataNode& data, const Reader& reader);
  static void Write(const Look& from, DataWriter& data) { Value<Ref<SceneObject>>::Write(from, data); }
};
template <>
struct engine::DataKind<Ostrel::Nembra::RunnerMode::LookTemplate> {
  static std::string Text() { return "reference to a template or a model"; }
};
