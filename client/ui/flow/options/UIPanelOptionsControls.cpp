#include "client/ui/flow/options/UIPanelOptionsControls.h"

#include "client/ui/input/remapping/ZanterControlRemapping.h"
#include "engine/type/Schema.h"

namespace Zanter {

void UIPanelOptionsControls::RegisterEvents() {
  m_controlRemapping->m_mapped.Add(Bind(this, [this] { m_writer.WriteSoon(); }));
}

void UIPanelOptionsControls::OnOpen() {
  UIPanelOptions::OnOpen();
  m_controlRemapping->Initialize();
  m_controlRemapping->SetFirstSelectable();
  m_handlers.Add(m_resetButton, [this] { ResetControls(); });
}

void UIPanelOptionsControls::ResetControls() {
  m_controlRemapping->StopMappers();
  m_writer.Reset(PlayerOptions().m_Controls);
  m_controlRemapping->UpdateMappings();
}

void UIPanelOptionsControls::Describe(Schema<UIPanelOptionsControls>& schema) {
  schema.Fields<&UIPanelOptionsControls::m_controlRemapping, &UIPanelOptionsControls::m_resetButton>();
}

}  // namespace Zanter
