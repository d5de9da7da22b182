/*
 * Registers the model type and the shapes that recipes are made of, each under a text name, in one
 * function for the whole folder.
 */
#include "engine/baker/growth.h"
#include "engine/baker/masonry.h"
#include "engine/baker/model.h"
#include "engine/baker/solids.h"
#include "engine/baker/terrain.h"
#include "engine/baker/used_model.h"
#include "engine/data/register.h"

// The folder's path is the template argument, so a caller reaches this specialization only with
// exactly the same text.
template <>
void engine::RegisterFolder<"engine/baker">() {
  using namespace baker;
  Register<Model>("Model");

  // Parts of a recipe.
  Register<BoxShape>("Box");
  Register<PrismShape>("Prism");
  Register<PlateShape>("Plate");
  Register<BallShape>("Ball");
  Register<TurnedShape>("Turned");
  Register<LimbShape>("Limb");
  Register<BandShape>("Band");
  Register<GroupShape>("Group");
  // The name is independent of the class: ModelShape goes by "Use", as "Model" is taken above.
  Register<ModelShape>("Use");

  Register<PavingShape>("Paving");
  Register<WallShape>("Wall");
  Register<ColumnShape>("Column");
  Register<ArchShape>("Arch");

  Register<MossShape>("Moss");
  Register<GrassShape>("Grass");
  Register<FlowerShape>("Flower");
  Register<BushShape>("Bush");
  Register<TreeShape>("Tree");
  Register<IvyShape>("Ivy");
  Register<VineShape>("Vine");
  Register<MesaShape>("Mesa");
}
