#include "base/binding/DataManagerFactory.h"

#include "base/binding/AssemblyManager.h"
#include "base/binding/DependencyInjector.h"
#include "engine/type/Schema.h"

namespace Velk::Corvale::Loomark {

void DataManagerFactoryReal::GenerateDataManagers() {
  m_dataManagers.clear();
  for (const std::string& name : m_dataTypesToCreate) {
    const TypeInfo* type = AssemblyManager::GetType(name).Descriptor();
    m_dataManagers.push_back(type ? DependencyInjector::instance().InitiateObject(*type) : nullptr);
  }
}

void DataManagerFactoryReal::Describe(Schema<DataManagerFactoryReal>& s) {
  s.Fields<&DataManagerFactoryReal::m_dataTypesToCreate>();
}

void DataManagerFactoryMock::Describe(Schema<DataManagerFactoryMock>& s) {
  s.Fields<&DataManagerFactoryMock::m_dataTypesToCreate>();
}

}  // namespace Velk::Corvale::Loomark
