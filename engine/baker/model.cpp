/*
 * Builds a model's geometry from its parts and loads it from baked files. Assemble lets the parts
 * fill a MeshBuilder; Bake does so for each level of detail, shades the result, removes what can't
 * be seen and lets Packer sort the triangles into pieces by distance, strip and Aside. When a
 * model is loaded, FileFor looks for a file that fits the theme, and ReadOrBake makes an unshaded
 * form on the spot if none can be read. source_ remembers the file chosen without a theme, and
 * Dressed compares files to avoid reading the same form twice.
 */
#include "engine/baker/model.h"

#include <algorithm>
#include <cstring>
#include <map>
#include <unordered_map>

#include "engine/baker/ray_tree.h"
#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "engine/rendering/mesh_file.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/shaders.h"
#include "engine/rendering/theme.h"
#include "engine/text/format.h"

namespace engine {
namespace baker {
namespace {

constexpr float ShadowTexel = 0.06f;  // metres
constexpr float ShadowCell = 1.0f;  // metres: cells without shadow are left out

// Chains each joint's place onto its parent's: a child 0.5 m above a parent at 1 m rests at 1.5 m.
// A parent must come before its children, since the search sees just the joints already done; with
// no match the joint is placed as a root.
std::vector<RestingJoint> AtRest(const std::vector<JointRecipe>& skeleton) {
  std::vector<RestingJoint> joints;
  for (const JointRecipe& joint : skeleton) {
    Mat4 parent(1);
    for (const RestingJoint& known : joints) {
      if (known.Name == joint.Parent) parent = known.ToModel;
    }
    joints.push_back({joint.Name, parent * Pose(joint.At, NoRotation)});
  }
  return joints;
}

// Keeps the skeleton's order, as AtRest does, so an index means the same joint in both lists. -1
// marks a root.
std::vector<MeshJoint> JointsOf(const std::vector<JointRecipe>& skeleton) {
  std::vector<MeshJoint> joints;
  for (const JointRecipe& joint : skeleton) {
    int parent = -1;
    for (int i = 0; i < static_cast<int>(joints.size()); ++i) {
      if (joints[i].Name == joint.Parent) parent = i;
    }
    joints.push_back({joint.Name, parent, joint.At});
  }
  return joints;
}

// MeshBuilder::Triangle gives its three corners the same OnFloor, so a choice by that flag keeps
// triangles whole.
template <class Wanted>
std::vector<Vec3> Positions(const MeshBuilder& mesh, Wanted wanted) {
  std::vector<Vec3> positions;
  for (const Corner& corner : mesh.Corners) {
    if (wanted(corner)) positions.push_back(corner.Position);
  }
  return positions;
}

std::uint8_t Byte(float value) { return static_cast<std::uint8_t>(std::lround(std::clamp(value, 0.f, 1.f) * 255)); }

MeshVertex Packed(const Corner& corner) {
  MeshVertex vertex{.Position = corner.Position};
  for (int i = 0; i < 3; ++i) {
    vertex.Normal[i] = static_cast<std::int8_t>(std::lround(std::clamp(corner.Normal[i], -1.f, 1.f) * 127));
    vertex.Colour[i] = Byte(corner.Colour[i]);
  }
  // -1 stands for a corner lit by the scene; 0 to 1 becomes 0 to 127, and glow above 1 is cut off.
  vertex.Glow = corner.Glow < 0 ? -1 : static_cast<std::int8_t>(std::lround(std::min(corner.Glow, 1.f) * 127));
  vertex.Shade = Byte(corner.Shade);
  for (int i = 0; i < 4; ++i) vertex.Sun[i] = Byte(corner.Sun[i]);
  vertex.Joint = static_cast<std::uint8_t>(corner.Joint);
  vertex.OnFloor = corner.OnFloor;
  return vertex;
}

struct Hasher {
  std::uint64_t Hash = 1469598103934665603ull;
  void Add(std::string_view bytes) {
    for (const char byte : bytes) Hash = (Hash ^ static_cast<unsigned char>(byte)) * 1099511628211ull;
  }
  template <class... T>
  requires(std::is_arithmetic_v<T>&&...) void Add(T... values) {
    (Add(std::string_view(reinterpret_cast<const char*>(&values), sizeof values)), ...);
  }
};

// Packs triangles into pieces and joins equal corners.
class Packer {
 public:
  explicit Packer(MeshGeometry& geometry) : geometry_(geometry) {}

  void Begin(MeshPiece piece) {
    piece.FirstIndex = static_cast<std::uint32_t>(geometry_.Indices.size());
    geometry_.Pieces.push_back(piece);
    // The bounds start inside out, so the first vertex sets both ends.
    low_ = Vec3(1e9f);
    high_ = Vec3(-1e9f);
  }
  // Vertices are compared by their bytes, so a difference in one field keeps them apart. The table
  // outlives the piece, so pieces and levels share vertices.
  void Add(const MeshVertex& vertex) {
    const std::string_view bytes(reinterpret_cast<const char*>(&vertex), sizeof vertex);
    const auto [known, fresh] =
        known_.try_emplace(std::string(bytes), static_cast<std::uint32_t>(geometry_.Vertices.size()));
    if (fresh) geometry_.Vertices.push_back(vertex);
    geometry_.Indices.push_back(known->second);
    low_ = glm::min(low_, vertex.Position);
    high_ = glm::max(high_, vertex.Position);
  }
  void End() {
    MeshPiece& piece = geometry_.Pieces.back();
    piece.IndexCount = static_cast<std::uint32_t>(geometry_.Indices.size()) - piece.FirstIndex;
    piece.Bounds = Bounds::Between(low_, high_);
    if (piece.IndexCount == 0) geometry_.Pieces.pop_back();
  }

 private:
  MeshGeometry& geometry_;
  std::unordered_map<std::string, std::uint32_t> known_;
  Vec3 low_, high_;
};

void AddShadowCells(Packer& packer, const Picture& sheet, Rect area, MeshPiece piece) {
  packer.Begin(piece);
  // Rounds up, then fits the cells to the area: 12.5 m becomes 13 cells of about 0.96 m.
  const int across = static_cast<int>(std::ceil(area.Width() / ShadowCell)),
            along = static_cast<int>(std::ceil(area.Height() / ShadowCell));
  for (int row = 0; row < along; ++row) {
    for (int column = 0; column < across; ++column) {
      int darkest = 0;
      // Multiplying before dividing shares out the pixels without gaps or overlaps: 10 pixels over
      // 3 cells are cut at 3 and 6.
      for (int y = sheet.Height * row / along; y < sheet.Height * (row + 1) / along; ++y) {
        for (int x = sheet.Width * column / across; x < sheet.Width * (column + 1) / across; ++x) {
          darkest = std::max(darkest, int(*std::max_element(sheet.At(x, y), sheet.At(x, y) + 4)));
        }
      }
      // Leaves out cells whose strongest value stays below about a tenth of the full 255.
      if (darkest < 26) continue;
      const auto corner = [&](int right, int far) {
        const Vec2 uv(static_cast<float>(column + right) / static_cast<float>(across),
                      static_cast<float>(row + far) / static_cast<float>(along));
        MeshVertex vertex;
        // The 3 cm keep the shadow from flickering against a floor at y = 0.
        vertex.Position = {area.Min.x + area.Width() * uv.x, 0.03f, area.Min.y + area.Height() * uv.y};
        for (int i = 0; i < 2; ++i) vertex.Uv[i] = static_cast<std::uint16_t>(std::lround(uv[i] * 65535));
        return vertex;
      };
      // These corners bypass MeshBuilder::Triangle, so the order written here decides the winding:
      // counterclockwise from above.
      for (const auto& [right, far] : {std::pair(0, 0), {0, 1}, {1, 1}, {0, 0}, {1, 1}, {1, 0}})
        packer.Add(corner(right, far));
    }
  }
  packer.End();
}

}  // namespace

void JointRecipe::Describe(TypeBuilder<JointRecipe>& type) {
  type.Field("Name", &JointRecipe::Name).Field("Parent", &JointRecipe::Parent).Field("At", &JointRecipe::At);
}

EnumNames<SeenFrom> NamesOf(SeenFrom) {
  static constexpr std::pair<std::string_view, SeenFrom> names[] = {
      {"Road", SeenFrom::Road}, {"Around", SeenFrom::Around}, {"Inside", SeenFrom::Inside}};
  return names;
}

}  // namespace baker

using namespace baker;

void Model::Describe(TypeBuilder<Model>& type) {
  type.Field("Skeleton", &Model::Skeleton)
      .Field("Parts", &Model::Parts)
      .Field("Seen", &Model::Seen)
      .Field("DetailFrom", &Model::DetailFrom)
      .Field("SplitAt", &Model::SplitAt)
      .Field("ShadeReach", &Model::ShadeReach)
      .Field("Sunlit", &Model::Sunlit)
      .Field("ShadowSheet", &Model::ShadowSheet)
      .Field("Seed", &Model::Seed)
      .Field("Themes", &Model::Themes);
}

MeshBuilder Model::Assemble(const Theme* theme, int detail, std::vector<std::string>* complaints,
                            bool* usedTheme) const {
  MeshBuilder mesh;
  // The dice start from Seed on each call, so that the same theme and level can give the same
  // corners again, which KeyOf needs.
  Workshop shop{mesh, theme, Dice(static_cast<std::uint32_t>(Seed)), detail, AtRest(Skeleton)};
  for (const auto& part : Parts) {
    if (part) part->Add(shop);
  }
  if (complaints) *complaints = shop.Complaints;
  if (usedTheme) *usedTheme = shop.UsedTheme;
  return mesh;
}

// A trial run at the finest level without a theme, so parts have to cope with a null one.
bool Model::DependsOnTheme() const {
  bool depends = false;
  Assemble(nullptr, 0, nullptr, &depends);
  return depends;
}

// An empty list of themes means all of them.
bool Model::UsedIn(const Theme& theme) const {
  return Themes.empty() || std::find(Themes.begin(), Themes.end(), theme.Name()) != Themes.end();
}

// The corners are hashed before shading, so Shade, Sun and the other baked values play no part;
// SHADE_SOURCE and the settings at the end stand in for them.
std::uint64_t Model::KeyOf(const Theme* theme) const {
  Hasher hasher;
  hasher.Add(std::string_view(SHADE_SOURCE));
  for (std::size_t level = 0; level <= DetailFrom.size(); ++level) {
    for (const Corner& c : Assemble(theme, static_cast<int>(level)).Corners) {
      hasher.Add(c.Position.x, c.Position.y, c.Position.z, c.Normal.x, c.Normal.y, c.Normal.z, c.Colour.x, c.Colour.y,
                 c.Colour.z, c.Glow, c.OnFloor, c.Joint, c.Unseen);
    }
    hasher.Add(level > 0 ? DetailFrom[level - 1] : 0);
  }
  // The slash keeps apart names that would read the same when joined: "ab" and "c" against "a" and
  // "bc".
  for (const JointRecipe& joint : Skeleton) hasher.Add(joint.Name + '/' + joint.Parent);
  for (const float split : SplitAt) hasher.Add(split);
  const Vec4 sheet = ShadowSheet.value_or(Vec4(0));
  hasher.Add(static_cast<int>(Seen), ShadeReach, Sunlit, sheet.x, sheet.y, sheet.z, sheet.w);
  return hasher.Hash;
}

// Without `shade` this makes just the finest level, for use at all distances, with nothing removed
// by RemoveUnseen and no shadow sheet.
MeshGeometry Model::Bake(const Theme* theme, bool shade, std::vector<std::string>* complaints) const {
  MeshGeometry geometry;
  geometry.Joints = JointsOf(Skeleton);
  Packer packer(geometry);
  const std::size_t levels = shade ? DetailFrom.size() + 1 : 1;
  for (std::size_t level = 0; level < levels; ++level) {
    // Assemble replaces the list of complaints, so just the finest level reports.
    MeshBuilder mesh = Assemble(theme, static_cast<int>(level), level == 0 ? complaints : nullptr);
    // The trees take the positions before RemoveUnseen runs, so triangles removed there still cast
    // their shadow on the sheet.
    const RayTree around(Positions(mesh, [](const Corner&) { return true; }));
    const RayTree standing(Positions(mesh, [](const Corner& corner) { return !corner.OnFloor; }));
    const RayTree floor(Positions(mesh, [](const Corner& corner) { return corner.OnFloor; }));
    if (shade) {
      // A short reach lessens the lift: ShadeReach 0.8 gives 0.5 and a Lift of 0.025; from 1.6 on
      // it stays at 0.05.
      const float fine = std::min(1.f, ShadeReach / 1.6f);
      const ShadeSettings settings{
          .Reach = ShadeReach, .Strength = Sunlit ? 0.95f : 0.75f, .Lift = 0.05f * fine, .Sun = Sunlit};
      BakeShade(mesh, around, settings);
      if (!Skeleton.empty()) FindBuriedByJoint(mesh, settings);
      // Parts beside the road cast shade on it.
      const float roadMiddle = ShadowSheet ? (ShadowSheet->x + ShadowSheet->z) / 2 : 0;
      RemoveUnseen(mesh, Seen, roadMiddle, !DetailFrom.empty());  // models of the far world have no coarser forms
    }
    // DetailFrom with 40 and 90 gives three ranges when shaded: 0 to 40, 40 to 90, and 90 to 1e9,
    // which stands for no end.
    const float from = level > 0 ? DetailFrom[level - 1] : 0, to = level + 1 < levels ? DetailFrom[level] : 1e9f;
    // Far away the model is in view as a whole: splitting it would only cost draw calls.
    const std::vector<float> splits = level == 0 ? SplitAt : std::vector<float>();
    // Two parts for each strip, the second for triangles set Aside: one split makes two strips and
    // four parts. Packer::End drops those that stay empty.
    for (std::size_t part = 0; part < splits.size() * 2 + 2; ++part) {
      const std::size_t strip = part / 2;
      const bool aside = part % 2;
      packer.Begin({.Bounds = {}, .From = from, .To = to, .Aside = aside});
      for (std::size_t i = 0; i < mesh.Corners.size(); i += 3) {
        if (mesh.Corners[i].Unseen || mesh.Corners[i].Aside != aside) continue;
        const float x =
            (mesh.Corners[i].Position.x + mesh.Corners[i + 1].Position.x + mesh.Corners[i + 2].Position.x) / 3;
        // The strip is the number of splits below the triangle's middle: with splits at -2 and 3,
        // x = 1 falls in strip 1. A triangle across a split goes whole to one strip.
        const auto side =
            static_cast<std::size_t>(std::count_if(splits.begin(), splits.end(), [&](float at) { return x > at; }));
        if (side != strip) continue;
        for (int k = 0; k < 3; ++k) packer.Add(Packed(mesh.Corners[i + k]));
      }
      packer.End();
    }
    if (shade && ShadowSheet && level == 0) {
      const Rect area{{ShadowSheet->x, ShadowSheet->y}, {ShadowSheet->z, ShadowSheet->w}};
      geometry.ShadowArea = *ShadowSheet;
      geometry.ShadowSheet = BakeShadowSheet(standing, floor.Empty() ? nullptr : &floor, area, ShadowTexel);
      AddShadowCells(packer, geometry.ShadowSheet, area, {.Bounds = {}, .To = 36, .Shadow = true});
    }
  }
  return geometry;
}

std::filesystem::path Model::BakedFile(const Theme* theme) const {
  return BakedFolder() / (assets->AddressOf(*this) + (theme ? "." + theme->Name() : "") + ".mesh");
}

// In order of choice: the theme's own file, the plain one, then the first by path that was baked
// for some theme. The result is empty if there is none.
std::filesystem::path Model::FileFor(const Theme* theme) const {
  const std::filesystem::path plain = BakedFile(nullptr);
  if (theme && std::filesystem::exists(BakedFile(theme))) return BakedFile(theme);
  if (std::filesystem::exists(plain)) return plain;
  const std::string name = plain.stem().string();
  std::filesystem::path first;
  std::error_code none;
  // The error code makes a missing folder count as empty instead of throwing.
  for (const auto& entry : std::filesystem::directory_iterator(plain.parent_path(), none)) {
    const std::string other = entry.path().stem().string();
    // The stem loses just ".mesh", so "arch.Dusk.mesh" belongs to "arch", while the dot keeps out
    // "archway.mesh".
    const bool dressed = other.starts_with(name + ".") && entry.path().extension() == ".mesh";
    if (dressed && (first.empty() || entry.path() < first)) first = entry.path();
  }
  if (theme && !first.empty())
    LogWarning(assets->AddressOf(*this) + " is not baked for the theme " + theme->Name() + ": see its \"Themes\"");
  return first;
}

void Model::ReadGeometry() {
  const Theme* const worn = renderer->Theme();
  if (worn && std::filesystem::exists(BakedFile(worn))) {
    In(worn);
    return;
  }
  source_ = FileFor(nullptr);  // any theme's form will do until the model is shown in one
  SetGeometry(ReadOrBake(source_, nullptr));
}

MeshGeometry Model::ReadAgain() const { return ReadOrBake(FileFor(Worn()), Worn()); }

MeshGeometry Model::ReadOrBake(const std::filesystem::path& file, const Theme* theme) const {
  auto baked = file.empty() ? std::nullopt : ReadMesh(file);
  return baked ? std::move(*baked) : Bake(theme, false);
}

std::optional<MeshGeometry> Model::Dressed(const Theme& theme) {
  const std::filesystem::path file = FileFor(&theme);
  // For the theme already worn, source_ is compared; otherwise the file that FileFor finds for the
  // worn one. Two themes that share the plain file thus need no new read. An empty path doesn't
  // count as a match, since geometry baked on the spot can depend on the theme.
  const std::filesystem::path own = Worn() == &theme ? source_ : FileFor(Worn());
  if (IsRead() && !file.empty() && file == own) return {};
  return ReadOrBake(file, &theme);
}

void Model::CheckContent(const Reader& reader) const {  // colours and joints are checked by the baker
  for (const JointRecipe& joint : Skeleton) {
    // An empty Parent marks a root.
    const bool known = joint.Parent.empty() || std::any_of(Skeleton.begin(), Skeleton.end(), [&](const JointRecipe& j) {
                         return j.Name == joint.Parent;
                       });
    if (!known) reader.Complain("joint " + joint.Name + " has no such parent: " + joint.Parent);
  }
  if (Skeleton.size() > MostJoints) reader.Complain(Format("a figure has at most {0} joints", MostJoints));
}

}  // namespace engine
