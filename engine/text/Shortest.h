#pragma once

namespace Engine {

/// Prints a number with as few digits as are needed to read the same number again: "0.1", "1500.25", "1e+20". `buffer`
/// must have space for 32 characters. Returns the end of the text. The number must be finite.
char* PrintShortest(char* buffer, double number);
char* PrintShortest(char* buffer, float number);

}  // namespace Engine
