#pragma once
#include <unordered_set>

#include "engine/data/describe.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/mesh.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// A template to copy for the road. In data it is the address of a template or of a model, which then needs no template
// file.
class LookTemplate : public Ref<SceneObject> {
 public:
  using Ref::Ref;
  LookTemplate(Ref<SceneObject> look) : Ref(look) {}
};

using LookTemplates = std::unordered_set<Ref<SceneObject>>;  // unordered, because they only tell which pools are needed

// The template of a model without a template file. Each model and placement has exactly one, because pools are found by
// template.
struct ModelPlacement {
  Vec3 Offset{0};  // metres from the position of the look
  bool Mirrored = false;  // left and right are swapped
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
