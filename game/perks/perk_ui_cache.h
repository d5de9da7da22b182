#pragma once
#include <functional>
#include <map>
#include <string>

#include "engine/ui/image.h"
#include "framework/objects/singleton.h"
#include "game/names.h"

namespace Vantor::Perks {

class PerksDeck;

// The icons of perks. One that was loaded before is there at once, so a list that is filled anew does not flicker.
class PerkUICache final : public Singleton<PerkUICache> {
 public:
  void LoadAll(const PerksDeck& deck);  // so that its cards have their icons from the first moment on
  // As soon as it is there, unless the picture shall show something else by then. An empty path changes nothing.
  void ShowOn(Image& picture, const std::string& path);

 private:
  void LoadSingle(const std::string& path, std::function<void(Sprite&)> callback);  // not called when the load fails
  std::map<std::string, Ref<Sprite>> PerkSpriteCache_;  // by address
};

}  // namespace Vantor::Perks
