/*
 * Registers the records system, the file storage and the storage interface under fixed names, so
 * that the engine's type register knows this folder's types.
 */
#include "engine/data/register.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/account/records/file_save_data_storage.h"

template <>
void engine::RegisterFolder<"game/account/records">() {
  using namespace Vantor;
  Register<CustomMetaData::CustomMetaDataSystem>("CustomMetaDataSystem");
  Register<SaveSystem::FileSaveDataStorage>("FileSaveDataStorage");
  Register<ISaveDataStorage<SaveSystem::SaveData>>("ISaveDataStorage");
}
