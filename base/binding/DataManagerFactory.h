#pragma once
#include "base/binding/BaseDataManager.h"
#include "engine/content/Asset.h"

namespace Velk::Corvale::Loomark {
using namespace Engine;

/// An asset that says which data managers a program has.
class DataManagerFactory : public Asset {
public:
  /// One for each name; none where that is no data manager.
  std::vector<Ref<IBaseDataManager>> m_dataManagers;
  virtual void GenerateDataManagers() {}
};

class DataManagerFactoryReal : public DataManagerFactory {
public:
  std::vector<std::string> m_dataTypesToCreate;  // full names of classes
  void GenerateDataManagers() override;
  static void Describe(Schema<DataManagerFactoryReal>&);
};

/// Makes none: the injector takes mocks when it is first asked.
class DataManagerFactoryMock : public DataManagerFactory {
public:
  std::vector<std::string> m_dataTypesToCreate;
  static void Describe(Schema<DataManagerFactoryMock>&);
};

}  // namespace Velk::Corvale::Loomark
