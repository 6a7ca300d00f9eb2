// Applies the result of Volumetrics.glsl to the lit picture: transmittance and scattered light.

uniform sampler2D source, depths;
uniform sampler3D LightScatteringTransmittanceVolume;
uniform vec4 Screen_TexelSize, VolumeScatter_TexelSize;
uniform float CameraFarOverMaxFar, NearOverFarClip, NearDensityFactorInv;

uniform float BLUE_NOISE_ARRAY = 0, BLUE_NOISE_RGB_ARRAY = 0;  // keywords: noise in one channel or in three
uniform sampler2D _BlueNoiseTexArray;
uniform vec4 _BlueNoiseParams0 = vec4(1);  // numbers of tiles in x and y, layers, layers per second
uniform vec4 _BlueNoiseParams1;            // x: strength, in cells

#pass Composite fullscreen
#fragment
layout(location = 0) out vec4 light;

// Hides the edges of the cells by random offsets.
vec3 Dither() {
  float frame = floor(eye.w * _BlueNoiseParams0.w), layers = _BlueNoiseParams0.z;
  vec2 tile = fract(uv * _BlueNoiseParams0.xy + floor(frame / layers) * vec2(0.754878, 0.56984));
  vec3 noise = texture(_BlueNoiseTexArray, vec2(tile.x, (tile.y + mod(frame, layers)) / layers)).rgb - 0.5;
  return (noise.r * BLUE_NOISE_ARRAY + noise * BLUE_NOISE_RGB_ARRAY) * _BlueNoiseParams1.x;
}

// Returns the distance in front of the camera, in metres.
float LinearDepth(float depth) { return 1 / (clipToWorld[2][3] * depth + clipToWorld[3][3]); }

void main() {
  float depth = texelFetch(depths, ivec2(uv * Screen_TexelSize.zw), 0).r;
  float rayFraction = LinearDepth(IsForemost(depth) ? depth / ForemostDepth : depth) / LinearDepth(1) * CameraFarOverMaxFar;
  float z = pow(clamp((rayFraction - NearOverFarClip) / (1 - NearOverFarClip), 1e-6, 1), NearDensityFactorInv);
  vec3 cell = vec3(uv, z) + (Dither() - vec3(0, 0, 0.5)) * VolumeScatter_TexelSize.xyz;
  vec4 air = texture(LightScatteringTransmittanceVolume, cell), behind = texelFetch(source, ivec2(gl_FragCoord.xy), 0);
  light = vec4(behind.rgb * air.a + air.rgb, behind.a);
}
