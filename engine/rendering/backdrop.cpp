#include "engine/rendering/backdrop.h"

#include <epoxy/gl.h>

#include <glm/gtc/matrix_transform.hpp>

#include <cmath>
#include <cstddef>
#include <filesystem>

#include "engine/data/assets.h"
#include "engine/rendering/mesh.h"
#include "engine/rendering/mesh_file.h"
#include "engine/rendering/sky_picture.h"

namespace engine {
namespace {

// What a side's picture covers, as slopes: a right angle wide, from a little below the horizon to where no camera looks.
constexpr int PictureWidth = 2048, PictureHeight = 880;
constexpr float Lowest = -0.35f, Highest = 0.51f;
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
  if (Painted()) glDeleteTextures(4, pictures_.data());
}

Backdrop::Shape Backdrop::Upload(const std::vector<Vertex>& vertices) {
  Shape shape;
  shape.Count = static_cast<int>(vertices.size());
  glGenVertexArrays(1, &shape.Array);
  glGenBuffers(1, &shape.Vertices);
  glBindVertexArray(shape.Array);
  glBindBuffer(GL_ARRAY_BUFFER, shape.Vertices);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(), GL_STATIC_DRAW);
  glEnableVertexAttribArray(Attribute::Position);
  glVertexAttribPointer(Attribute::Position, 3, GL_FLOAT, false, sizeof(Vertex), nullptr);
  glEnableVertexAttribArray(Attribute::Uv);
  glVertexAttribPointer(Attribute::Uv, 2, GL_FLOAT, false, sizeof(Vertex), reinterpret_cast<const void*>(offsetof(Vertex, Uv)));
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
    const float around = (u - 0.5f) * 2 * Pi, height = (glm::mix(SkyPicture::Lowest, SkyPicture::Highest, v) - lower) * ToRadians;
    return Vertex{Vec3(std::sin(around) * std::cos(height), std::sin(height), std::cos(around) * std::cos(height)) * 50.f, {u, 1 - v}};
  };
  for (int row = 0; row < Rows; ++row) {
    for (int column = 0; column < Columns; ++column) {
      for (const auto& [right, up] : {std::pair(0, 0), {0, 1}, {1, 1}, {0, 0}, {1, 1}, {1, 0}}) vertices.push_back(point(column + right, row + up));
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

void Backdrop::DrawShape(const Shape& shape, std::uint32_t picture, Vec3 right, Vec3 forward) {
  shaders_.Use(Program::Backdrop);
  shaders_.SetValues({Vec4(right, 0), Vec4(forward, 0)});
  glDisable(GL_CULL_FACE);
  glDepthFunc(GL_LEQUAL);
  glBindVertexArray(shape.Array);
  glBindTexture(GL_TEXTURE_2D, picture);
  glDrawArrays(GL_TRIANGLES, 0, shape.Count);
  glDepthFunc(GL_LESS);
  glEnable(GL_CULL_FACE);
  ++Figures.Calls;
  Figures.Triangles += shape.Count / 3;
}

void Backdrop::Paint(const Theme& theme, SceneDrawer& scene) {
  if (!Painted()) glGenTextures(4, pictures_.data());
  const Texture sky(LoadSky(theme));
  GLuint smooth = 0, buffers[2] = {}, plain = 0;
  glGenFramebuffers(1, &smooth);
  glGenFramebuffers(1, &plain);
  glGenRenderbuffers(2, buffers);
  glBindFramebuffer(GL_FRAMEBUFFER, smooth);
  const auto attach = [&](GLuint buffer, GLenum format, GLenum where) {
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, 4, format, PictureWidth, PictureHeight);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, where, GL_RENDERBUFFER, buffer);
  };
  attach(buffers[0], GL_RGBA8, GL_COLOR_ATTACHMENT0);
  attach(buffers[1], GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
  glViewport(0, 0, PictureWidth, PictureHeight);
  for (int side = 0; side < 4; ++side) {
    glBindFramebuffer(GL_FRAMEBUFFER, smooth);
    PaintSide(side, theme, &sky, scene);

    glBindTexture(GL_TEXTURE_2D, pictures_[side]);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, PictureWidth, PictureHeight, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER}) glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, wrap, GL_CLAMP_TO_EDGE);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, plain);
    glFramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, pictures_[side], 0);
    glBlitFramebuffer(0, 0, PictureWidth, PictureHeight, 0, 0, PictureWidth, PictureHeight, GL_COLOR_BUFFER_BIT, GL_NEAREST);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glDeleteFramebuffers(1, &smooth);
  glDeleteFramebuffers(1, &plain);
  glDeleteRenderbuffers(2, buffers);
}

void Backdrop::PaintSide(int side, const Theme& theme, const Texture* sky, SceneDrawer& scene) {
  const Vec3 forward = Ahead(side);
  Mat4 slopes = glm::frustumLH_NO(-1.f, 1.f, Lowest, Highest, 1.f, 600.f);
  slopes[2][1] = -(Highest + Lowest) / (Highest - Lowest);  // the horizon does not lie in the middle
  View view;
  view.Position = Eye;
  view.Rotation = LookRotation(forward);
  std::vector<Mat4> places;  // neighbours reach into this side's picture
  for (int other = 0; other < 4; ++other) places.push_back(Pose(Zero, AngleAxis(90.f * static_cast<float>(other), Up)));
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  scene.Begin(view, slopes * glm::lookAtLH(Eye, Eye + forward, Up), theme.FarWorld.Get(), places);
  scene.DrawSolid();
  DrawShape(dome_, sky->Handle(), Right, Forward);
}

void Backdrop::Draw(Vec3 forward) {
  const Vec3 flat = Normalized({forward.x, 0, forward.z});
  for (int side = 0; side < 4; ++side) {
    if (Dot(flat, Ahead(side)) > 0.3f) DrawShape(side_, pictures_[side], RightOf(Ahead(side)), Ahead(side));
  }
}

}  // namespace engine
