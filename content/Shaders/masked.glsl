// A picture whose opacity is one channel of a mask.

uniform sampler2D _MainTex, _MaskTex;
uniform vec4 _MaskChannel = vec4(0, 0, 0, 1);
uniform float _Cutoff = 0;

#pass Transparent
#fragment
layout(location = 0) out vec4 light;
void main() {
  vec4 c = texture(_MainTex, uv);
  light = vec4(ToLinear(c.rgb), c.a * step(_Cutoff, dot(texture(_MaskTex, uv), _MaskChannel)));
}
