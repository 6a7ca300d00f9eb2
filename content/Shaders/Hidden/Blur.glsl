// Blurs the outlines of client/game/vfx/rendering/Glow.h, and lets previous frames fade out (motion trails).

uniform sampler2D source, _History, _GlowMotionPrePassTex;
uniform vec2 _BlurSize;
uniform float _AdaptationRate = 100, _FPS = 60;

#ifdef FRAGMENT
layout(location = 0) out vec4 colour;
vec4 Blurred(vec2 step) { return (texture(source, uv - step) + texture(source, uv) + texture(source, uv + step)) / 3; }
#endif

#pass Across fullscreen
#fragment
void main() { colour = Blurred(vec2(_BlurSize.x, 0)); }

#pass Up fullscreen
#fragment
void main() { colour = Blurred(vec2(0, _BlurSize.y)); }

// Darkens the history by at least one step of an 8-bit channel. Otherwise the faintest colours would never disappear.
#pass Accumulate fullscreen
#fragment
void main() { colour = max(texture(source, uv), texture(_History, uv) - max(_AdaptationRate / 100 / _FPS, 1.0 / 255)); }

#pass Clip fullscreen
#fragment
void main() { colour = texture(source, uv) * (1 - texture(_GlowMotionPrePassTex, uv).a); }
