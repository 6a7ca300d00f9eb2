#pragma once

namespace Engine {

/// Prints the fewest digits that read back as the same number: "0.1", "1500.25", "1e+20". Needs room for 32 characters
/// and gives the end of the text. Not for what isn't finite.
char* PrintShortest(char* room, double number);
char* PrintShortest(char* room, float number);

}  // namespace Engine
