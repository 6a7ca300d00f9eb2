#pragma once
#include "client/ui/flow/options/UIPanelOptions.h"

namespace Zanter {

class ZanterControlRemapping;

/// Lets the player change the key and button bindings.
class UIPanelOptionsControls : public UIPanelOptions {
public:
  void OnOpen() override;

  static void Describe(Schema<UIPanelOptionsControls>& schema);

private:
  void RegisterEvents() override;
  void ResetControls();

  Ref<ZanterControlRemapping> m_controlRemapping;
  Ref<Button> m_resetButton;
};

/// Shows a help page about the controls. Its whole content is in the template.
class UIPanelOptionsControlsHelp : public UIPanelOptions {};

}  // namespace Zanter
