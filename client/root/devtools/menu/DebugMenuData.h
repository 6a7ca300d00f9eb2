// What a paged debug menu holds, for the menu that declares it and the view that shows it.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <variant>
#include <vector>

namespace Tessaryn::Utilities::Debugging {

enum class FieldType : int32_t { ERROR = -1, Execute, Toggle, TextLine, FormattedTextLine, Spacer };

/// Each tells whether that was asked for in this frame. One that is missing never is.
struct InputFunctions {
  std::function<bool()> InputDown, InputUp, InputCategoryPrev, InputCategoryNext, InputSubmit, InputCancel;
};

/// What a formatted line shows for one of its arguments.
using LineArgument = std::function<std::variant<bool, int64_t, double, std::string>()>;

/// One row.
struct FieldData {
  FieldType Type = FieldType::Spacer;
  std::string Name;  // of a formatted line, its format

  std::function<void()> Callback;  // executes, or toggles
  bool ShouldQuitAfter = false, ShouldRefreshAfter = false;
  std::function<bool()> CurrentStateDelegate;  // of a toggle
  std::vector<LineArgument> Args;              // of a formatted line
};

struct CategoryData {
  std::string Name;
  std::vector<FieldData> Fields;
};

struct MenuData {
  std::vector<CategoryData> Categories;
};

}  // namespace Tessaryn::Utilities::Debugging
