// Data of a paged debug menu, shared by the menu that declares it and the view that displays it.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <variant>
#include <vector>

namespace Tessaryn::Utilities::Debugging {

enum class FieldType : int32_t { ERROR = -1, Execute, Toggle, TextLine, FormattedTextLine, Spacer };

/// Each function returns whether its input was used in this frame. Inputs with an empty function are never used.
struct InputFunctions {
  std::function<bool()> InputDown, InputUp, InputCategoryPrev, InputCategoryNext, InputSubmit, InputCancel;
};

/// Returns the current value of one argument of a formatted line.
using LineArgument = std::function<std::variant<bool, int64_t, double, std::string>()>;

/// One row of the menu.
struct FieldData {
  FieldType Type = FieldType::Spacer;
  std::string Name;  // the format string if this is a formatted line

  std::function<void()> Callback;  // only for the kinds Execute and Toggle
  bool ShouldQuitAfter = false, ShouldRefreshAfter = false;
  std::function<bool()> CurrentStateDelegate;  // only for the kind Toggle
  std::vector<LineArgument> Args;              // values of a formatted line
};

struct CategoryData {
  std::string Name;
  std::vector<FieldData> Fields;
};

struct MenuData {
  std::vector<CategoryData> Categories;
};

}  // namespace Tessaryn::Utilities::Debugging
