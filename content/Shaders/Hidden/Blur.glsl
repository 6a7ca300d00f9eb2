// Blurs what glows, and keeps its after-images.

uniform sampler2D source, _History, _GlowMotionPrePassTex;
uniform vec2 _BlurSize;
uniform float _AdaptationRate = 100, _FPS = 60;

#ifdef FRAGMENT
layout(location = 0) out vec4 colour;
vec4 Blurred(vec2 step) { return (texture(source, place - step) + texture(source, place) + texture(source, place + step)) / 3; }
#endif

#pass Across screen
#fragment
void main() { colour = Blurred(vec2(_BlurSize.x, 0)); }

#pass Up screen
#fragment
void main() { colour = Blurred(vec2(0, _BlurSize.y)); }

// At least by one step of a byte, or the faintest image would stay for ever.
#pass Accumulate screen
#fragment
void main() { colour = max(texture(source, place), texture(_History, place) - max(_AdaptationRate / 100 / _FPS, 1.0 / 255)); }

#pass Clip screen
#fragment
void main() { colour = texture(source, place) * (1 - texture(_GlowMotionPrePassTex, place).a); }
