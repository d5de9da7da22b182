/*
 * Draws each frame from cameras, meshes, triangle lists and full-screen passes, and leads the
 * world from one theme to the next. A frame first advances the theme change and the fade of the
 * far world, then draws the cameras of negative order with their passes, then the other cameras
 * interleaved with the screen lists. Lists are kept by address until the frame ends, so their
 * owners must keep them alive that long. Without a screen only the changes advance; what needs the
 * graphics driver sits in OnChip, made on first use.
 */
#include "engine/rendering/renderer.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <utility>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/backdrop.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/daylight.h"
#include "engine/rendering/fine_target.h"
#include "engine/rendering/flat_drawer.h"
#include "engine/rendering/light.h"
#include "engine/rendering/material.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/particle_drawer.h"
#include "engine/rendering/scene_drawer.h"
#include "engine/rendering/screen.h"
#include "engine/rendering/theme.h"

namespace engine {

struct Renderer::OnChip {
  // Must stay the first member: the drawers below receive it while they are constructed.
  engine::Shaders Shaders;
  SceneDrawer Scene{Shaders};
  FlatDrawer Flat{Shaders};
  engine::Backdrop Backdrop{Shaders};
  ParticleDrawer Particles;
  std::unique_ptr<FineTarget> Fine;  // only while the quality asks for other pixels than the screen's
  std::unique_ptr<Texture> Copies[2];  // copies of the picture, for the full-screen passes of each moment
  std::unique_ptr<Texture> Kept;
};

Renderer::Renderer() = default;
Renderer::~Renderer() = default;

void Renderer::SetSize(int width, int height) {
  width_ = width;
  height_ = height;
}

void Renderer::DrawOnScreen(const TriangleList& list, Vec2 area, int order) {
  onScreen_.push_back({&list, area, order});
}
void Renderer::DrawInWorld(const TriangleList& list, const Mat4& toWorld, int layer) {
  inWorld_.push_back({&list, toWorld, layer});
}

void Renderer::Add(Camera& camera) { cameras_.push_back(&camera); }
void Renderer::Remove(Camera& camera) { std::erase(cameras_, &camera); }

void Renderer::Add(MeshRenderer& mesh) {
  // The mesh remembers its index, so that Remove needs no search.
  mesh.place_ = meshes_.size();
  meshes_.push_back(&mesh);
  if (mesh.Mesh) mesh.Mesh->In(mesh.EffectiveTheme());  // read now, not in the middle of drawing
}
void Renderer::Remove(MeshRenderer& mesh) {  // the last mesh takes its place in the list
  std::erase_if(blobs_, [&mesh](const BlobShadow& shadow) { return shadow.Figure == &mesh; });  // of this frame
  if (mesh.place_ == MeshRenderer::Nowhere) return;
  // With A, B, C in the list, removing A puts C at index 0. If the mesh is itself the last one,
  // this changes nothing, and `place_` must therefore be set to Nowhere after it.
  meshes_[mesh.place_] = meshes_.back();
  meshes_[mesh.place_]->place_ = mesh.place_;
  meshes_.pop_back();
  mesh.place_ = MeshRenderer::Nowhere;
}

// Switches at once and drops both the running and the waiting change. The meshes load their new
// looks here, all in one go.
void Renderer::SetTheme(Ref<engine::Theme> theme) {
  theme_ = sky_ = theme;
  nextSky_ = nullptr;  // the prepared sky belongs to the former road
  farWorld_ = farWorldTo_ = 1;
  change_.reset();
  after_.reset();
  if (!theme_) return;
  Surroundings = *theme_;
  for (MeshRenderer* const mesh : meshes_) {
    if (mesh->Mesh) mesh->Mesh->In(mesh->EffectiveTheme());
  }
}

void Renderer::ChangeTheme(Ref<engine::Theme> theme, float seconds) {
  // Without a present theme there is nothing to fade from.
  if (!theme_) return SetTheme(theme);
  BeginThemeChange({.To = theme, .Seconds = seconds});
}
void Renderer::ChangeSkyAndColours(Ref<engine::Theme> theme, float seconds) {
  BeginThemeChange({.To = theme, .Seconds = seconds, .AirToo = false});
}
void Renderer::PrepareSky(Ref<engine::Theme> theme) { nextSky_ = theme; }

// Two changes at most are remembered: the current one and one after it. While A visibly turns into
// B, a call for C waits in `after_`, and a further call for B drops C again. Before anything is
// visible, a call for A cancels the change to B. Repeating a call for the waiting theme keeps its
// progress and its first duration.
void Renderer::BeginThemeChange(const Change& change) {
  if (!change.To) return;
  const bool seen = change_ && change_->Share > 0;  // a change that is visible already is finished first
  std::optional<Change>& waiting = seen ? after_ : change_;
  if (change.To == (seen ? change_->To : sky_)) {
    waiting.reset();  // the theme goes back to the present one before the waiting change has begun
  } else if (!waiting || waiting->To != change.To) {
    waiting = change;
  }
}

void Renderer::AdvanceThemeChange() {
  // The prepared sky is the current one by now. As the next sky it would be painted a second time.
  if (!change_ && nextSky_ == sky_) nextSky_ = nullptr;
  const Ref<engine::Theme> next = change_ ? change_->To : nextSky_;
  if (onChip_ && !next) onChip_->Backdrop.ForgetNext(sky_.Get());
  // Without a chip there is nothing to paint, which counts as done.
  const bool painted = !onChip_ || !next || onChip_->Backdrop.PrepareNext(*next, onChip_->Scene);
  // The clock of the change stands still until the sky is painted and the looks are loaded, so
  // slow loading delays the change instead of making it jump.
  if (!change_ || !painted || !LoadNextLooks()) return;
  Change& change = *change_;
  // Taken as late as possible, since Surroundings may have changed while the change was waiting.
  if (change.Share == 0) change.Before = Surroundings;
  // At 0.02 seconds a frame, a change of 2 seconds gains 0.01 each time. The lower limit avoids a
  // division by zero.
  change.Share += Time::Delta() / std::max(change.Seconds, 0.001f);
  if (change.AirToo) Surroundings = Lerp(change.Before, *change.To, change.Share);
  if (change.Share >= 0.5f) theme_ = change.To;  // halfway, where the sudden change of all other colours shows least
  if (change.Share < 1) return;
  sky_ = change.To;
  farWorld_ = farWorldTo_ = 1;
  // The last step may carry Share beyond 1, so the final values are set exactly.
  if (change.AirToo) Surroundings = *change.To;
  // `change` refers to the content of `change_`, so it must not be used after this.
  change_ = std::exchange(after_, {});
}

void Renderer::FadeFarWorld(float to, float seconds) {
  farWorldTo_ = to;
  // Measured from the present state, so an interrupted fade still takes the whole time: from 0.4
  // to 1 in 2 seconds is 0.3 a second.
  farWorldSpeed_ = std::abs(to - farWorld_) / std::max(seconds, 0.001f);
}

void Renderer::AdvanceFarWorldFade() {
  if (farWorld_ == 1 && farWorldTo_ == 1) {
    if (onChip_) onChip_->Backdrop.ForgetOpen();
    return;
  }
  // The fade waits until the backdrop is ready for it.
  if (onChip_ && !onChip_->Backdrop.PrepareOpen(onChip_->Scene)) return;
  const float step = farWorldSpeed_ * Time::Delta();
  // The clamp works in both directions and keeps the last step from passing the target.
  farWorld_ += std::clamp(farWorldTo_ - farWorld_, -step, step);
}

// Loads what the meshes look like in the next theme, one in each frame. True when all are loaded.
bool Renderer::LoadNextLooks() {
  while (change_->MeshesRead < meshes_.size()) {
    // The index moves on before any return, so the next frame continues behind this mesh.
    const MeshRenderer& mesh = *meshes_[change_->MeshesRead++];
    // Meshes that do not follow the current theme keep their looks through the change.
    if (!mesh.Mesh || mesh.EffectiveTheme() != theme_.Get()) continue;
    Mesh& next = mesh.Mesh->In(change_->To.Get());
    // Looks that are on the chip already cost nothing, so several of them may pass in one call.
    if (!onChip_ || next.onChip_) continue;
    next.PutOnChip();
    return false;
  }
  return true;
}

// Can be called before the first frame to create OnChip early. Without a screen it does nothing
// and returns 0.
int Renderer::WarmUp(int count) {
  if (!screen) return 0;
  if (!onChip_) onChip_ = std::make_unique<OnChip>();
  return onChip_->Shaders.WarmUp(count);
}

GraphicsDevice Renderer::Device() const { return screen ? screen->Device() : GraphicsDevice(); }

void Renderer::AddPass(Ref<Material> pass, PassMoment moment) { PassesOf(moment).push_back(pass); }
void Renderer::RemovePass(Ref<Material> pass) {
  // The caller does not say at which moment the pass runs, so all lists are searched.
  for (auto& passes : passes_) std::erase(passes, pass);
}

void Renderer::DrawFrame() {
  lastDrawn_ = {};
  if (screen) {
    DrawPicture();
  } else {
    AdvanceThemeChange();
    AdvanceFarWorldFade();
  }
  ForgetFrame();
}

void Renderer::ForgetFrame() {
  onScreen_.clear();
  inWorld_.clear();
  blobs_.clear();
}

void Renderer::DrawPicture() {
  if (!onChip_) onChip_ = std::make_unique<OnChip>();
  OnChip& chip = *onChip_;
  // The counts are summed up at the end of this frame, so they start from zero here.
  chip.Scene.Drawn = chip.Flat.Drawn = chip.Backdrop.Drawn = {};
  glEnable(GL_DEPTH_TEST);
  glEnable(GL_CULL_FACE);
  // Clockwise triangles face the viewer, the opposite of OpenGL's default.
  glFrontFace(GL_CW);
  // Stable, so that cameras of equal order keep the order in which they were added.
  std::stable_sort(cameras_.begin(), cameras_.end(),
                   [](const Camera* a, const Camera* b) { return a->Order < b->Order; });
  std::stable_sort(onScreen_.begin(), onScreen_.end(),
                   [](const ScreenList& a, const ScreenList& b) { return a.Order < b.Order; });
  AdvanceThemeChange();
  AdvanceFarWorldFade();
  auto camera = DrawWorld();
  auto list = onScreen_.begin();
  // Continues where the former call stopped. With a camera of order 5 and lists of 3, 5 and 8,
  // list 3 comes first, then the camera, then 5 and 8.
  const auto drawListsBelow = [&](int order) {
    for (; list != onScreen_.end() && list->Order < order; ++list)
      chip.Flat.DrawOnScreen(*list->List, list->Area, width_, height_);
  };
  for (; camera != cameras_.end(); ++camera) {
    drawListsBelow((*camera)->Order);
    DrawCamera(**camera, nullptr);
    // DrawCamera leaves the viewport at the camera's own area, but the lists need the full screen.
    glViewport(0, 0, width_, height_);
  }
  drawListsBelow(INT32_MAX);
  // Comes after all drawing, so the kept frame includes the interface. The request holds for one
  // frame.
  if (std::exchange(keepsNextFrame_, false)) CopyPicture(chip.Kept, nullptr);
  for (const DrawCounts& part : {chip.Scene.Drawn, chip.Flat.Drawn, chip.Backdrop.Drawn}) {
    lastDrawn_.Calls += part.Calls;
    lastDrawn_.Triangles += part.Triangles;
  }
}

// Draws the cameras below all canvases, then the passes over their picture. Returns the first camera that is left.
std::vector<Camera*>::const_iterator Renderer::DrawWorld() {
  OnChip& chip = *onChip_;
  for (const Camera* const camera : cameras_) {
    if (sky_ && camera->Clear == ClearMode::Sky) chip.Backdrop.Prepare(*sky_, chip.Scene, camera->View());
  }
  const bool fine = Quality.Samples > 0 || Quality.Scale != 1;
  if (fine) {
    // A screen 1920 wide at scale 0.5 gives 960; tiny results are raised to one pixel.
    const int width = std::max(static_cast<int>(static_cast<float>(width_) * Quality.Scale), 1);
    const int height = std::max(static_cast<int>(static_cast<float>(height_) * Quality.Scale), 1);
    if (!chip.Fine || !chip.Fine->Fits(width, height, Quality.Samples)) {
      chip.Fine = std::make_unique<FineTarget>(width, height, Quality.Samples);
    }
    chip.Fine->Begin();
  }
  // The cameras are sorted, so the first one tells whether there is a world to draw. If not, the
  // screen's ground colour fills the picture.
  if (cameras_.empty() || cameras_[0]->Order >= 0) {
    const Colour ground = screen->Ground();
    glClearColor(ground.R, ground.G, ground.B, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
  }
  std::vector<Camera*>::const_iterator camera = cameras_.begin();
  for (; camera != cameras_.end() && (*camera)->Order < 0; ++camera)
    DrawCamera(**camera, fine ? chip.Fine.get() : nullptr);
  glViewport(0, 0, width_, height_);
  // The fine picture goes to the screen before the passes, which then work at the size of the
  // screen.
  if (fine) chip.Fine->Show(width_, height_);
  DrawPasses(PassMoment::AfterWorld, nullptr);
  return camera;
}

Surroundings Renderer::VisibleSurroundings() const {
  // An override is taken as it is: neither the sun nor the hour changes it.
  if (SurroundingsOverride) return *SurroundingsOverride;
  engine::Surroundings air = Surroundings;
  if (const Light* const sun = Sun()) {
    air.Sun = sun->Colour;
    air.SunStrength = sun->Intensity;
  }
  return AtThisHour(air, Globals);
}

void Renderer::DrawCamera(const Camera& camera, FineTarget* target) {
  if (camera.Destroyed()) return;
  OnChip& chip = *onChip_;
  const int pictureWidth = target ? target->Width() : width_, pictureHeight = target ? target->Height() : height_;
  // The area is given in shares of the picture: from 0.5 to 1 across 1920 pixels starts at 960 and
  // is 960 wide.
  const Vec2 size(pictureWidth, pictureHeight), low = camera.AreaMin * size,
                                                extent = (camera.AreaMax - camera.AreaMin) * size;
  const GLint x = static_cast<GLint>(low.x), y = static_cast<GLint>(low.y);
  const GLsizei width = static_cast<GLsizei>(extent.x), height = static_cast<GLsizei>(extent.y);
  glViewport(x, y, width, height);

  const bool sky = camera.Clear == ClearMode::Sky && sky_ && !OnlyMeshes;
  // Every mode but Nothing clears depth and stencil; the colours go only with Colour and Sky.
  GLbitfield clear = camera.Clear == ClearMode::Nothing ? 0 : GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT;
  if (camera.Clear == ClearMode::Colour || camera.Clear == ClearMode::Sky) clear |= GL_COLOR_BUFFER_BIT;
  const engine::Surroundings now = VisibleSurroundings();
  Colour background = camera.Clear == ClearMode::Sky ? now.SkyHorizon : camera.Background;
  // The sky stands on mist: clearing to its colour costs much less than drawing it behind the ground.
  if (sky) background = now.Mist;
  glClearColor(background.R, background.G, background.B, background.A);
  const bool part = width != pictureWidth || height != pictureHeight;
  glScissor(x, y, width, height);
  // glClear ignores the viewport, so without the scissor a camera with a small area would wipe the
  // whole picture.
  if (part) glEnable(GL_SCISSOR_TEST);
  if (clear) glClear(clear);
  if (part) glDisable(GL_SCISSOR_TEST);

  chip.Scene.Begin(camera);
  chip.Scene.DrawSolid();
  // A camera that draws over an earlier picture, such as a body on a screen, leaves that picture as it is.
  if (clear & GL_COLOR_BUFFER_BIT && !PassesOf(PassMoment::AfterSolid).empty()) {
    // The passes run over the whole picture, but the scissor rectangle set above still confines
    // them to this camera's area.
    glViewport(0, 0, pictureWidth, pictureHeight);
    glEnable(GL_SCISSOR_TEST);
    DrawPasses(PassMoment::AfterSolid, target);
    glDisable(GL_SCISSOR_TEST);
    glViewport(x, y, width, height);
  }
  if (sky) chip.Backdrop.Draw(camera.View(), now.SkyTint, farWorld_, change_ ? change_->Share : 0);
  if (!OnlyMeshes) chip.Scene.DrawShadows(blobs_);
  // What lets the background shine through is drawn after solid meshes and sky, because blending
  // needs the colours behind it to be there.
  chip.Scene.DrawGlass();
  for (const WorldList& list : inWorld_) {
    // Tests one bit: layer 3 is drawn if Layers contains 8.
    if (camera.Layers >> list.Layer & 1) chip.Flat.DrawInWorld(*list.List, list.ToWorld);
  }
  if (!OnlyMeshes) chip.Particles.Draw(particles_, camera.View(), camera.Layers, chip.Flat);
}

void Renderer::DrawPasses(PassMoment moment, FineTarget* target) {
  if (OnlyMeshes) return;
  OnChip& chip = *onChip_;
  // The moments may draw at different sizes; sharing one copy would recreate the texture again and
  // again.
  std::unique_ptr<Texture>& copy = chip.Copies[static_cast<int>(moment)];
  for (const Ref<Material>& pass : PassesOf(moment)) {
    if (!pass) continue;
    // A pass cannot read the picture it draws into. Copying before each one lets it build on the
    // result of the pass before.
    CopyPicture(copy, target);
    copy->SetSmooth(!pass->Values.Keyword("_PointFilter"));
    chip.Flat.DrawPass(*pass, *copy);
  }
}

void Renderer::CopyPicture(std::unique_ptr<Texture>& to, FineTarget* from) const {
  const int width = from ? from->Width() : width_, height = from ? from->Height() : height_;
  if (!to || to->Width() != width || to->Height() != height) to = std::make_unique<Texture>(width, height);
  if (from) {
    from->FinishInto(*to, 0, 0);
    // Makes the target current again, so that the caller can go on drawing into it.
    return from->Begin();
  }
  glBindTexture(GL_TEXTURE_2D, to->Handle());
  glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, width, height);
}

const Texture* Renderer::KeptFrame() const { return onChip_ ? onChip_->Kept.get() : nullptr; }
void Renderer::ForgetKeptFrame() {
  keepsNextFrame_ = false;  // also cancels KeepNextFrame, if its frame was not drawn yet
  if (onChip_) onChip_->Kept = nullptr;
}

Picture Renderer::TakePicture() const {
  if (!screen) return {};
  Picture upsideDown(width_, height_), picture(width_, height_);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  // OpenGL delivers the bottom row first, so the loop turns the rows over: at height 1080, row 0
  // comes from row 1079. Alpha is set to opaque, whatever the drawing left there.
  glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, upsideDown.Pixels.data());
  for (int y = 0; y < height_; ++y) {
    std::copy_n(upsideDown.At(0, height_ - 1 - y), std::size_t(width_) * 4, picture.At(0, y));
    for (int x = 0; x < width_; ++x) picture.At(x, y)[3] = 255;
  }
  return picture;
}

}  // namespace engine
