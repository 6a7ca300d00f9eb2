#pragma once
#include "base/binding/BaseDataManager.h"
#include "engine/content/Asset.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// An asset that lists the data managers of a program.
class DataManagerFactory : public Asset {
public:
  /// One entry for each name. It is null if the name isn't that of a data manager.
  std::vector<Ref<IBaseDataManager>> m_dataManagers;
  virtual void GenerateDataManagers() {}
};

class DataManagerFactoryReal : public DataManagerFactory {
public:
  std::vector<std::string> m_dataTypesToCreate;  // full names of classes
  void GenerateDataManagers() override;
  static void Describe(Schema<DataManagerFactoryReal>&);
};

/// Creates no managers. The injector creates a mock when one is first requested.
class DataManagerFactoryMock : public DataManagerFactory {
public:
  std::vector<std::string> m_dataTypesToCreate;
  static void Describe(Schema<DataManagerFactoryMock>&);
};

}  // namespace Velk::Corvale::Loomark
