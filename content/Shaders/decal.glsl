// A decal that is projected downwards through a unit cube on the surfaces in the G-buffer. For materials whose blend is
// Decal, drawn by client/game/vfx/rendering/Decals.h.

uniform vec4 colour = vec4(1);
uniform sampler2D colourMap, depths;
flat VARYING mat4 worldToBox;

// Draws the back faces of the box where they are behind a surface, so that the camera can be inside the box.
#pass Project cullFront depthGreater
#vertex
void main() {
  TransformVertex();
  worldToBox = inverse(objectToWorld);
}
#fragment
layout(location = 0) out vec4 colours;
layout(location = 1) out vec4 normals;
void main() {
  float depth = texelFetch(depths, ivec2(gl_FragCoord.xy), 0).r;
  vec3 within = (worldToBox * vec4(WorldAt(gl_FragCoord.xy * pictureSize.zw, depth), 1)).xyz;
  vec4 decal = texture(colourMap, within.xz + 0.5) * colour;
  if (any(greaterThan(abs(within), vec3(0.5))) || IsForemost(depth)) discard;
  colours = vec4(decal.rgb, decal.a * (1 - smoothstep(0.4, 0.5, abs(within.y))));
  normals = vec4(0);  // has no effect, as the decal keeps the normals
}
