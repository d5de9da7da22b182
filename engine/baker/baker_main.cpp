/*
 * Collects the themes and models among the assets, then paints a sky for each theme and bakes each
 * model, once or once per theme. A key computed from the recipe is compared with the one stored at
 * the last run, and a match skips the work. Complaints about a model go to stderr and make the
 * exit code 1, while the other models are still baked.
 */
#include <chrono>
#include <cstdio>
#include <filesystem>

#include "engine/audio/sound_clip.h"
#include "engine/baker/model.h"
#include "engine/baker/sky_painter.h"
#include "engine/data/assets.h"
#include "engine/loop/engine.h"
#include "engine/rendering/mesh_file.h"
#include "engine/rendering/sky_picture.h"
#include "engine/rendering/theme.h"
#include "engine/storage/files.h"

namespace {

using namespace engine;

// Bakes only what has changed since the last time.
class Bakery {
 public:
  // The key travels inside the mesh file, through WriteMesh and KeyOfMesh, so no second file is
  // needed as in Paint.
  void Bake(const Model& model, const Theme* theme) {
    const std::filesystem::path file = model.BakedFile(theme);
    const std::uint64_t key = model.KeyOf(theme);
    if (KeyOfMesh(file) == key) return;
    std::vector<std::string> complaints;
    const MeshGeometry geometry = model.Bake(theme, true, &complaints);
    for (const std::string& complaint : complaints) {
      std::fprintf(stderr, "%s: %s\n", assets->AddressOf(model).c_str(), complaint.c_str());
      failed_ = true;
    }
    WriteMesh(file, geometry, key);
    ++baked_;
  }

  void Paint(const Theme& theme) {
    const std::filesystem::path file = SkyFile(theme);
    const std::filesystem::path keyFile = file.string() + ".key";
    const std::string key = baker::KeyOfSky(theme);
    if (std::filesystem::exists(file) && ReadFile(keyFile) == key) return;
    std::filesystem::create_directories(file.parent_path());
    SavePng(file, baker::PaintSky(theme));
    // Written after the picture: if saving breaks off for a changed theme, the old key still
    // differs and the next run paints again.
    WriteFile(keyFile, key);
    ++baked_;
  }

  int Finish() const {
    if (baked_) std::printf("Baked %d models and skies\n", baked_);
    return failed_ ? 1 : 0;
  }

 private:
  int baked_ = 0;
  bool failed_ = false;
};

void DrawSounds() {
  for (const std::string& address : assets->Addresses()) {
    const auto* clip = address.starts_with("sounds/") ? assets->Find<SoundClip>(address) : nullptr;
    if (clip) clip->Bake();
  }
}

}  // namespace

// Bakes the recipes under assets/ into the folder "baked" beside the program: meshes with their shade, shadow sheets
// and skies. With the argument "sounds" it draws the sounds instead.
int main(int count, char** arguments) {
  const Engine engine({.Headless = true});
  if (count > 1 && std::string_view(arguments[1]) == "sounds") {
    DrawSounds();
    return 0;
  }
  Bakery bakery;
  std::vector<const Theme*> themes;
  std::vector<const Model*> models;
  for (const std::string& address : assets->Addresses()) {
    if (!address.starts_with("models/") && !address.starts_with("themes/")) continue;
    if (const auto* theme = assets->Find<Theme>(address)) themes.push_back(theme);
    if (const auto* model = assets->Find<Model>(address)) models.push_back(model);
  }
  for (const Theme* theme : themes) bakery.Paint(*theme);
  for (const Model* model : models) {
    // A model that depends on the theme gets one file per theme using it: with three themes, two
    // of them using it, that makes two files.
    if (!model->DependsOnTheme()) {
      bakery.Bake(*model, nullptr);
    } else {
      for (const Theme* theme : themes) {
        if (model->UsedIn(*theme)) {
          bakery.Bake(*model, theme);
        } else {
          // A file may be left from a run in which the theme still used the model. Removing one
          // that does not exist is no error.
          std::filesystem::remove(model->BakedFile(theme));
        }
      }
    }
  }
  return bakery.Finish();
}
