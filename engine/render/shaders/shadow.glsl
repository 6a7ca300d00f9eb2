R"glsl(
// Depth alone.

#pass Shadow
#fragment
void main() {}
)glsl"
