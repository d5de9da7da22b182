#pragma once
#include "framework/grids/grid_3d.h"

// Include this file where a data asset holds a grid. Only cells with data are written; if a cell is repeated, its last
// value counts: {"Dimensions": {"Width": 3, …}, "GridElements": [{"ElementCoordinates": [0, 0, 2], "Element": …}]}
template <class T>
struct engine::Value<Ostrel::Nembra::GameCore::Grid3D<T>> {
  using Grid = Ostrel::Nembra::GameCore::Grid3D<T>;
  using Coordinates = Ostrel::Nembra::GameCore::Coordinates;

  static void Read(Grid& to, const DataNode& data, const Reader& reader) {
    Ostrel::Nembra::GameCore::GridDimensions size;
    Value<decltype(size)>::Read(size, data.Member("Dimensions"), reader.Inside("Dimensions"));
    std::vector<Element> elements;
    const Reader inside = reader.Inside("GridElements");
    Value<std::vector<Element>>::Read(elements, data.Member("GridElements"), inside);
    to = Grid(size);
    for (Element& element : elements) {
      try {
        to.Set(element.ElementCoordinates, std::move(element.Value));
      } catch (const Error& refused) {  // the cell is outside of the grid, or the value is null
        inside.Complain(refused.what());
      }
    }
  }
  static void Copy(Grid& to, const Grid& from, const Copier& copier) {
    to = Grid(from.Dimensions());
    for (const auto& [cell, value] : from) {
      T copy{};
      Value<T>::Copy(copy, value, copier);
      to.Set(cell, std::move(copy));
    }
  }
  static void Write(const Grid& from, DataWriter& data) {
    std::vector<Element> elements;
    for (const auto& [cell, value] : from) elements.push_back({cell, value});
    data.SetRecord();
    DataWriter size = data.Member("Dimensions");
    Value<Ostrel::Nembra::GameCore::GridDimensions>::Write(from.Dimensions(), size);
    DataWriter list = data.Member("GridElements");
    Value<std::vector<Element>>::Write(elements, list);
  }

 private:
  struct Element {
    Coordinates ElementCoordinates;
    T Value{};

    static void Describe(TypeBuilder<Element>& type) {
      type.Field("ElementCoordinates", &Element::ElementCoordinates).Field("Element", &Element::Value);
    }
  };
};
