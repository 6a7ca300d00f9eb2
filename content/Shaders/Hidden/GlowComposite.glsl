// Adds the glow to the finished picture. The other passes show one of its textures each, for debugging.

uniform sampler2D _GlowBlurredTex, _GlowPrePassMaskRenderTexID, _GlowMotionBlurredTex;

#ifdef FRAGMENT
layout(location = 0) out vec4 colour;
#endif

#pass All fullscreen
#fragment
void main() {
  // The blur has halved both at the edge of the model.
  vec3 outline = 2 * texture(_GlowBlurredTex, uv).rgb, mask = 2 * texture(_GlowPrePassMaskRenderTexID, uv).rgb;
  colour = vec4(outline * min(mask, 1) + texture(_GlowMotionBlurredTex, uv).rgb, 1);
}

#pass Outline fullscreen
#fragment
void main() { colour = vec4(texture(_GlowBlurredTex, uv).rgb, 1); }

#pass Mask fullscreen
#fragment
void main() { colour = vec4(texture(_GlowPrePassMaskRenderTexID, uv).rgb, 1); }
