// Tints a grey texture with four colours. Each channel of the mask is the weight of one colour.

uniform sampler2D source, _BaseMaskTex;
uniform vec4 _BaseColor1, _BaseColor2, _BaseColor3, _BaseColor4;

#pass Colorize fullscreen
#fragment
layout(location = 0) out vec4 colour;
void main() {
  vec4 mask = texture(_BaseMaskTex, uv), base = texture(source, uv);
  vec4 tone = mat4(_BaseColor1, _BaseColor2, _BaseColor3, _BaseColor4) * mask / max(dot(mask, vec4(1)), 1e-4);
  colour = vec4(base.rgb * tone.rgb, base.a);
}
