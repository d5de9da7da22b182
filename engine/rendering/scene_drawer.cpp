/*
 * Turns the meshes one camera sees into few draw calls. A Begin uploads light and camera values,
 * derives the culling planes and fills lists of solid, shadow and glass items; the draw methods
 * then consume these lists. Each draw method uploads its list into the one shared instance buffer,
 * groups neighbouring items into runs and issues a call for each run, so a list must keep its
 * order between upload and drawing. Solid bodies go first, because shadows and glass blend with
 * the picture and test against the depth already there.
 */
#include "engine/rendering/scene_drawer.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cstring>
#include <glm/gtc/matrix_inverse.hpp>
#include <tuple>

#include "engine/loop/time.h"
#include "engine/math/rgb.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/sunlight.h"

namespace engine {
namespace {

Vec3 Squared(Colour c) { return Rgb(c) * Rgb(c); }

// Direction to the painted sun for a camera that looks north. Fog is warmer towards it.
const Vec3 PaintedSun = Normalized({-0.149f, 0.087f, 1});

// Fills everything in the block that depends on light and air. It also writes 0 into ToSun.w,
// which SetCamera later replaces with the downward bend, so it has to run before that.
void FillLight(CameraBlock& block, const Surroundings& air) {
  const Vec3 sun = glm::mix(Squared(air.Sun), Vec3(1, 0.9f, 0.75f), 0.4f) * air.SunStrength;
  const Vec3 above = Squared(air.Ambient) * air.AmbientStrength;
  block.ToSun = {ToSun, 0};
  block.Sun = {sun, 0};
  block.AmbientAbove = {above, 0};
  block.AmbientBelow = {glm::mix(above, Squared(air.Fog), 0.35f) * 0.75f, 0};
  block.Fill = {glm::mix(Squared(air.SkyHorizon), Squared(air.Sun), 0.5f) * 0.2f, 0};
  block.FogNear = {glm::mix(Rgb(air.Fog), Rgb(air.SkyTop), air.FogBlueness), 0};
  block.FogFar = {Rgb(air.Fog), 0};
  block.FogSun = {glm::mix(Rgb(air.SkyHorizon), Rgb(air.Sun), 0.4f), 0};
  block.FogTowards = {PaintedSun, 0};
  block.Mist = {Rgb(air.Mist), 0};
  // The shader gets the inverse of the fog's length, so it can multiply instead of divide. The
  // lower limit of 0.01 keeps the divisor positive when start and end coincide. Without fog both
  // strengths are 0.
  block.FogRange = {air.FogStart, 1 / std::max(air.FogEnd - air.FogStart, 0.01f), air.FogOn ? 0.97f : 0,
                    air.FogOn ? 0.45f : 0};
  // The divisor is negative, since the mist's bottom lies below its top. With the top at 2 and the
  // bottom at -3 the factor is -0.2, and (height - 2) * -0.2 rises from 0 at the top to 1 at the
  // bottom.
  block.MistRange = {air.MistTop, 1 / std::min(air.MistBottom - air.MistTop, -0.01f), 0, 0};
  // The share of brightness lost where only the ambient light arrives. The root undoes the
  // squaring: with 0.25 from above and 0.75 from the sun, the root of 0.25 is 0.5, so a full
  // shadow takes away half.
  block.ShadowDark = {Vec3(1) - glm::sqrt(above / (above + sun * (ToSun.y * 0.82f + 0.18f))), 0};
}

// Global values for surfaces with Shader::Ethereal.
struct EtherealState {
  float Alpha = 1;  // multiplies the alpha of the surface
  float Fading = 0;  // 0 to 1, eight times during the warning, faster and faster
};
// Reads the state from the global shader values. An absent alpha leaves the neutral 1, and outside
// the warning time Fading stays 0.
EtherealState EtherealNow() {
  const ShaderValues& globals = renderer->Globals;
  EtherealState now;
  if (globals.Has("_EtherealPlatformAlpha")) now.Alpha = globals.Float("_EtherealPlatformAlpha");
  const float left = globals.Float("TimeLeft_"), threshold = globals.Float("FlashThreshold_");
  if (left > 0 && left < threshold) {
    const float gone = 1 - left / threshold;
    // The phase grows with gone * (1 + gone), from 0 to 2, which makes eight full waves. Halfway
    // through it is 0.75, so three flashes fall into the first half and five into the second. The
    // value swings between 0 and 0.8.
    now.Fading = 0.4f - 0.4f * std::cos(8 * Pi * gone * (1 + gone));
  }
  return now;
}

// Chooses the program; the order of the tests matters. An Ethereal surface that is opaque and not
// flashing falls through to the ordinary solid programs. A figure's outline is chosen before
// transparency is looked at, so it stays among the solid items. An Outline material on anything
// but a figure is treated like a plain one.
Program ProgramOf(const Material* material, bool figure, bool seeThrough) {
  const Shader shader = material ? material->Shader() : Shader::Lit;
  if (shader == Shader::Ethereal) {
    const EtherealState now = EtherealNow();
    if (seeThrough || now.Alpha != 1 || now.Fading > 0) return Program::Ethereal;
  }
  if (shader == Shader::Outline && figure) return Program::Outline;
  if (shader == Shader::Glass || seeThrough) return figure ? Program::FigureGlass : Program::Glass;
  return figure ? Program::Figure : Program::Lit;
}

// Combines both ways of fading a material: an alpha of 0.8 with a dissolve of 0.5 gives 0.4.
// Collect sorts by this value and UseMaterial sends it to the shader, so both must take it from
// here.
float AlphaOf(const Material* material) {
  if (!material) return 1;
  const float alpha = material->Values.Has("_Alpha") ? material->Values.Float("_Alpha") : 1;
  return alpha * (1 - material->Values.Float("_Dissolve"));
}

GLuint MakeBuffer() {
  GLuint buffer = 0;
  glGenBuffers(1, &buffer);
  return buffer;
}

}  // namespace

// Needs a current graphics context, because the buffers are generated at once. The blob's quad
// reaches from -1 to 1 on the ground, so scaling it by a radius gives a square with sides of twice
// that radius.
SceneDrawer::SceneDrawer(Shaders& shaders)
    : shaders_(shaders), cameraBlock_(MakeBuffer()), jointBlock_(MakeBuffer()), instances_(MakeBuffer()) {
  MeshGeometry quad;  // the shape of a blob shadow
  for (const Vec2 corner : {Vec2(0, 0), Vec2(0, 1), Vec2(1, 1), Vec2(1, 0)}) {
    MeshVertex vertex{.Position = {corner.x * 2 - 1, 0, corner.y * 2 - 1}};
    for (int i = 0; i < 2; ++i) vertex.Uv[i] = corner[i] > 0 ? 65535 : 0;
    quad.Vertices.push_back(vertex);
  }
  quad.Indices = {0, 1, 2, 0, 2, 3};
  quad.ShadowSheet = Picture(1, 1);  // gives the mesh texture coordinates
  blob_ = std::make_unique<Mesh>(std::move(quad));
}

// The context must still be current here, since the buffers are deleted through it.
SceneDrawer::~SceneDrawer() {
  for (const GLuint buffer : {cameraBlock_, jointBlock_, instances_}) glDeleteBuffers(1, &buffer);
}

// Prepares all that culling and drawing share, and empties the lists. It must come before any item
// is collected, because Sees and Collect read the planes, the eye, the bend and flat_ set here.
void SceneDrawer::SetCamera(const Mat4& toClip, const View& view, const Surroundings& air, bool bent) {
  CameraBlock block;
  FillLight(block, air);
  flat_ = view.OrthographicHeight > 0;  // bodies on a canvas have no fog
  if (flat_) block.FogRange.z = block.FogRange.w = 0;
  const ShaderValues& globals = renderer->Globals;
  const ValueId curve = "WORLDCURVE_ENABLED_ENVIRONMENT";  // the world bends unless this keyword is set to off
  const bool bends = bent && !flat_ && (!globals.Has(curve) || globals.Keyword(curve));
  const Vec4 bend = bends ? globals.Vector("_CurveSettings") : Vec4(0);
  // The camera's right, flattened to the ground, so that the sideways bend never lifts or lowers
  // anything.
  const Vec3 right = Normalized(Vec3(1, 0, 1) * (view.Rotation * Right));
  block.ToClip = toClip;
  // Time wraps every 1000 seconds, since a float holding a large number would lose the small steps
  // that animation needs.
  block.Eye = {view.Position, static_cast<float>(std::fmod(Time::Now(), 1000))};
  block.RightBend = {right, bend.x};
  block.ToSun.w = bend.y;
  glBindBuffer(GL_UNIFORM_BUFFER, cameraBlock_);
  glBufferData(GL_UNIFORM_BUFFER, sizeof block, &block, GL_STREAM_DRAW);
  glBindBufferBase(GL_UNIFORM_BUFFER, Block::Camera, cameraBlock_);

  // A point is in view when its clip x, y and z each lie between -w and w. Each plane is therefore
  // the row of w plus or minus another row. Dividing a row by a scale of 1.2 accepts points up to
  // 1.2 w. The planes are not normalised, which is enough because Sees only looks at the sign.
  Mat4 rows = glm::transpose(toClip);
  rows[0] /= renderer->CullingVolumeScale.x;
  rows[1] /= renderer->CullingVolumeScale.y;
  planes_[0] = rows[3] + rows[0];
  planes_[1] = rows[3] - rows[0];
  planes_[2] = rows[3] + rows[1];
  planes_[3] = rows[3] - rows[1];
  planes_[4] = rows[3] + rows[2];
  planes_[5] = rows[3] - rows[2];
  eye_ = view.Position;
  bendDown_ = std::max(bend.y, 0.f);
  bendAside_ = std::abs(bend.x);
  solid_.clear();
  shadows_.clear();
  glass_.clear();
}

// Collects from all enabled meshes, then sorts for drawing.
void SceneDrawer::Begin(const Camera& camera) {
  const View view = camera.View();
  SetCamera(view.ToClip(), view, renderer->VisibleSurroundings(), true);
  for (const MeshRenderer* const mesh : renderer->Meshes()) {
    const int layer = mesh->Owner().Layer();
    const float farthest = camera.LayerDistances[layer];
    // Layers holds one bit for each layer: a value of 5 shows layers 0 and 2.
    if (mesh->Destroyed() || !(camera.Layers >> layer & 1)) continue;
    // A layer distance of 0 means no limit. The nearest point of the bounds counts, so a large
    // mesh stays until all of it is too far away.
    if (farthest > 0 && Distance(mesh->WorldBounds().ClosestPoint(eye_), eye_) > farthest) continue;
    Collect(*mesh);
  }
  // Equal items must become neighbours, as only neighbours share a call. Within equal ones the
  // nearest comes first, and SortRuns relies on this when it takes the first item's distance for
  // the whole run.
  for (Items* const items : {&solid_, &shadows_}) {
    std::sort(items->begin(), items->end(), [](const Item& a, const Item& b) {
      return std::tuple(a.Run(), a.Distance) < std::tuple(b.Run(), b.Distance);
    });
  }
  // Glass is blended over what lies behind it, so the farthest goes first, even if that splits
  // equal items into more calls.
  std::sort(glass_.begin(), glass_.end(), [](const Item& a, const Item& b) { return a.Distance > b.Distance; });
}

bool SceneDrawer::PutOnChip(Mesh& mesh) {
  if (mesh.onChip_) return false;
  mesh.PutOnChip();
  return true;
}

void SceneDrawer::Begin(const View& view, const Mat4& toClip, const Surroundings& air, const Mesh* alone,
                        const std::vector<Mat4>& places) {
  SetCamera(toClip, view, air, false);
  for (std::uint32_t piece = 0; alone && piece < alone->Pieces().size(); ++piece) {
    // Only the pieces meant for the closest view are shown, without those reserved for a view from
    // aside.
    if (alone->Pieces()[piece].From > 0 || alone->Pieces()[piece].Aside) continue;
    for (const Mat4& place : places) {
      // The tint ~0u sets every byte to 255, which leaves the mesh's colours unchanged and opaque.
      if (Sees(alone->Pieces()[piece].Bounds.Transformed(place)))
        solid_.push_back({.Program = Program::Lit, .Mesh = alone, .Piece = piece, .Instance = {place, ~0u}});
    }
  }
}

// Whether a box is in the picture. The bend moves distant boxes, at most by as much as their farthest corner.
bool SceneDrawer::Sees(const Bounds& box) const {
  // Horizontal offset of the farthest corner, where the bend is strongest.
  const Vec2 away = glm::abs(Vec2(box.Centre.x - eye_.x, box.Centre.z - eye_.z)) + Vec2(box.Extents.x, box.Extents.z);
  // The box is lowered by half the greatest drop and made taller by the same half, so it covers
  // both the unbent and the fully bent position. With a bend of 0.001 and a corner 50 metres away
  // the drop is 2.5, so each half is 1.25.
  const float sinks = bendDown_ * glm::dot(away, away) / 2, sways = bendAside_ * glm::dot(away, away);
  const Vec3 centre = box.Centre - Vec3(0, sinks, 0), extents = box.Extents + Vec3(sways, sinks, sways);
  // Adding the extents along the plane's normal tests the corner farthest inside. A box is
  // rejected only if it lies wholly outside one plane, so some boxes near the picture's corners
  // pass although they are not visible.
  return std::all_of(std::begin(planes_), std::end(planes_), [&](const Vec4& plane) {
    return glm::dot(Vec3(plane), centre) + plane.w + glm::dot(glm::abs(Vec3(plane)), extents) >= 0;
  });
}

// Adds an item for each visible piece and material of one renderer. Nothing is added for a
// renderer that has no mesh or is fully faded out.
void SceneDrawer::Collect(const MeshRenderer& from) {
  if (!from.Mesh || from.shown_ <= 0) return;
  Mesh* const mesh = &from.Mesh->In(from.EffectiveTheme());
  const Mat4& toWorld = from.Owner().ToWorld();
  const auto* const figure = mesh->Joints().empty() ? nullptr : dynamic_cast<const FigureRenderer*>(&from);
  const Bounds around = mesh->Bounds().Transformed(toWorld);
  // Joints may leave the box of a figure at rest, but not so far.
  if (!Sees(figure ? Bounds{around.Centre, around.Extents * 2.f + 2.f} : around)) return;

  const Vec3 nearest = around.ClosestPoint(eye_) - eye_;
  // Height is left out, so a camera that rises does not change the level of detail. On a canvas
  // the distance is 0, which selects the pieces that start at 0.
  const float distance = flat_ ? 0 : Length({nearest.x, 0, nearest.z});
  const float alpha = from.Tint.A * from.shown_;
  const bool mirrored = glm::determinant(glm::mat3(toWorld)) < 0;
  constexpr float HalfARoad = 6;  // metres; from farther aside the camera sees pieces that face away from the road
  // The eye is taken into the mesh's own space, where x measures how far it is to the side of the
  // mesh.
  const bool onRoad = std::abs((glm::affineInverse(toWorld) * Vec4(eye_, 1)).x) < HalfARoad;
  const auto& pieces = mesh->Pieces();
  const std::size_t slots = std::max<std::size_t>(from.materials_.size(), 1);
  for (std::uint32_t i = 0; i < pieces.size(); ++i) {
    const MeshPiece& piece = pieces[i];
    // The range includes From but not To. At exactly 20 metres, of two pieces for 0 to 20 and 20
    // to 50 only the second is drawn.
    if (distance < piece.From || distance >= piece.To || (piece.Aside && onRoad)) continue;
    if (pieces.size() > 1 && !Sees(piece.Bounds.Transformed(toWorld))) continue;
    const MeshInstance instance(toWorld, from.Tint.WithAlpha(alpha).Bytes());
    if (piece.Shadow) {
      shadows_.push_back({.Program = Program::ShadowSheet,
                          .Mesh = mesh,
                          .Piece = i,
                          .Mirrored = mirrored,
                          .Distance = distance,
                          .Instance = instance});
      continue;
    }
    // Each material draws the whole piece again, which is how a body gets an outline on top. A
    // renderer without materials still has one slot, drawn with the defaults. A renderer's own
    // material takes precedence over the shared one in the same slot.
    for (std::size_t slot = 0; slot < slots; ++slot) {
      const Material* material = slot < from.materials_.size() ? from.materials_[slot].Get() : nullptr;
      if (slot < from.own_.size() && from.own_[slot]) material = from.own_[slot].get();
      const Program program = ProgramOf(material, figure, alpha * AlphaOf(material) < 1);
      const bool solid = program != Program::Glass && program != Program::FigureGlass && program != Program::Ethereal;
      (solid ? solid_ : glass_).push_back({program, material, mesh, figure, i, mirrored, distance, instance});
    }
  }
}

// Packs the instances in the order of the items, because a run's First serves as an index into
// both. The buffer's former content is replaced, so one list must be drawn before the next is
// uploaded.
void SceneDrawer::Upload(Items& items) {
  packed_.clear();
  for (const Item& item : items) packed_.push_back(item.Instance);
  if (packed_.empty()) packed_.emplace_back();  // a shaped shadow reads one instance, even if there is no blob
  glBindBuffer(GL_ARRAY_BUFFER, instances_);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(packed_.size() * sizeof(MeshInstance)), packed_.data(),
               GL_STREAM_DRAW);
}

void SceneDrawer::UseJoints(const FigureRenderer& figure) {
  JointBlock block;
  for (std::size_t i = 0; i < figure.joints_.size(); ++i) {
    // Takes a vertex from the rest pose to the joint's present place in the world. A missing joint
    // gets a zero matrix, which makes its vertices collapse. Joint 5 fills rows 15 to 17.
    const Mat4 matrix = figure.joints_[i] ? figure.joints_[i]->ToWorld() * figure.fromRest_[i] : Mat4(0);
    const MeshInstance rows(matrix, 0);
    std::copy(std::begin(rows.Rows), std::end(rows.Rows), &block.Rows[i * 3]);
  }
  glBindBuffer(GL_UNIFORM_BUFFER, jointBlock_);
  glBufferData(GL_UNIFORM_BUFFER, sizeof block, &block, GL_STREAM_DRAW);
  glBindBufferBase(GL_UNIFORM_BUFFER, Block::Joints, jointBlock_);
}

// Whether both items are pieces of one renderer, and the second begins where the first ends in the mesh.
bool SceneDrawer::GoesOnWith(const Item& first, const Item& next) {
  // A piece with 120 indices from 300 on is continued by one that starts at 420. The comparison of
  // the instances' bytes ensures the same place and tint.
  const auto& pieces = first.Mesh->Pieces();
  return first.Mesh == next.Mesh && first.Program == next.Program && first.Material == next.Material &&
         pieces[first.Piece].FirstIndex + pieces[first.Piece].IndexCount == pieces[next.Piece].FirstIndex &&
         std::memcmp(&first.Instance, &next.Instance, sizeof(MeshInstance)) == 0;
}

// Merges neighbours in two ways. Ten equal trees become one run with a Count of 10; two adjoining
// pieces of one house, with 300 and 120 indices, become one run of 420. Lengthening needs a Count
// of 1, as the length applies to every instance in the run. A figure always begins its own run,
// because its joints must be uploaded before its call.
void SceneDrawer::GroupIntoRuns(const Items& items) {
  runs_.clear();
  for (std::size_t i = 0; i < items.size(); ++i) {
    const Item& item = items[i];
    const std::uint32_t indices = item.Mesh->Pieces()[item.Piece].IndexCount;
    if (!runs_.empty() && !item.Figure) {
      Run& last = runs_.back();
      if (item.Run() == items[last.First].Run()) {
        ++last.Count;
        continue;
      }
      if (last.Count == 1 && GoesOnWith(items[i - 1], item)) {
        last.Indices += indices;
        continue;
      }
    }
    runs_.push_back({i, 1, indices});
  }
}

// Near runs come first, since they hide the pixels of those behind them. Outlines come after all bodies.
void SceneDrawer::SortRuns(const Items& items) {
  const auto order = [&](const Run& run) {
    const Item& item = items[run.First];
    return std::pair(item.Program == Program::Outline, item.Distance);
  };
  std::sort(runs_.begin(), runs_.end(), [&](const Run& a, const Run& b) { return order(a) < order(b); });
}

// The outline and ethereal branches use the material without a test for null, since ProgramOf
// returns those programs only when there is one.
void SceneDrawer::UseMaterial(const Item& item) {
  shaders_.Use(item.Program);
  const Material* const m = item.Material;
  if (item.Program == Program::Outline) {
    shaders_.SetValues({m->Values.Vector("_OutlineColor"), m->Values.Vector("_OutlineWidth")});
  } else if (item.Program == Program::Ethereal) {
    const EtherealState now = EtherealNow();
    shaders_.SetValues({Vec4(0),
                        Vec4(0),
                        {AlphaOf(m) * now.Alpha, std::clamp((now.Alpha - 1) / 18, 0.f, 0.5f), 0, 0},
                        Vec4(Vec3(renderer->Globals.Vector("PlayerPosition_")), now.Fading)});
  } else {
    shaders_.SetValues({m ? m->Values.Vector("_TintColor") : Vec4(0), m ? m->Values.Vector("_FresnelColor") : Vec4(0),
                        Vec4(AlphaOf(m))});
  }
}

// Program and values are set again only when they differ from those of the run before.
void SceneDrawer::DrawRuns(const Items& items) {
  const Item* last = nullptr;
  for (const Run& run : runs_) {
    const Item& item = items[run.First];
    if (!last || last->Program != item.Program || last->Material != item.Material) UseMaterial(item);
    last = &item;
    if (item.Figure) {
      UseJoints(*item.Figure);
      glEnable(GL_STENCIL_TEST);  // an outline shows only where its own body does not
      // Each body leaves its mark in the stencil buffer, and its outline skips pixels with that
      // mark. Marks run from 2 to 251, so they never meet the 255 of shaped shadows. Figures whose
      // places differ by 250 share a mark.
      const int mark = 2 + static_cast<int>(item.Figure->place_ % 250);
      glStencilFunc(item.Program == Program::Outline ? GL_NOTEQUAL : GL_ALWAYS, mark, 255);
      glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    }
    const Mesh& mesh = *item.Mesh;
    if (!mesh.onChip_) const_cast<Mesh&>(mesh).PutOnChip();
    if (item.Program == Program::ShadowSheet) glBindTexture(GL_TEXTURE_2D, mesh.onChip_->ShadowSheet->Handle());
    glBindBuffer(GL_ARRAY_BUFFER, instances_);
    const std::uint32_t first = mesh.Pieces()[item.Piece].FirstIndex;
    const bool insideOut = item.Program == Program::Outline;  // an outline is the far side of a swollen body
    // Front faces are clockwise by default. A mirrored mesh or an outline reverses this, and a
    // mirrored outline is back to clockwise.
    glFrontFace(item.Mirrored != insideOut ? GL_CCW : GL_CW);
    const auto draw = [&] {
      // The instances are selected by a byte offset into the shared buffer, which is why it is
      // bound above.
      mesh.onChip_->Draw(first, run.Indices, run.First * sizeof(MeshInstance), static_cast<int>(run.Count));
      ++Drawn.Calls;
      Drawn.Triangles += static_cast<int>(run.Indices / 3 * run.Count);
    };
    // The depth of a see-through figure is drawn first, so that its far side does not show through its near side.
    if (item.Program == Program::FigureGlass) {
      glDepthMask(GL_TRUE);
      glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
      draw();
      glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
      glDepthMask(GL_FALSE);
      // The second drawing has exactly the depth the first one wrote, and GL_LESS would reject all
      // of it.
      glDepthFunc(GL_LEQUAL);
    }
    draw();
    glDepthFunc(GL_LESS);
    if (item.Figure) glDisable(GL_STENCIL_TEST);
  }
  glFrontFace(GL_CW);
}

void SceneDrawer::DrawSolid() {
  if (solid_.empty()) return;
  Upload(solid_);
  GroupIntoRuns(solid_);
  SortRuns(solid_);
  DrawRuns(solid_);
}

// Soft blobs join the flat shadows that Begin collected, then the shaped ones follow singly. The
// blobs are appended side by side and are all equal in Run, so they share one call.
void SceneDrawer::DrawShadows(const std::vector<BlobShadow>& blobs) {
  for (const BlobShadow& blob : blobs) {
    if (blob.Figure) continue;
    // Tilts the quad to the ground and lifts it by 3.5 centimetres, so that the two surfaces do
    // not flicker through each other.
    const Mat4 place =
        Pose(blob.Ground + blob.Normal * 0.035f, FromTo(Up, blob.Normal), Vec3(blob.Radius, 1, blob.Radius));
    const std::uint32_t tint = Colour{1, 1, 1, blob.Strength}.Bytes();
    shadows_.push_back({.Program = Program::Blob, .Mesh = blob_.get(), .Instance = {place, tint}});
  }
  Upload(shadows_);
  glEnable(GL_BLEND);
  // Multiplies the picture by the shader's output: 1 changes nothing, 0.6 leaves 60 percent. The
  // order of multiplications does not matter, so these runs need no sorting by distance.
  glBlendFunc(GL_DST_COLOR, GL_ZERO);
  glDepthMask(GL_FALSE);
  GroupIntoRuns(shadows_);
  DrawRuns(shadows_);
  for (const BlobShadow& blob : blobs) {
    if (blob.Figure) DrawShapedShadow(blob);
  }
  glDepthMask(GL_TRUE);
  glDisable(GL_BLEND);
}

// Draws the figure's own mesh in its present pose as a shadow. Of the ground only its height is
// used, not its normal.
void SceneDrawer::DrawShapedShadow(const BlobShadow& shadow) {
  if (!shadow.Figure->Mesh) return;  // the figure goes with this frame
  Mesh& mesh = shadow.Figure->Mesh->In(shadow.Figure->EffectiveTheme());
  if (!mesh.onChip_) return;  // the figure itself was not drawn yet
  UseJoints(*shadow.Figure);
  shaders_.Use(Program::FigureShadow);
  shaders_.SetValues({{shadow.Ground.y, shadow.Strength, 0, 0}});
  glEnable(GL_STENCIL_TEST);  // each pixel darkens only once, also where arms cover the body
  // All shaped shadows use the same mark, so the ground does not darken twice where two of them
  // overlap either.
  glStencilFunc(GL_NOTEQUAL, 255, 255);
  glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
  // Both sides of the triangles count towards the outline.
  glDisable(GL_CULL_FACE);
  for (const MeshPiece& piece : mesh.Pieces()) {
    // Leaves out the pieces for farther distances, which would repeat the same shape.
    if (piece.From > 0) continue;
    mesh.onChip_->Draw(piece.FirstIndex, piece.IndexCount, 0, 1);
    ++Drawn.Calls;
    Drawn.Triangles += static_cast<int>(piece.IndexCount / 3);
  }
  glEnable(GL_CULL_FACE);
  glDisable(GL_STENCIL_TEST);
}

void SceneDrawer::DrawGlass() {
  if (glass_.empty()) return;
  Upload(glass_);
  glEnable(GL_BLEND);
  // Expects colours already multiplied by their alpha: at an alpha of 0.25 the colour is added in
  // full and 75 percent of the background remains.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // Glass is hidden by solid bodies but leaves no depth, so glass drawn later is not cut off by
  // it. DrawRuns makes an exception for figures.
  glDepthMask(GL_FALSE);
  GroupIntoRuns(glass_);
  DrawRuns(glass_);
  glDepthMask(GL_TRUE);
  glDisable(GL_BLEND);
}

}  // namespace engine
