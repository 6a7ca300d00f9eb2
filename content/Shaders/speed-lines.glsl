// Particles whose colours are blended with the effect's colour. PlayerVelocityAndDraftFX defines the modes.

uniform sampler2D colourMap;
uniform vec4 _Color = vec4(1);
uniform float _Mode = 2;
uniform float _ColorMode = 0;

#pass Transparent
#fragment
layout(location = 0) out vec4 light;
void main() {
  vec4 particle = texture(colourMap, uv) * tint;
  vec3 a = particle.rgb, b = _Color.rgb;
  vec3 overlay = mix(2 * a * b, 1 - 2 * (1 - a) * (1 - b), step(0.5, a));
  vec3 blended[6] = vec3[](a * b, a + b, a - b, overlay, b * dot(a, vec3(1.0 / 3)), abs(a - b));
  float alpha = particle.a * _Color.a;
  // 0: opaque, 1: alpha-tested, 2: blended
  light = vec4(ToLinear(clamp(blended[int(_ColorMode)], 0, 1)), _Mode == 0 ? 1 : _Mode == 1 ? step(0.5, alpha) : alpha);
}
