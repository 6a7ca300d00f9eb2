R"glsl(
// Converts the picture's light to colours of the screen, and applies bloom, motion blur and antialiasing.

uniform sampler2D source;
uniform vec4 texel;        // xy: size of a pixel of the source, in texture coordinates
uniform float exposure = 1;
uniform float threshold;   // minimum brightness of light that blooms
uniform sampler2D bloomMap, depths;
uniform float bloom, motionBlur;

#ifdef FRAGMENT
layout(location = 0) out vec4 colour;

vec3 Bloom() { return texture(bloomMap, uv).rgb * bloom; }

// Blurs each pixel along its movement on the screen since the previous picture, as far as the camera caused it.
// Foremost objects move with the camera, so they stay sharp.
vec4 Blurred() {
  float depth = texture(depths, uv).r;
  vec4 before = previousWorldToClip * vec4(WorldAt(uv, depth), 1);
  vec2 velocity = (uv - (before.xy / before.w * 0.5 + 0.5)) * (IsForemost(depth) ? 0 : motionBlur);
  velocity *= min(1, 0.05 / max(length(velocity), 1e-6));
  vec4 sum = vec4(0);
  for (int i = 0; i < 8; ++i) sum += texture(source, uv - velocity * (float(i) / 7 - 0.5));
  return sum / 8;
}

// Tone mapping: keeps colours up to 0.76, and compresses brighter ones towards white. `added` is more light, such as
// bloom.
vec4 ToneMapped(vec4 c, vec3 added) {
  const float start = 0.76;
  // Divides by alpha, as the colours of partly transparent pixels are premultiplied.
  vec3 light = c.rgb * (exposure / max(c.a, 1e-4)) + added;
  float peak = max(light.r, max(light.g, light.b));
  float compressed = 1 - (1 - start) * (1 - start) / (max(peak, start) + 1 - 2 * start);
  vec3 bright = mix(light * (compressed / peak), vec3(compressed), 1 - 1 / (0.15 * (peak - compressed) + 1));
  return vec4(ToSrgb(peak > start ? bright : light), c.a);
}
#endif

// Scales a picture down to half its size. The first time, keeps only light above the threshold.
#pass BloomDownsample fullscreen
#fragment
void main() {
  vec3 sum = texture(source, uv + vec2(-1, -1) * texel.xy).rgb + texture(source, uv + vec2(1, -1) * texel.xy).rgb +
             texture(source, uv + vec2(-1, 1) * texel.xy).rgb + texture(source, uv + vec2(1, 1) * texel.xy).rgb;
  vec3 c = min(sum * (0.25 * exposure), vec3(64));
  float brightest = max(c.r, max(c.g, c.b));
  colour = vec4(threshold > 0 ? c * max(brightest - threshold, 0) / max(brightest, 1e-4) : c, 1);
}

// Scales a picture up to twice its size, with a soft filter.
#pass BloomUpsample fullscreen
#fragment
void main() {
  vec3 sum = texture(source, uv + vec2(-0.5, -1) * texel.xy).rgb + texture(source, uv + vec2(1, -0.5) * texel.xy).rgb +
             texture(source, uv + vec2(-1, 0.5) * texel.xy).rgb + texture(source, uv + vec2(0.5, 1) * texel.xy).rgb;
  colour = vec4(sum * 0.25, 1);
}

// Each combination of effects is a separate pass, as branches would save no time in software renderers.
#pass ToneMap fullscreen
#fragment
void main() { colour = ToneMapped(texture(source, uv), vec3(0)); }

#pass ToneMapBloom fullscreen
#fragment
void main() { colour = ToneMapped(texture(source, uv), Bloom()); }

#pass ToneMapBlur fullscreen
#fragment
void main() { colour = ToneMapped(Blurred(), vec3(0)); }

#pass ToneMapBloomBlur fullscreen
#fragment
void main() { colour = ToneMapped(Blurred(), Bloom()); }

// Antialiasing: where the brightness changes, averages the colours along the edge. The source must contain colours
// of the screen, not linear light.
#pass Antialias fullscreen
#fragment
float Brightness(int x, int y) {
  ivec2 pixel = clamp(ivec2(uv / texel.xy) + ivec2(x, y), ivec2(0), textureSize(source, 0) - 1);
  return dot(texelFetch(source, pixel, 0).rgb, vec3(0.3, 0.6, 0.1));
}
void main() {
  float a = Brightness(-1, -1), b = Brightness(1, -1), c = Brightness(-1, 1), d = Brightness(1, 1);
  vec4 middle = texture(source, uv);
  float here = dot(middle.rgb, vec3(0.3, 0.6, 0.1));
  float darkest = min(min(a, b), min(c, min(d, here))), brightest = max(max(a, b), max(c, max(d, here)));
  vec2 along = vec2(c + d - a - b, a + c - b - d);
  float shorter = min(abs(along.x), abs(along.y)) + max((a + b + c + d) * 0.03, 0.008);
  vec2 offset = clamp(along / shorter, -8, 8) * texel.xy;
  vec4 near = 0.5 * (texture(source, uv - offset / 6) + texture(source, uv + offset / 6));
  vec4 far = 0.5 * near + 0.25 * (texture(source, uv - offset / 2) + texture(source, uv + offset / 2));
  // If the result is brighter or darker than all neighbours, the far samples have crossed another edge and aren't used.
  float result = dot(far.rgb, vec3(0.3, 0.6, 0.1));
  vec4 smoothed = result < darkest || result > brightest ? near : far;
  colour = brightest - darkest < max(0.04, brightest * 0.1) ? middle : smoothed;
}
)glsl"
