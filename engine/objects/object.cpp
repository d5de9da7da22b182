#include "engine/objects/object.h"

#include <vector>

namespace engine {

namespace {

struct Table {
  std::vector<Life::Place> Places{Life::NoObject};  // index 0 belongs to references that were never set
  std::vector<std::uint32_t> Free;
  std::uint32_t LastId = 0;
};
Table& Lives() {
  static Table& table = *new Table;  // never freed: static objects may be destroyed after any static table
  return table;
}

}  // namespace

Life Life::Begin() {
  Table& table = Lives();
  Life life{0, ++table.LastId};
  if (table.Free.empty()) {
    life.At = static_cast<std::uint32_t>(table.Places.size());
    table.Places.push_back({});
    Places = table.Places.data();
  } else {
    life.At = table.Free.back();
    table.Free.pop_back();
  }
  Places[life.At] = {life.Id, life.Id};
  return life;
}

void Life::End() const {
  if (Alive()) Places[At].Alive = ~0u;
}

void Life::Free() const {
  Places[At] = NoObject;
  Lives().Free.push_back(At);
}

Object::~Object() {
  EndAll(coroutines_);  // empty if the object was retired before
  life_.Free();
}

void Retire(Object& object) {
  object.life_.End();
  EndAll(object.coroutines_);
}

void EndAll(Link& bonds) {
  while (bonds.Linked()) {
    Bond& bond = static_cast<Bond&>(*bonds.After);
    bond.Unlink();
    bond.End(bond.What);
  }
}

}  // namespace engine
