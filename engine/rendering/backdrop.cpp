#include "engine/rendering/backdrop.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <cmath>
#include <cstddef>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/loop/time.h"
#include "engine/rendering/fine_target.h"
#include "engine/rendering/mesh.h"
#include "engine/rendering/sky_picture.h"

namespace engine {
namespace {

// Lower and upper edge of a side's picture, as slopes: from below the horizon to where no camera looks. It is 90° wide.
constexpr int Strips = 32;
constexpr float Lowest = -0.21f, Highest = 0.85f;
constexpr Vec3 Eye{0, 4.5f, 0};
constexpr int SideColumns = 8,  // few and large: a software renderer draws the pixels along each edge twice
    BelowClouds = 2 * SideColumns * 6;  // corners of a side's two lowest rows
constexpr float Wind = 0.3f;  // degrees that the clouds drift in a second

Vec3 Ahead(int side) { return AngleAxis(90.f * static_cast<float>(side), Up) * Forward; }
Vec3 RightOf(Vec3 forward) { return glm::cross(Up, forward); }

// How far the painted far world has turned around the camera.
Quat Turn() { return AngleAxis(renderer->Globals.Float("_HorizonPanOffset"), Up); }

// How far the far world sinks while the camera climbs, in the units of its walls, which stand 50 away.
// "_LerpedCameraYPos" are the metres that the camera has climbed of late.
float Sinking() {
  constexpr float Away = 300;  // metres to what is painted
  return std::clamp(renderer->Globals.Float("_LerpedCameraYPos") * 50 / Away, -1.f, 1.f);
}

// Width of a side's picture in pixels: about one for each pixel in the middle of the screen. More would be read from
// memory for nothing.
int FinestWidth() { return renderer->Height() <= 768 ? 1248 : 1664; }

// A global value that replaces what is painted, as far as its w says: 1 in full, 0 not at all.
Vec4 Replaced(ValueId by, Vec4 painted) {
  const Vec4 now = renderer->Globals.Vector(by);
  return painted * (1 - now.w) + now;
}

// The height of a row in a side's picture, `v` from 0 to 1: 0 straight down, 0.5 at the horizon, 1 straight up.
float HeightAt(float v) { return 0.5f + glm::mix(Lowest, Highest, v) / Pi; }

// The height at which the mist below the sky ends, as in HeightAt.
float MistHeight() { return Replaced("_FogHeight", Vec4(0.47533f)).x; }

// 1 by day, 0 by night.
float Daylight() {
  if (!renderer->Globals.Has("_TranisitionTime")) return 1;
  const float time = renderer->Globals.Float("_TranisitionTime");  // hour as a share of the day: 0.5 is noon
  return glm::smoothstep(0.2f, 0.3f, time) * glm::smoothstep(0.8f, 0.7f, time);
}

std::unique_ptr<Texture> CloudsOf(const Picture& sky) {
  std::vector<std::uint8_t> cover(static_cast<std::size_t>(sky.Width) * sky.Height);
  for (std::size_t i = 0; i < cover.size(); ++i) cover[i] = sky.Pixels[i * 4 + 3];
  auto clouds = std::make_unique<Texture>(sky.Width, sky.Height, PixelFormat::Coverage);
  clouds->Update(0, 0, sky.Width, sky.Height, cover);
  clouds->SetWrap(TextureWrap::Repeat);
  return clouds;
}

}  // namespace

Backdrop::Backdrop(Shaders& shaders)
    : shaders_(shaders),
      dome_(MakeDome()),
      // Heights above 1 lie above the picture and repeat its last row of pixels.
      side_(MakeWall({0, 0.125f, 0.2f, 0.42f, 0.65f, 1, 2})) {}

Backdrop::~Backdrop() {
  for (const Shape& shape : {dome_, side_}) {
    glDeleteVertexArrays(1, &shape.Array);
    glDeleteBuffers(1, &shape.Vertices);
  }
}

Backdrop::Shape Backdrop::Upload(const std::vector<Vertex>& vertices) {
  Shape shape;
  shape.Count = static_cast<int>(vertices.size());
  glGenVertexArrays(1, &shape.Array);
  glGenBuffers(1, &shape.Vertices);
  glBindVertexArray(shape.Array);
  glBindBuffer(GL_ARRAY_BUFFER, shape.Vertices);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(),
               GL_STATIC_DRAW);
  glEnableVertexAttribArray(Attribute::Position);
  glVertexAttribPointer(Attribute::Position, 3, GL_FLOAT, false, sizeof(Vertex), nullptr);
  glEnableVertexAttribArray(Attribute::Uv);
  glVertexAttribPointer(Attribute::Uv, 2, GL_FLOAT, false, sizeof(Vertex),
                        reinterpret_cast<const void*>(offsetof(Vertex, Uv)));
  glBindVertexArray(0);
  return shape;
}

// A dome around the camera, with the whole picture of the sky on it.
Backdrop::Shape Backdrop::MakeDome() {
  constexpr int Columns = 64, Rows = 12;
  std::vector<Vertex> vertices;
  const auto point = [](int column, int row) {
    const float u = static_cast<float>(column) / Columns, v = static_cast<float>(row) / Rows;
    const float lower = row == 0 ? 15 : 0;  // degrees more than the picture has, for the corners of a side
    const float around = (u - 0.5f) * 2 * Pi,
                height = (glm::mix(SkyPicture::Lowest, SkyPicture::Highest, v) - lower) * ToRadians;
    return Vertex{
        Vec3(std::sin(around) * std::cos(height), std::sin(height), std::cos(around) * std::cos(height)) * 50.f,
        {u, 1 - v}};
  };
  for (int row = 0; row < Rows; ++row) {
    for (int column = 0; column < Columns; ++column) {
      for (const auto& [right, up] : {std::pair(0, 0), {0, 1}, {1, 1}, {0, 0}, {1, 1}, {1, 0}})
        vertices.push_back(point(column + right, row + up));
    }
  }
  return Upload(vertices);
}

// One wall of a room around the camera. `heights` are its rows, from 0 to 1 at the edges of its picture.
Backdrop::Shape Backdrop::MakeWall(std::initializer_list<float> heights) {
  std::vector<Vertex> vertices;
  for (const float* v = heights.begin(); v + 1 != heights.end(); ++v) {
    for (int column = 0; column < SideColumns; ++column) {
      for (const auto& [right, up] : {std::pair(0, 0), {0, 1}, {1, 1}, {0, 0}, {1, 1}, {1, 0}}) {
        const float u = static_cast<float>(column + right) / SideColumns;
        vertices.push_back({{u * 100 - 50, glm::mix(Lowest, Highest, v[up]) * 50, 50}, {u, v[up]}});
      }
    }
  }
  return Upload(vertices);
}

void Backdrop::DrawShape(const Shape& shape, const Texture& picture, int first, int count) {
  if (count < 0) count = shape.Count - first;
  glDisable(GL_CULL_FACE);
  glDepthFunc(GL_LEQUAL);
  glBindVertexArray(shape.Array);
  glBindTexture(GL_TEXTURE_2D, picture.Handle());
  glDrawArrays(GL_TRIANGLES, first, count);
  glDepthFunc(GL_LESS);
  glEnable(GL_CULL_FACE);
  ++Drawn.Calls;
  Drawn.Triangles += count / 3;
}

// Whether this side is in view. A wide window looks past the corners of the room, the more so the further down it
// looks.
bool Backdrop::Sees(const View& view, int side) {
  const float up = std::tan(view.FieldOfView * ToRadians / 2), right = up * view.Aspect;
  const Quat toPicture = glm::conjugate(Turn()) * view.Rotation;
  for (const Vec2 corner : {Vec2(0), Vec2(-1, -1), Vec2(-1, 1), Vec2(1, -1), Vec2(1, 1)}) {
    const Vec2 off = corner + 1.f - view.Middle * 2.f;
    const Vec3 direction = toPicture * Vec3(off.x * right, off.y * up, 1);
    const float ahead = Dot(direction, Ahead(side));
    if (ahead > 0 && ahead >= 0.99f * std::abs(Dot(direction, RightOf(Ahead(side))))) return true;
  }
  return false;
}

void Backdrop::Prepare(const Theme& theme, SceneDrawer& scene, const View& view) {
  ahead_ = glm::conjugate(Turn()) * view.Rotation * Forward;
  if (next_ && next_->Theme.Get() == &theme && (!shown_ || shown_->Theme.Get() != &theme)) shown_ = std::move(next_);
  if (!shown_ || shown_->Theme.Get() != &theme) shown_ = std::make_unique<Panorama>(theme, FinestWidth());
  bool busy = false;
  for (int side = 0; side < 4; ++side) {
    while (Sees(view, side) && shown_->Sides[side].PaintedStrips < Strips) {
      ReadSky(*shown_, SkyPicture::Height);
      PaintStrip(*shown_, side, scene);
      busy = true;
    }
  }
  if (busy || PaintMore(*shown_, scene)) return;
  if (next_ ? next_->Theme.Get() == &theme : shown_->Width < FinestWidth()) {  // the window has grown
    if (PrepareNext(theme, scene)) shown_ = std::move(next_);
  } else if (!next_ && !open_) {
    stripTarget_ = nullptr;
  }
}

bool Backdrop::PrepareNext(const Theme& theme, SceneDrawer& scene) {
  if (!next_ || next_->Theme.Get() != &theme) next_ = std::make_unique<Panorama>(theme, FinestWidth());
  return !PaintMore(*next_, scene);
}

bool Backdrop::PrepareOpen(SceneDrawer& scene) {
  if (!shown_) return false;
  if (!open_ || open_->Theme != shown_->Theme) open_ = std::make_unique<Panorama>(*shown_->Theme, shown_->Width, false);
  for (int step = 0; step < 4; ++step) {  // several at once: without a far world each takes little time
    if (!PaintMore(*open_, scene)) return true;
  }
  return false;
}

void Backdrop::ForgetNext(const Theme* unless) {
  if (next_ && next_->Theme.Get() != unless) next_ = nullptr;
}

bool Backdrop::ReadSky(Panorama& panorama, int rows) {
  if (panorama.Sky && panorama.Read.Empty()) return true;  // the graphics chip has all of it
  if (!panorama.Reading.valid() && panorama.Read.Empty()) {
    const Theme& theme = *panorama.Theme;
    panorama.Reading = std::async(std::launch::async, LoadSky, SkyFile(theme), theme.SkyTop, theme.SkyHorizon);
  }
  if (panorama.Read.Empty()) {
    if (rows < SkyPicture::Height && panorama.Patience-- > 0) return false;
    panorama.Read = panorama.Reading.get();
    panorama.Sky = std::make_unique<Texture>(panorama.Read.Width, panorama.Read.Height, PixelFormat::Values);
    if (!clouds_ && panorama.Read.Width == SkyPicture::Width) clouds_ = CloudsOf(panorama.Read);
  }
  const Picture& read = panorama.Read;
  rows = std::min(rows, read.Height - panorama.RowsOnChip);
  if (rows > 0)
    panorama.Sky->Update(0, panorama.RowsOnChip, read.Width, rows,
                         {read.At(0, panorama.RowsOnChip), std::size_t(read.Width) * rows * 4});
  panorama.RowsOnChip += rows;
  if (panorama.RowsOnChip < read.Height) return false;
  panorama.Read = {};
  return true;
}

// Paints one more strip, which takes a millisecond or two. The side nearest to the camera's direction comes first.
bool Backdrop::PaintMore(Panorama& panorama, SceneDrawer& scene) {
  int side = -1;
  for (int other = 0; other < 4; ++other) {
    if (panorama.Sides[other].PaintedStrips == Strips) continue;
    if (side < 0 || Dot(ahead_, Ahead(other)) > Dot(ahead_, Ahead(side))) side = other;
  }
  if (side < 0) {
    panorama.Sky = nullptr;
    return false;
  }
  Panorama::Side& painted = panorama.Sides[side];
  if (!painted.Picture) {
    painted.Picture = std::make_unique<Texture>(panorama.Width, panorama.Height(), PixelFormat::Values);
  } else if (panorama.FarWorld && scene.PutOnChip(panorama.FarWorld->In(panorama.Theme.Get()))) {
    return true;
  } else if (ReadSky(panorama, 60)) {
    PaintStrip(panorama, side, scene);
  }
  return true;
}

void Backdrop::PaintStrip(Panorama& panorama, int side, SceneDrawer& scene) {
  Panorama::Side& painted = panorama.Sides[side];
  if (!painted.Picture)
    painted.Picture = std::make_unique<Texture>(panorama.Width, panorama.Height(), PixelFormat::Values);
  const int width = panorama.Width / Strips;
  if (!stripTarget_ || !stripTarget_->Fits(width, panorama.Height(), 4))
    stripTarget_ = std::make_unique<FineTarget>(width, panorama.Height(), 4);
  const int strip = painted.PaintedStrips++;
  const Vec3 forward = Ahead(side);
  View view;
  view.Position = Eye;
  view.Rotation = LookRotation(forward);
  std::vector<Mat4> places;  // neighbours reach into this side's picture
  for (int other = side - 1; other <= side + 1; ++other)
    places.push_back(Pose(Zero, AngleAxis(90.f * static_cast<float>(other), Up)));

  const float left = 2.f * static_cast<float>(strip) / Strips - 1, right = left + 2.f / Strips;
  Mat4 slopes = glm::frustumLH_NO(left, right, Lowest, Highest, 1.f, 600.f);
  slopes[2][0] = -(right + left) / (right - left);  // the middle of the picture does not lie in the strip
  slopes[2][1] = -(Highest + Lowest) / (Highest - Lowest);
  stripTarget_->Begin();
  glViewport(0, 0, width, panorama.Height());
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  const Theme& theme = *panorama.Theme;
  const Mesh* const world = panorama.FarWorld ? &panorama.FarWorld->In(&theme) : nullptr;
  scene.Begin(view, slopes * glm::lookAtLH(Eye, Eye + forward, Up), theme, world, places);
  scene.DrawSolid();
  shaders_.Use(Program::OpenSky);
  shaders_.SetValues({Vec4(Right, 0), Vec4(Forward, 0), Vec4(1)});
  DrawShape(dome_, *panorama.Sky);
  stripTarget_->FinishInto(*painted.Picture, strip * width, 0);
}

void Backdrop::Draw(const View& view, Colour tint, float farWorld, float next) {
  const Panorama* const other = next > 0 ? next_.get() : nullptr;
  for (int side = 0; side < 4; ++side) {
    if (!Sees(view, side) || !shown_->Sides[side].Picture) continue;
    const auto drawOver = [&](const Panorama& panorama, float share) {
      glEnable(GL_BLEND);
      glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
      DrawSide(panorama, side, tint, other ? next : 0, share);
      glDisable(GL_BLEND);
    };
    DrawSide(*shown_, side, tint, other ? next : 0, 1);
    if (farWorld < 1 && open_) drawOver(*open_, 1 - farWorld);
    if (other && other->Sides[side].Picture) drawOver(*other, next);
  }
  const float change = renderer->Globals.Float("_TextureTransition");  // share of each layer's second picture
  DrawLayer(view, tint, "_BackgroundTexture", "_BackgroundLayer", "_BottomColor", 1 - change);
  DrawLayer(view, tint, "_BackgroundTextureB", "_BackgroundLayerB", "_BottomColor", change);
  DrawLayer(view, tint, "_HorizonTexture", "_HorizonLayer", "_MidColor", 1 - change);
  DrawLayer(view, tint, "_HorizonTextureB", "_HorizonLayerB", "_MidColor", change);
  DrawLayer(view, tint, "_ForegroundTexture", "_ForegroundLayer", "_ForegroundColor", 1 - change);
  DrawLayer(view, tint, "_ForegroundTextureB", "_ForegroundLayerB", "_ForegroundColor", change);
}

void Backdrop::DrawLayer(const View& view, Colour tint, ValueId texture, ValueId layer, ValueId colour, float opacity) {
  const Texture* const picture = renderer->Globals.Texture(texture);
  const Vec4 values = renderer->Globals.Vector(layer);
  if (!picture || values.z * opacity <= 0) return;
  const Colour horizon = shown_->Theme->SkyHorizon;
  const Vec3 sky(Replaced(colour, {horizon.R, horizon.G, horizon.B, 1}));
  glEnable(GL_BLEND);
  glBlendFuncSeparate(GL_ONE, GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
  shaders_.Use(Program::SkyLayer);
  for (int side = 0; side < 4; ++side) {
    if (!Sees(view, side)) continue;
    const Vec3 forward = Turn() * Ahead(side);
    shaders_.SetValues({Vec4(RightOf(forward), values.x),
                        Vec4(forward, values.y),
                        {tint.R, tint.G, tint.B, values.z * opacity},
                        Vec4(sky, values.w)});
    DrawShape(side_, *picture);
  }
  glDisable(GL_BLEND);
}

void Backdrop::DrawSide(const Panorama& panorama, int side, Colour tint, float next, float share) {
  glActiveTexture(GL_TEXTURE1);
  glBindTexture(GL_TEXTURE_2D, clouds_ ? clouds_->Handle() : 0);
  glActiveTexture(GL_TEXTURE0);
  const Texture& picture = *panorama.Sides[side].Picture;
  // The program for the day has no mist above the horizon.
  const bool stars = renderer->Globals.Float("_ShowStars") > 0,
             isDay = !stars && Daylight() == 1 && MistHeight() <= 0.5f;
  shaders_.Use(isDay ? Program::Backdrop : stars ? Program::StarrySky : Program::EveningSky);
  SetValues(side, tint, next, share);
  DrawShape(side_, picture, isDay ? BelowClouds : 0);
  if (isDay) {
    shaders_.Use(Program::Horizon);
    SetValues(side, tint, next, share);
    DrawShape(side_, picture, 0, BelowClouds);
  }
}

// Tints for the hour: the colours that the sky should have, divided by those that it was painted in.
void Backdrop::SetValues(int side, Colour tint, float next, float share) {
  const Vec3 forward = Turn() * Ahead(side), right = RightOf(forward);
  const ShaderValues& globals = renderer->Globals;
  const Theme &here = *shown_->Theme, &there = next > 0 ? *next_->Theme : here;
  const auto against = [&](ValueId wanted, Colour Surroundings::*painted) {
    const Colour was = Lerp(here.*painted, there.*painted, next);
    const Vec4 now = globals.Vector(wanted);
    return glm::min(Vec3(now) / glm::max(Vec3(was.R, was.G, was.B), Vec3(0.05f)) + (1 - now.w), Vec3(4));
  };
  const Vec3 light = globals.Has("_AmbientColor") ? Vec3(globals.Vector("_AmbientColor")) : Vec3(1);
  // _SunYOffset.y falls from 1 to 0 between one midnight and the next. The moon stands highest at midnight.
  const Vec4 sun = globals.Vector("_SunYOffset");
  const float moon = 0.04f + 0.24f * std::abs(2 * glm::fract(sun.y) - 1) + sun.x;
  const Colour clouds = Lerp(here.Clouds, there.Clouds, next);
  const double drifted = Wind * Time::Now() / 360;
  const float turn = 0.5f + static_cast<float>(side) / 4 - static_cast<float>(drifted - std::floor(drifted));
  // Height within which the mist thins out.
  const float thinning = std::max(Replaced("_FogFalloff", Vec4(0.04218f)).x, 0.001f);
  shaders_.SetValues({Vec4(right, globals.Vector("_SkyboxOffset").x),
                      Vec4(forward, moon),
                      {tint.R, tint.G, tint.B, share},
                      Vec4(against("_TopColor", &Surroundings::SkyTop), globals.Float("_ShowStars")),
                      Vec4(against("_BottomColor", &Surroundings::SkyHorizon), 1 - Daylight()),
                      Vec4(against("_MountainColor", &Surroundings::Fog) * light, Sinking()),
                      {clouds.R, clouds.G, clouds.B, turn},
                      {Replaced("_SkyHeight", Vec4(2.2f)).x, Replaced("_SkyFalloff", Vec4(1)).x,
                       (MistHeight() - HeightAt(0)) / thinning, (HeightAt(1) - HeightAt(0)) / thinning}});
}

}  // namespace engine
