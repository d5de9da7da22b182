#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/math/random.h"
#include "engine/math/vector.h"
#include "engine/objects/object.h"
#include "engine/rendering/picture.h"
#include "engine/rendering/quality.h"
#include "engine/rendering/screen.h"
#include "engine/rendering/shader_values.h"
#include "engine/rendering/surroundings.h"
#include "engine/rendering/triangle_list.h"

namespace engine {

class Camera;
class FigureRenderer;
class FineTarget;
class Light;
class Material;
class MeshRenderer;
class ParticleSystem;
class Theme;

// A soft shadow on the ground below a figure.
struct BlobShadow {
  Vec3 Ground{0}, Normal{0, 1, 0};
  float Radius = 0.7f;  // metres
  float Strength = 0.7f;  // 0 to 1
  const FigureRenderer* Figure = nullptr;  // if set, its outline replaces the soft blob when the quality allows it
};

// When a full-screen pass is drawn: in each camera between its solid surfaces and the sky, or once over the finished
// picture of the world, below every canvas.
enum class PassMoment { AfterSolid, AfterWorld };

// Draws the frame: every enabled Camera and every list handed over for the screen, in rising order. World cameras have
// the order -1000, canvases take theirs from 0 on; a camera with an order between two canvases puts a 3-D body between
// them. Without a screen all of it can be called and nothing is drawn.
class Renderer {
 public:
  Renderer();
  ~Renderer();

  // Size of the picture in pixels: the window's, or the size set for running without one (1080 × 1920 at
  // first).
  int Width() const { return width_; }
  int Height() const { return height_; }
  void SetSize(int width, int height);

  // The caller keeps a list until the frame is drawn, and hands it over again in each frame, from OnLateUpdate or the
  // interface's layout. Positions are measured from the lower left corner, y up; `area` is the upper right corner in
  // the same units.
  void DrawOnScreen(const TriangleList& list, Vec2 area, int order);
  void DrawInWorld(const TriangleList& list, const Mat4& toWorld = Mat4(1), int layer = 0);

  void DrawBlob(const BlobShadow& shadow) { blobs_.push_back(shadow); }

  // Read by all shaders. "_CurveSettings": bend sideways and down, for each square metre. "_HorizonPanOffset": degrees
  // to the right by which the painted far world has turned.
  ShaderValues Globals;
  engine::Surroundings Surroundings;  // the scene's light and air, free to change at any time
  // Replaces Surroundings while the camera looks at a separate place with its own light. The caller owns it and must
  // set null again.
  const engine::Surroundings* SurroundingsOverride = nullptr;
  engine::Surroundings VisibleSurroundings() const;
  DrawingQuality Quality;  // set by engine::quality
  bool OnlyMeshes = false;  // leaves out sky, shadows, particles and full-screen passes, to measure what these cost
  Vec2 CullingVolumeScale{1};  // by how much the drawn part of the world is wider and higher than the picture

  void SetTheme(Ref<engine::Theme> theme);  // changes all meshes inside the call, which makes one long frame
  // Changes the theme without a long frame. Everything is read and painted first, a little in each frame; then light,
  // air and sky blend for so many seconds. Until the blend begins, Surroundings may still be changed.
  void ChangeTheme(Ref<engine::Theme> theme, float seconds = 4);
  // Like ChangeTheme, for callers that blend light and air themselves.
  void ChangeSkyAndColours(Ref<engine::Theme> theme, float seconds = 4);
  void PrepareSky(Ref<engine::Theme> theme);  // paints the theme's sky ahead, so that a change to it begins at once
  // Fades the painted far world, `to` an opacity of 0 to 1, over the open sky. Both are painted first, as for a change
  // of themes. The next theme's sky comes with its own far world.
  void FadeFarWorld(float to, float seconds);
  const engine::Theme* Theme() const { return theme_.Get(); }  // theme of all meshes that have none of their own
  const engine::Theme* Sky() const { return sky_.Get(); }  // theme of the visible sky

  // A full-screen pass by a material with Shader::Grade. Passes run in the order in which they were added.
  void AddPass(Ref<Material> pass, PassMoment moment = PassMoment::AfterWorld);
  void RemovePass(Ref<Material> pass);

  // Shaders are compiled when they are first used. This compiles up to `count` of them ahead, and returns how many are
  // left.
  int WarmUp(int count);
  GraphicsDevice Device() const;

  float RandomShare() { return static_cast<float>(chance_.Unit()); }  // random, 0 to below 1; for looks only

  void DrawFrame();  // called once a frame
  void ForgetFrame();  // for a frame that is not drawn: drops the shadows and lists handed over for it
  Picture TakePicture() const;  // the picture of the last frame; empty without a screen

  // Keeps the next frame as a texture, its lowest row first, so that another scene can fade in over it.
  void KeepNextFrame() { keepsNextFrame_ = true; }
  bool KeepsNextFrame() const { return keepsNextFrame_; }
  const Texture* KeptFrame() const;  // null before it is drawn, after it is forgotten, and without a screen
  void ForgetKeptFrame();

  struct DrawCounts {
    int Calls = 0, Triangles = 0;
  };
  const DrawCounts& LastDrawn() const { return lastDrawn_; }  // what the last frame drew

  // Called by the components themselves.
  void Add(Camera& camera);
  void Remove(Camera& camera);
  void Add(MeshRenderer& mesh);
  void Remove(MeshRenderer& mesh);
  void Add(Light& light) { lights_.push_back(&light); }
  void Remove(Light& light) { std::erase(lights_, &light); }
  void Add(ParticleSystem& particles) { particles_.push_back(&particles); }
  void Remove(ParticleSystem& particles) { std::erase(particles_, &particles); }
  const std::vector<Camera*>& Cameras() const { return cameras_; }  // all enabled cameras
  Light* Sun() const { return lights_.empty() ? nullptr : lights_[0]; }  // null: the sun is the one in Surroundings
  const std::vector<MeshRenderer*>& Meshes() const { return meshes_; }

 private:
  struct ScreenList {
    const TriangleList* List;
    Vec2 Area;
    int Order;
  };
  struct WorldList {
    const TriangleList* List;
    Mat4 ToWorld;
    int Layer;
  };
  struct Change {
    Ref<engine::Theme> To;
    float Seconds = 4, Share = 0;  // Share: how far the blend has come, 0 to 1
    bool AirToo = true;
    engine::Surroundings Before = {};
    std::size_t MeshesRead = 0;  // in the next theme
  };
  struct OnChip;  // everything that exists only with a screen
  void BeginThemeChange(const Change& change);
  void AdvanceThemeChange();
  bool LoadNextLooks();
  void AdvanceFarWorldFade();
  void DrawPicture();
  std::vector<Camera*>::const_iterator DrawWorld();
  // `target`: what is drawn into; null: the screen.
  void DrawCamera(const Camera& camera, FineTarget* target);
  void DrawPasses(PassMoment moment, FineTarget* target);
  void CopyPicture(std::unique_ptr<Texture>& to, FineTarget* from) const;
  std::vector<Ref<Material>>& PassesOf(PassMoment moment) { return passes_[static_cast<int>(moment)]; }

  int width_ = 1080, height_ = 1920;
  std::vector<Camera*> cameras_;
  std::vector<MeshRenderer*> meshes_;
  std::vector<ScreenList> onScreen_;
  std::vector<WorldList> inWorld_;
  std::vector<BlobShadow> blobs_;
  std::vector<ParticleSystem*> particles_;
  std::vector<Light*> lights_;
  Random chance_{1};
  std::vector<Ref<Material>> passes_[2];  // by moment
  Ref<engine::Theme> theme_, sky_, nextSky_;
  std::optional<Change> change_, after_;
  float farWorld_ = 1, farWorldTo_ = 1, farWorldSpeed_ = 0;  // opacity of the far world, its goal, change a second
  std::unique_ptr<OnChip> onChip_;
  bool keepsNextFrame_ = false;
  DrawCounts lastDrawn_;
};
inline constinit Renderer* renderer = nullptr;

}  // namespace engine
