#include "engine/text/Format.h"

#include "engine/text/Shortest.h"
#include "engine/text/Utf8.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cmath>
#include <limits>
#include <optional>

namespace Engine {
namespace {

/// Collects the formatted text. Text that doesn't fit into the memory is only counted.
class Output {
public:
  explicit Output(std::span<char> buffer) : m_buffer(buffer) {}

  void Put(std::string_view text) {
    if (text.empty()) return;
    m_wanted += text.size();
    if (text.size() > m_buffer.size() - m_written) {
      text = FirstBytes(text, m_buffer.size() - m_written);
      m_buffer = m_buffer.first(m_written + text.size());  // mark it as full, so that no shorter text follows the cut
    }
    std::copy(text.begin(), text.end(), m_buffer.begin() + ptrdiff_t(m_written));
    m_written += text.size();
  }
  void Repeat(char c, ptrdiff_t count) {
    for (; count > 0; --count) Put({&c, 1});
  }

  std::string_view Written() const { return {m_buffer.data(), m_written}; }
  size_t Wanted() const { return m_wanted; }

private:
  std::span<char> m_buffer;
  size_t m_written = 0, m_wanted = 0;
};

constexpr int MaxDecimals = 99;
constexpr size_t MaxDigits = std::numeric_limits<double>::max_exponent10 + 2 + MaxDecimals;

/// The digits of a number before and after the decimal point.
struct Digits {
  std::string_view m_whole, m_decimals;
};

/// Layout of a number. Forms such as `F2`, `N0` and `0#.0#` are all converted to this.
struct Layout {
  std::string_view m_before = {}, m_after = {};  // text around the number
  int m_whole = 1;                               // minimum number of digits before the decimal point
  int m_minDecimals = 0, m_maxDecimals = 0;      // minimum and maximum number of decimals
  bool m_commas = false, m_hexadecimal = false;
};

/// Parses a form of a letter and an optional number, such as `F2`. Nullopt if it has another format.
std::optional<Layout> ReadShortForm(char letter, std::string_view digits) {
  int count = -1;
  const char* end = digits.data() + digits.size();
  if (!digits.empty() && (std::from_chars(digits.data(), end, count).ptr != end || count < 0)) return {};
  if (count > MaxDecimals) return {};
  const int decimals = count < 0 ? 2 : count;
  switch (letter) {
    case 'D': return Layout{.m_whole = std::max(count, 1)};
    case 'X': return Layout{.m_whole = std::max(count, 1), .m_hexadecimal = true};
    case 'F': return Layout{.m_minDecimals = decimals, .m_maxDecimals = decimals};
    case 'N': return Layout{.m_minDecimals = decimals, .m_maxDecimals = decimals, .m_commas = true};
    default: return {};
  }
}

/// Returns nullopt if the form is empty or invalid.
std::optional<Layout> ReadLayout(std::string_view form) {
  if (form.empty()) return {};
  if (const auto layout = ReadShortForm(char(form[0] & ~0x20), form.substr(1))) return layout;
  const size_t begin = form.find_first_of("0#");
  if (begin == form.npos) return {};
  const size_t end = std::min(form.find_first_not_of("0#,.", begin), form.size());
  Layout layout{.m_before = form.substr(0, begin), .m_after = form.substr(end), .m_whole = 0};
  if (layout.m_after.find_first_of("0#") != form.npos) return {};
  bool decimals = false;
  for (const char c : form.substr(begin, end - begin)) {
    if (c == '.') {
      decimals = true;
    } else if (c == ',') {
      layout.m_commas = true;
    } else if (decimals) {
      if (layout.m_maxDecimals < MaxDecimals) ++layout.m_maxDecimals;
      if (c == '0') layout.m_minDecimals = layout.m_maxDecimals;
    } else if (c == '0' || layout.m_whole > 0) {  // after a `0`, a `#` is always a digit, too
      ++layout.m_whole;
    }
  }
  return layout;
}

void PutWhole(Output& out, std::string_view digits, const Layout& layout) {
  if (!layout.m_commas) {
    out.Repeat('0', layout.m_whole - ptrdiff_t(digits.size()));
    out.Put(digits);
    return;
  }
  for (size_t left = std::max(digits.size(), size_t(layout.m_whole)); left > 0; --left) {
    out.Put(left > digits.size() ? "0" : digits.substr(digits.size() - left, 1));
    if (left % 3 == 1 && left > 1) out.Put(",");
  }
}

void PutNumber(Output& out, bool negative, Digits digits, const Layout& layout) {
  if (digits.m_whole == "0") digits.m_whole = {};
  while (int(digits.m_decimals.size()) > layout.m_minDecimals && digits.m_decimals.back() == '0') {
    digits.m_decimals.remove_suffix(1);
  }
  const bool zero = digits.m_whole.empty() && digits.m_decimals.find_first_not_of('0') == digits.m_decimals.npos;
  if (negative && !zero) out.Put("-");
  out.Put(layout.m_before);
  PutWhole(out, digits.m_whole, layout);
  if (!digits.m_decimals.empty() || layout.m_minDecimals > 0) out.Put(".");
  out.Put(digits.m_decimals);
  out.Repeat('0', layout.m_minDecimals - ptrdiff_t(digits.m_decimals.size()));
  out.Put(layout.m_after);
}

template <class T> void PutShortest(Output& out, T value) {
  if (value == 0) return out.Put("0");
  char buffer[32];
  out.Put({buffer, PrintShortest(buffer, value)});
}

/// Returns the value multiplied by a power of ten, rounded to an integer with halves to the even neighbour. Nullopt if
/// the result can't be exact.
std::optional<uint64_t> Scale(double value, int decimals) {
  static constexpr double powers[] = {1, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6};
  if (decimals >= int(std::size(powers))) return {};
  const double product = value * powers[decimals];
  if (product >= 0x1p52) return {};
  const double lost = std::fma(value, powers[decimals], -product);
  const double whole = std::nearbyint(product), rest = product - whole;
  // The remainder can be 0.5 only because the product was rounded. The lost part decides in this case.
  if (rest == 0.5 && lost > 0) return uint64_t(whole) + 1;
  if (rest == -0.5 && lost < 0) return uint64_t(whole) - 1;
  return uint64_t(whole);
}

/// Returns the decimal digits of a positive value, correctly rounded.
Digits Round(double value, int decimals, char (&buffer)[MaxDigits]) {
  if (const auto scaled = Scale(value, decimals)) {
    std::fill_n(buffer, decimals, '0');  // leading zeros, as 0.05 is scaled to 5
    const char* first = buffer + decimals;
    const char* end = std::to_chars(buffer + decimals, std::end(buffer), *scaled).ptr;
    const char* point = end - decimals;
    return {{std::min(first, point), point}, {point, end}};
  }
  const char* end = std::to_chars(buffer, std::end(buffer), value, std::chars_format::fixed, decimals).ptr;
  const char* point = decimals > 0 ? end - decimals - 1 : end;
  return {{buffer, point}, {std::min(point + 1, end), end}};
}

void PutReal(Output& out, double value, bool isFloat, std::string_view form) {
  if (std::isnan(value)) return out.Put("NaN");
  if (std::isinf(value)) return out.Put(value < 0 ? "-Infinity" : "Infinity");
  const auto layout = ReadLayout(form);
  if (!layout || layout->m_hexadecimal) return isFloat ? PutShortest(out, float(value)) : PutShortest(out, value);
  char buffer[MaxDigits];
  PutNumber(out, value < 0, Round(std::abs(value), layout->m_maxDecimals, buffer), *layout);
}

void PutInteger(Output& out, uint64_t bits, bool isSigned, int bytes, std::string_view form) {
  char buffer[24];
  const auto digits = [&](uint64_t value, int base) {
    return std::string_view(buffer, std::to_chars(buffer, std::end(buffer), value, base).ptr);
  };
  const Layout layout = ReadLayout(form).value_or(Layout());
  if (layout.m_hexadecimal) {
    const std::string_view text = digits(bits << (64 - 8 * bytes) >> (64 - 8 * bytes), 16);
    if (form[0] == 'X')
      std::transform(buffer, buffer + text.size(), buffer, [](char c) { return c < 'a' ? c : char(c - 32); });
    return PutWhole(out, text, layout);
  }
  const bool negative = isSigned && int64_t(bits) < 0;
  PutNumber(out, negative, {digits(negative ? -bits : bits, 10), {}}, layout);
}

/// Formats a date. Each sequence of equal letters is one part of the date, and its length the minimum number of digits.
void PutDate(Output& out, int64_t nanoseconds, std::string_view form) {
  using namespace std::chrono;
  const sys_time<std::chrono::nanoseconds> date{std::chrono::nanoseconds(nanoseconds)};
  const auto day = floor<days>(date);
  const year_month_day calendar(day);
  const hh_mm_ss clock(date - day);
  const int hour = int(clock.hours().count());
  if (form.empty()) form = "yyyy-MM-dd HH:mm:ss";

  while (!form.empty()) {
    const char letter = form[0];
    if (letter == '\'') {
      const size_t end = std::min(form.find('\'', 1), form.size());
      out.Put(form.substr(1, end - 1));
      form.remove_prefix(std::min(end + 1, form.size()));
      continue;
    }
    const size_t length = std::min(form.find_first_not_of(letter), form.size());
    const auto put = [&](int64_t value) {
      char buffer[20];
      const char* end = std::to_chars(buffer, std::end(buffer), value).ptr;
      out.Repeat('0', ptrdiff_t(length) - (end - buffer));
      out.Put({buffer, size_t(end - buffer)});
    };
    switch (letter) {
      case 'y': put(length > 2 ? int(calendar.year()) : int(calendar.year()) % 100); break;
      case 'M': put(unsigned(calendar.month())); break;
      case 'd': put(unsigned(calendar.day())); break;
      case 'H': put(hour); break;
      case 'h': put(hour % 12 == 0 ? 12 : hour % 12); break;
      case 'm': put(clock.minutes().count()); break;
      case 's': put(clock.seconds().count()); break;
      case 'f': {
        int64_t fraction = clock.subseconds().count();
        for (size_t i = length; i < 9; ++i) fraction /= 10;
        put(fraction);
        break;
      }
      default: out.Put(form.substr(0, length));
    }
    form.remove_prefix(length);
  }
}

/// Returns the position of the first brace, or the size of the text if there is none.
size_t FindBrace(std::string_view text) {
  return size_t(std::find_if(text.begin(), text.end(), [](char c) { return c == '{' || c == '}'; }) - text.begin());
}

}  // namespace

/// Parses a format text and writes the result.
class Formatter {
public:
  Formatter(std::span<char> buffer, std::string_view format, std::span<const FormatArgument> arguments)
      : m_out(buffer) {
    while (!format.empty()) {
      const size_t brace = FindBrace(format);
      m_out.Put(format.substr(0, brace));
      format.remove_prefix(brace);
      if (format.empty()) break;
      if (format.size() > 1 && format[1] == format[0]) {
        m_out.Put(format.substr(0, 1));
        format.remove_prefix(2);
        continue;
      }
      const size_t length = PutPlaceholder(format, arguments);
      if (length == 0) m_out.Put(format.substr(0, 1));
      format.remove_prefix(std::max<size_t>(length, 1));
    }
  }
  const Output& Result() const { return m_out; }

private:
  /// Writes a placeholder. Returns its length, or 0 if it is invalid.
  size_t PutPlaceholder(std::string_view text, std::span<const FormatArgument> arguments) {
    const size_t length = text.find('}') + 1;
    if (text[0] != '{' || length == 0) return 0;
    const char *at = text.data() + 1, *end = text.data() + length - 1;
    const auto number = [&](int& value) {
      while (at < end && *at == ' ') ++at;
      const auto [after, error] = std::from_chars(at, end, value);
      at = after;
      while (at < end && *at == ' ') ++at;
      return error == std::errc();
    };
    int index = 0, width = 0;
    if (!number(index) || index < 0 || size_t(index) >= arguments.size()) return 0;
    if (at < end && *at == ',' && (++at, !number(width))) return 0;
    if (width < -999 || width > 999 || (at < end && *at != ':')) return 0;
    PutAligned(arguments[size_t(index)], at < end ? std::string_view(at + 1, end) : "", width);
    return length;
  }

  void PutAligned(const FormatArgument& argument, std::string_view form, int width) {
    if (argument.m_kind == FormatArgument::Kind::Object) {
      const std::string text = argument.m_toString(argument.m_object);
      return PutAligned(FormatArgument(text), form, width);
    }
    if (width == 0) return Put(m_out, argument, form);
    char buffer[1024];
    Output alone(buffer);
    Put(alone, argument, form);
    const ptrdiff_t blanks = std::abs(width) - ptrdiff_t(CountCharacters(alone.Written()));
    if (width > 0) m_out.Repeat(' ', blanks);
    Put(m_out, argument, form);
    if (width < 0) m_out.Repeat(' ', blanks);
  }

  static void Put(Output& out, const FormatArgument& argument, std::string_view form) {
    using Kind = FormatArgument::Kind;
    const auto integer = [&](bool isSigned) {
      PutInteger(out, uint64_t(argument.m_integer), isSigned, argument.m_size, form);
    };
    switch (argument.m_kind) {
      case Kind::Text: return out.Put({argument.m_text, argument.m_length});
      case Kind::Signed: return integer(true);
      case Kind::Unsigned: return integer(false);
      case Kind::Float: return PutReal(out, argument.m_real, true, form);
      case Kind::Double: return PutReal(out, argument.m_real, false, form);
      case Kind::Date: return PutDate(out, argument.m_integer, form);
      case Kind::Enumerator: {
        const std::string_view name = argument.m_name(argument.m_integer);
        return form.empty() && !name.empty() ? out.Put(name) : integer(true);
      }
      case Kind::Object: return;  // was converted to a text before
    }
  }

  Output m_out;
};

bool FormatArgument::StoreIn(std::span<char>& buffer) {
  if (m_kind != Kind::Text && m_kind != Kind::Object) return true;
  const std::string converted = m_kind == Kind::Object ? m_toString(m_object) : std::string();
  const std::string_view text =
      m_kind == Kind::Object ? std::string_view(converted) : std::string_view(m_text, m_length);
  if (text.size() > buffer.size()) return false;
  std::copy(text.begin(), text.end(), buffer.begin());
  m_kind = Kind::Text;
  SetText({buffer.data(), text.size()});
  buffer = buffer.subspan(text.size());
  return true;
}

int64_t FormatArgument::Nanoseconds(int64_t count, int64_t numerator, int64_t denominator) {
  const __int128 exact = __int128(count) * numerator * 1'000'000'000 / denominator;
  return int64_t(std::clamp<__int128>(exact, INT64_MIN, INT64_MAX));
}

std::string_view FormatAllTo(std::span<char> buffer, std::string_view format,
                             std::span<const FormatArgument> arguments) {
  return Formatter(buffer, format, arguments).Result().Written();
}

std::string FormatAll(std::string_view format, std::span<const FormatArgument> arguments) {
  char buffer[512];
  const Formatter first(buffer, format, arguments);
  if (first.Result().Wanted() <= sizeof buffer) return std::string(first.Result().Written());
  std::string text(first.Result().Wanted(), '\0');
  text.resize(Formatter(text, format, arguments).Result().Written().size());
  return text;
}

}  // namespace Engine
