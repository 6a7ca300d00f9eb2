#pragma once
#include "client/ui/flow/options/OptionsTools.h"
#include "client/ui/flow/screens/Panels.h"

namespace Zanter {

/// Base class of a page of options. Its controls display the stored values, and each change is applied and saved
/// immediately. The handlers of the controls are added after the values are displayed and removed when the page closes,
/// so that opening a page saves nothing.
class UIPanelOptions : public UIPanelBase {
public:
  int32_t NameLocalizationId() const { return m_tabTitleLocId; }
  /// Overrides must call the base class first.
  void OnOpen() override;
  void OnClose() override;

  static void Describe(Schema<UIPanelOptions>& schema);

protected:
  ControlHandlers m_handlers;
  OptionsWriter m_writer;

private:
  void OnPanelAwaked(ZanterBehaviourRegister&) override {}
  void OnDestroyingPanel() override {}

  int32_t m_tabTitleLocId = -1;
};

}  // namespace Zanter
