#include "data/NativeDataBase.h"

#include "data/NativeDataManager.h"

namespace vistoro {

void INativeDataBase::Save(bool isPromptly)
{
    if (isPromptly) {
        NativeDataManager::SaveData(fileName);
    } else {
        NativeDataManager::AddSaveDataList(fileName);
    }
}

std::string INativeDataBase::FilePath() const
{
    return NativeDataManager::PathOf(fileName);
}

} // namespace vistoro
