/*
 * Holds what graphics on a canvas share: a colour with a separate alpha, a material that can be
 * swapped for a private copy, and a cached rectangle. Derived classes do the drawing and get the
 * combined colour from Tint.
 */
#include "engine/ui/graphic.h"

#include "engine/objects/scene_object.h"
#include "engine/rendering/triangle_list.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"

namespace engine {

static constexpr std::pair<std::string_view, Mask> MaskNames[] = {{"None", Mask::None},
                                                                  {"Add", Mask::Add},
                                                                  {"Remove", Mask::Remove},
                                                                  {"Inside", Mask::Inside},
                                                                  {"Outside", Mask::Outside}};
static EnumNames<Mask> NamesOf(Mask) { return MaskNames; }

void Graphic::Describe(TypeBuilder<Graphic>& type) {
  type.Field("Colour", &Graphic::colour_)
      .Field("Material", &Graphic::material_)
      .Field("Mask", &Graphic::mask_)
      .Field("CatchesTouches", &Graphic::catchesTouches_);
}

void Graphic::OnCreate() { Rectangle(); }
// own_ and alpha_ are not among the described fields, so they are reset by hand.
void Graphic::OnRenew(const Component& original) {
  TakeFieldsOf(original);
  own_.reset();
  alpha_ = 1;
}

// Looked up once and then cached; an object without a RectTransform gets one.
RectTransform& Graphic::Rectangle() const {
  if (!rectangle_) {
    auto* found = Owner().Find<RectTransform>();
    rectangle_ = found ? found : &Owner().Add<RectTransform>();
  }
  return *rectangle_;
}

void Graphic::SetColour(engine::Colour colour) {
  colour_ = colour;
  alpha_ = 1;
}

// Replaces the colour's own alpha instead of multiplying it: after a colour with A 0.5,
// SetAlpha(0.3) gives 0.3, not 0.15. SetColour resets alpha_ for the same reason.
void Graphic::SetAlpha(float alpha) {
  if (colour_) colour_->A = 1;
  alpha_ = alpha;
}

Colour Graphic::Tint(engine::Colour otherwise) const {
  const engine::Colour tint = colour_.value_or(otherwise);
  return tint.WithAlpha(tint.A * alpha_);
}

// The first call makes the copy and puts it in material_, so that drawing uses it; later calls
// return the same one.
engine::Material& Graphic::OwnMaterial() {
  if (!own_) {
    own_ = material_ ? material_->Copy() : Make<engine::Material>();
    if (!material_) own_->SetShader(Shader::Plain), own_->SetBlend(Blend::Alpha);
    material_ = own_.get();
  }
  return *own_;
}

engine::Canvas* Graphic::Canvas() const { return Owner().FindInParents<engine::Canvas>(); }

}  // namespace engine
