#pragma once

namespace Engine {

/// After this call, Ctrl+C, a system shutdown and closing the terminal don't kill the program any more. Instead
/// IsTerminationRequested returns true, so that the program can quit properly. A program started with `nohup` keeps
/// running when the terminal closes. Output that can't be written, because its reader has ended or a file is too large,
/// doesn't kill the program either.
void CatchTerminationSignals();
bool IsTerminationRequested();

}  // namespace Engine
