R"glsl(
// From light to the colours of a screen.

uniform sampler2D source;
uniform vec4 texel;        // of the source: one divided by its size
uniform float exposure = 1;
uniform float threshold;   // of the brightness that spreads
uniform sampler2D spread, depths;
uniform float bloom, blur;

#ifdef FRAGMENT
layout(location = 0) out vec4 colour;

vec3 Bloom() { return texture(spread, place).rgb * bloom; }

// Where the camera has moved, each point leaves a trace between where it was and where it is. What is foremost moves with
// the camera.
vec4 Blurred() {
  float depth = texture(depths, place).r;
  vec4 before = previousWorldToClip * vec4(WorldAt(place, depth), 1);
  vec2 way = (place - (before.xy / before.w * 0.5 + 0.5)) * (IsForemost(depth) ? 0 : blur);
  way *= min(1, 0.05 / max(length(way), 1e-6));
  vec4 sum = vec4(0);
  for (int i = 0; i < 8; ++i) sum += texture(source, place - way * (float(i) / 7 - 0.5));
  return sum / 8;
}

// Colours stay true up to nearly white; what is brighter approaches it.
vec4 Finished(vec4 c, vec3 besides) {
  const float start = 0.76;
  // What covers the background in part has its own colour, and an alpha.
  vec3 light = c.rgb * (exposure / max(c.a, 1e-4)) + besides;
  float peak = max(light.r, max(light.g, light.b));
  float held = 1 - (1 - start) * (1 - start) / (max(peak, start) + 1 - 2 * start);
  vec3 bright = mix(light * (held / peak), vec3(held), 1 - 1 / (0.15 * (peak - held) + 1));
  return vec4(FromLight(peak > start ? bright : light), c.a);
}
#endif

// Halves a picture. The first time only what is brighter than the threshold stays.
#pass Spread screen
#fragment
void main() {
  vec3 sum = texture(source, place + vec2(-1, -1) * texel.xy).rgb + texture(source, place + vec2(1, -1) * texel.xy).rgb +
             texture(source, place + vec2(-1, 1) * texel.xy).rgb + texture(source, place + vec2(1, 1) * texel.xy).rgb;
  vec3 c = min(sum * (0.25 * exposure), vec3(64));
  float brightest = max(c.r, max(c.g, c.b));
  colour = vec4(threshold > 0 ? c * max(brightest - threshold, 0) / max(brightest, 1e-4) : c, 1);
}

// Doubles it again, softly.
#pass Gather screen
#fragment
void main() {
  vec3 sum = texture(source, place + vec2(-0.5, -1) * texel.xy).rgb + texture(source, place + vec2(1, -0.5) * texel.xy).rgb +
             texture(source, place + vec2(-1, 0.5) * texel.xy).rgb + texture(source, place + vec2(0.5, 1) * texel.xy).rgb;
  colour = vec4(sum * 0.25, 1);
}

// Branches save nothing where processors draw, so each mix of effects is a pass.
#pass Finish screen
#fragment
void main() { colour = Finished(texture(source, place), vec3(0)); }

#pass FinishBloom screen
#fragment
void main() { colour = Finished(texture(source, place), Bloom()); }

#pass FinishBlur screen
#fragment
void main() { colour = Finished(Blurred(), vec3(0)); }

#pass FinishBloomBlur screen
#fragment
void main() { colour = Finished(Blurred(), Bloom()); }

// Softens the steps of slanting edges: where brightness changes, it takes the mean along the edge. The source has the
// colours of the screen already.
#pass Smooth screen
#fragment
float Brightness(int x, int y) {
  ivec2 pixel = clamp(ivec2(place / texel.xy) + ivec2(x, y), ivec2(0), textureSize(source, 0) - 1);
  return dot(texelFetch(source, pixel, 0).rgb, vec3(0.3, 0.6, 0.1));
}
void main() {
  float a = Brightness(-1, -1), b = Brightness(1, -1), c = Brightness(-1, 1), d = Brightness(1, 1);
  vec4 middle = texture(source, place);
  float here = dot(middle.rgb, vec3(0.3, 0.6, 0.1));
  float least = min(min(a, b), min(c, min(d, here))), most = max(max(a, b), max(c, max(d, here)));
  vec2 along = vec2(c + d - a - b, a + c - b - d);
  float shorter = min(abs(along.x), abs(along.y)) + max((a + b + c + d) * 0.03, 0.008);
  vec2 way = clamp(along / shorter, -8, 8) * texel.xy;
  vec4 near = 0.5 * (texture(source, place - way / 6) + texture(source, place + way / 6));
  vec4 far = 0.5 * near + 0.25 * (texture(source, place - way / 2) + texture(source, place + way / 2));
  // What lies beyond the edge has come in when the result is brighter or darker than all around.
  float reached = dot(far.rgb, vec3(0.3, 0.6, 0.1));
  vec4 smoothed = reached < least || reached > most ? near : far;
  colour = most - least < max(0.04, most * 0.1) ? middle : smoothed;
}
)glsl"
