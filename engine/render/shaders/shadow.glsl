R"glsl(
// Draws only the depth, for shadow maps.

#pass Shadow
#fragment
void main() {}
)glsl"
