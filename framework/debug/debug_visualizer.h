#pragma once
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "engine/math/colour.h"
#include "engine/objects/component.h"
#include "engine/rendering/triangle_list.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Draws shapes in the world for developers, until they are removed. A caller that keeps a shape can move or recolour
// it.
//   auto& context = DebugVisualizer::Instance().GetNewContext();
//   auto aim = context.Ray(position, direction, Red, 0.1f, 20, 0.2f);
class DebugVisualizer final : public Component {
 public:
  // Draws lines, spheres and arrows; all lengths are in metres.
  class Brush {
   public:
    void Line(Vec3 from, Vec3 to);
    void Sphere(Vec3 centre, float radius);
    void Arrow(Vec3 from, Vec3 way, float sphereSize, float arrowheadLength, float arrowheadAngleInDegrees);

    Colour Color{1, 1, 1, 1};
    Mat4 ToWorld{1};
    TriangleList List;

   private:
    void Quad(const Vec3 (&corners)[4]);
  };

  struct Drawable {
    explicit Drawable(Colour color) : Color(color) {}
    virtual ~Drawable() = default;
    virtual void Draw(Brush& brush) const = 0;
    virtual void Destroy() {}  // forgets the points that it is made of
    Colour Color;
  };
  struct Point final : Drawable {
    Point(Vec3 position, float radius, Colour color) : Drawable(color), Position(position), Radius(radius) {}
    void Draw(Brush& brush) const override;
    Vec3 Position;
    float Radius;
  };
  struct MultiPointLine final : Drawable {
    MultiPointLine(std::span<const Vec3> points, float radius, Colour color);
    void Draw(Brush& brush) const override;
    void Destroy() override { Points.clear(); }

    int Length() const { return static_cast<int>(Points.size()); }
    Point& operator[](int index) { return Points[index]; }
    auto begin() { return Points.begin(); }
    auto end() { return Points.end(); }
    std::vector<Point> Points;
  };
  struct Ray final : Drawable {
    Ray(Vec3 origin, Vec3 direction, Colour color, float sphereSize, float arrowheadLength,
        float arrowheadAngleInDegrees);
    void Draw(Brush& brush) const override;
    void Destroy() override { OriginPoint.reset(); }
    std::optional<Point> OriginPoint;
    Vec3 Direction;  // of length 1, or zero
    float ArrowheadLength, ArrowheadAngleInDegrees;
  };
  struct WireCube final : Drawable {
    WireCube(Vec3 center, Vec3 halfExtents, Quat rotation, Colour color)
        : Drawable(color), Center(center), HalfExtents(halfExtents), Rotation(rotation) {}
    void Draw(Brush& brush) const override;
    Vec3 Center, HalfExtents;
    Quat Rotation;
  };

  // Shapes that are removed together.
  class Context {
   public:
    std::shared_ptr<DebugVisualizer::Point> Point(Vec3 position, float radius, Colour color);
    std::shared_ptr<DebugVisualizer::MultiPointLine> MultiPointLine(std::span<const Vec3> points, float radius,
                                                                    Colour color);
    std::shared_ptr<DebugVisualizer::Ray> Ray(Vec3 startingPos, Vec3 directionVector, Colour color, float sphereSize,
                                              float arrowheadAngleInDegrees, float arrowheadLength);
    std::shared_ptr<DebugVisualizer::WireCube> WireCube(Vec3 center, Vec3 halfExtents, Quat rotation, Colour color);

    void Add(std::shared_ptr<Drawable> drawable) { Drawables.push_back(std::move(drawable)); }
    void Remove(const Drawable& drawable);
    void Clear() { Drawables.clear(); }  // shapes that a caller keeps stay whole
    void Destroy();  // destroys the shapes, too
    std::vector<std::shared_ptr<Drawable>> Drawables;  // later ones are drawn over earlier ones

   private:
    template <class Shape, class... A>
    std::shared_ptr<Shape> Make(const A&... arguments);
  };

  static DebugVisualizer& Instance();  // created at the first call; stays when scenes change
  Context& GetNewContext();
  void DestroyContext(Context& context);  // does nothing for GlobalContext
  Context GlobalContext;

  // The line vanishes after so many seconds of game time, or with all others of its category.
  void DrawLine(Vec3 from, Vec3 to, Colour color, float seconds, int category = 0);
  void ClearLines(std::optional<int> category = {});  // empty: all categories
  static Brush& ThisFrame();  // shows what is drawn with it in this frame only

  void OnLateUpdate() override;

 private:
  struct PassingLine {
    Vec3 From, To;
    Colour Color;
    double Until;
    int Category;
  };

  std::vector<std::unique_ptr<Context>> contexts_;
  std::vector<PassingLine> lines_;
  Brush brush_, thisFrame_;
  std::uint64_t frame_ = 0;  // number of the frame that thisFrame_ belongs to
};

}  // namespace Ostrel::Nembra::Utilities
