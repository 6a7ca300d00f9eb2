#pragma once
#include "engine/canvas/text/Label.h"
#include "engine/canvas/widgets/ScrollView.h"
#include "engine/canvas/widgets/Widget.h"

#include <array>

namespace Zanter {

using namespace Engine;

class CommandLineOptionsUIEntry : public Component {
public:
  bool IsOn() const { return m_Toggle->IsOn(); }
  void SetIsOn(bool isOn) { m_Toggle->SetOn(isOn); }
  void SetLabel(std::string_view label) { m_Label->SetText(std::string(label)); }

  static void Describe(Schema<CommandLineOptionsUIEntry>& schema);

private:
  Ref<Toggle> m_Toggle;
  Ref<Label> m_Label;
};

/// Window in which developers switch some launch options on or off before Boot reads them.
class CommandLineOptionsUI : public Component {
public:
  enum class DialogResultType : int32_t { None, StartApplication };

  static constexpr std::array<std::string_view, 5> ArgumentEntries{"-local", "-devmenuflow", "-qc", "-uat",
                                                                   "-displayBotDifficulty"};

  void SetCommandLine(std::string_view commandLine);
  /// Returns the command line with the selected options at its end. Each word is followed by a space; there are no
  /// quotes.
  std::string CommandLine();

  DialogResultType DialogResult() const { return m_DialogResult; }
  void OnStartAppClicked() { m_DialogResult = DialogResultType::StartApplication; }

  static void Describe(Schema<CommandLineOptionsUI>& schema);

private:
  void WhenWoken() override;
  void SetupUIFromCommandLine();
  void UpdateCommandLineFromFromUI();
  void ApplyCommandLineOption(std::string_view option, bool isOn);

  Ref<Node> m_rows;  // content of the scroll view
  Ref<CommandLineOptionsUIEntry> m_EntryTemplate;

  std::vector<Ref<CommandLineOptionsUIEntry>> m_Entries;
  std::vector<std::string> m_Arguments;
  DialogResultType m_DialogResult = DialogResultType::None;
};

}  // namespace Zanter
