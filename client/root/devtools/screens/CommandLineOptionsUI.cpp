#include "client/root/devtools/screens/CommandLineOptionsUI.h"

#include "client/game/startup/config/LaunchCommandLineParams.h"
#include "engine/text/Strings.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void CommandLineOptionsUIEntry::Describe(Schema<CommandLineOptionsUIEntry>& schema) {
  schema.Fields<&CommandLineOptionsUIEntry::m_Toggle, &CommandLineOptionsUIEntry::m_Label>();
}

void CommandLineOptionsUI::Describe(Schema<CommandLineOptionsUI>& schema) {
  using T = CommandLineOptionsUI;
  schema.Fields<&T::m_rows, &T::m_EntryTemplate>().Calls<&T::OnStartAppClicked>();
}

void CommandLineOptionsUI::WhenWoken() {
  for (const std::string_view option : ArgumentEntries) {
    m_Entries.emplace_back(GetWorld().Instantiate(m_EntryTemplate, {.m_parent = m_rows}))->SetLabel(option);
  }
}

void CommandLineOptionsUI::SetCommandLine(std::string_view commandLine) {
  m_Arguments.clear();
  for (const std::string_view word : LaunchCommandLineParams::SplitCommandLineArgs(commandLine))
    m_Arguments.emplace_back(Engine::Trimmed(word));
  SetupUIFromCommandLine();
}

void CommandLineOptionsUI::SetupUIFromCommandLine() {
  for (size_t i = 0; i < m_Entries.size(); ++i)
    m_Entries[i]->SetIsOn(std::ranges::count(m_Arguments, ArgumentEntries[i]) > 0);
}

void CommandLineOptionsUI::UpdateCommandLineFromFromUI() {
  for (size_t i = 0; i < m_Entries.size(); ++i) ApplyCommandLineOption(ArgumentEntries[i], m_Entries[i]->IsOn());
}

std::string CommandLineOptionsUI::CommandLine() {
  UpdateCommandLineFromFromUI();
  std::string commandLine;
  for (const std::string& argument : m_Arguments) commandLine += argument + ' ';
  return commandLine;
}

void CommandLineOptionsUI::ApplyCommandLineOption(std::string_view option, bool isOn) {
  if (!isOn) {
    std::erase(m_Arguments, option);
  } else if (std::ranges::count(m_Arguments, option) == 0) {
    m_Arguments.emplace_back(option);
  }
}

}  // namespace Zanter
