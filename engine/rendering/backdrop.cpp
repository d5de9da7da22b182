#include "engine/rendering/backdrop.h"

#include <epoxy/gl.h>

#include <cmath>
#include <cstddef>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/rendering/fine_target.h"
#include "engine/rendering/mesh.h"
#include "engine/rendering/sky_picture.h"

namespace engine {
namespace {

// What a side's picture covers, as slopes: a right angle wide, from below the horizon to where no camera looks.
constexpr int PictureWidth = 1664, PictureHeight = 884, Strips = 16;
constexpr float Lowest = -0.21f, Highest = 0.85f;
constexpr Vec3 Eye{0, 4.5f, 0};

Vec3 Ahead(int side) { return AngleAxis(90.f * static_cast<float>(side), Up) * Forward; }
Vec3 RightOf(Vec3 forward) { return glm::cross(Up, forward); }

}  // namespace

Backdrop::Backdrop(Shaders& shaders) : shaders_(shaders), dome_(MakeDome()), side_(MakeSide()) {}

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

// All around, with the sky's picture on it.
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

// One wall of a room around the camera. Beyond its picture the outermost rows go on.
Backdrop::Shape Backdrop::MakeSide() {
  std::vector<Vertex> vertices;
  for (const auto& [right, up] : {std::pair(0, 0), {0, 1}, {1, 1}, {0, 0}, {1, 1}, {1, 0}}) {
    const float v = up ? 2.f : -1.f;
    vertices.push_back({{right ? 50.f : -50.f, glm::mix(Lowest, Highest, v) * 50, 50}, {static_cast<float>(right), v}});
  }
  return Upload(vertices);
}

void Backdrop::DrawShape(const Shape& shape, const Texture& picture, Vec3 right, Vec3 forward, Colour tint) {
  shaders_.Use(Program::Backdrop);
  shaders_.SetValues({Vec4(right, 0), Vec4(forward, 0), {tint.R, tint.G, tint.B, 1}});
  glDisable(GL_CULL_FACE);
  glDepthFunc(GL_LEQUAL);
  glBindVertexArray(shape.Array);
  glBindTexture(GL_TEXTURE_2D, picture.Handle());
  glDrawArrays(GL_TRIANGLES, 0, shape.Count);
  glDepthFunc(GL_LESS);
  glEnable(GL_CULL_FACE);
  ++Figures.Calls;
  Figures.Triangles += shape.Count / 3;
}

void Backdrop::Forget() {
  painted_ = {};
  sky_ = nullptr;
}

// A wide window looks past the corners of the room, and the further down it looks the more so.
bool Backdrop::Sees(const View& view, int side) {
  const float up = std::tan(view.FieldOfView * ToRadians / 2), right = up * view.Aspect;
  for (const Vec2 corner : {Vec2(0), Vec2(-1, -1), Vec2(-1, 1), Vec2(1, -1), Vec2(1, 1)}) {
    const Vec3 direction = view.Rotation * Vec3(corner.x * right, corner.y * up, 1);
    const float ahead = Dot(direction, Ahead(side));
    if (ahead > 0 && ahead >= 0.99f * std::abs(Dot(direction, RightOf(Ahead(side))))) return true;
  }
  return false;
}

void Backdrop::Prepare(const Theme& theme, SceneDrawer& scene, const View& view) {
  bool busy = false;
  const auto paint = [&](int side) {
    if (!sky_) sky_ = std::make_unique<Texture>(LoadSky(theme));
    if (!strip_) strip_ = std::make_unique<FineTarget>(PictureWidth / Strips, PictureHeight, 4);
    if (!pictures_[side]) pictures_[side] = std::make_unique<Texture>(PictureWidth, PictureHeight);
    PaintStrip(side, painted_[side]++, theme, scene);
    busy = true;
  };
  for (int side = 0; side < 4; ++side) {
    while (Sees(view, side) && painted_[side] < Strips) paint(side);
  }
  for (int side = 0; side < 4 && !busy; ++side) {
    if (painted_[side] < Strips) paint(side);
  }
  if (!busy) {
    sky_ = nullptr;
    strip_ = nullptr;
  }
}

void Backdrop::PaintStrip(int side, int strip, const Theme& theme, SceneDrawer& scene) {
  const Vec3 forward = Ahead(side);
  View view;
  view.Position = Eye;
  view.Rotation = LookRotation(forward);
  std::vector<Mat4> places;  // neighbours reach into this side's picture
  for (int other = side - 1; other <= side + 1; ++other)
    places.push_back(Pose(Zero, AngleAxis(90.f * static_cast<float>(other), Up)));

  const float left = 2.f * static_cast<float>(strip) / Strips - 1, right = left + 2.f / Strips;
  Mat4 slopes = glm::frustumLH_NO(left, right, Lowest, Highest, 1.f, 600.f);
  slopes[2][0] = -(right + left) / (right - left);  // the picture's middle does not lie in the strip's
  slopes[2][1] = -(Highest + Lowest) / (Highest - Lowest);
  strip_->Begin();
  glViewport(0, 0, PictureWidth / Strips, PictureHeight);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  const Mesh* const world = theme.FarWorld ? &theme.FarWorld->In(&theme) : nullptr;
  scene.Begin(view, slopes * glm::lookAtLH(Eye, Eye + forward, Up), world, places);
  scene.DrawSolid();
  DrawShape(dome_, *sky_, Right, Forward);
  strip_->FinishInto(*pictures_[side], strip * PictureWidth / Strips, 0);
}

void Backdrop::Draw(const View& view, Colour tint) {
  for (int side = 0; side < 4; ++side) {
    if (Sees(view, side) && pictures_[side])
      DrawShape(side_, *pictures_[side], RightOf(Ahead(side)), Ahead(side), tint);
  }
}

}  // namespace engine
