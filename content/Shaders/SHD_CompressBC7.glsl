// A BC7 encoder, for client/game/customization/baking/BC7Compressor.h.
//
// A block of 4 x 4 pixels is stored as the endpoints of up to three lines through colour space, and an index along its
// line for each pixel. The eight modes divide the 128 bits differently. The first endpoints are on the principal axis
// of the line's pixels. Then they are improved once by least squares for the resulting indices.

layout(std430) readonly buffer g_textureInput { uint pixels[]; };
layout(std430) readonly buffer g_InBuff { uvec4 before[]; };  // choices: error, mode, variant
layout(std430) writeonly buffer g_OutBuff { uvec4 after[]; };
uniform int g_tex_width, g_num_block_x, g_mode_id, g_start_block_id, g_num_total_blocks;
uniform float g_alpha_weight = 1;

// The format's partitions: 64 into two subsets, then 64 into three. Two bits for each pixel contain its subset.
const uint Partitions[128] = uint[](
    0x50505050u, 0x40404040u, 0x54545454u, 0x54505040u, 0x50404000u, 0x55545450u, 0x55545040u, 0x54504000u,
    0x50400000u, 0x55555450u, 0x55544000u, 0x54400000u, 0x55555440u, 0x55550000u, 0x55555500u, 0x55000000u,
    0x55150100u, 0x00004054u, 0x15010000u, 0x00405054u, 0x00004050u, 0x15050100u, 0x05010000u, 0x40505054u,
    0x00404050u, 0x05010100u, 0x14141414u, 0x05141450u, 0x01155440u, 0x00555500u, 0x15014054u, 0x05414150u,
    0x44444444u, 0x55005500u, 0x11441144u, 0x05055050u, 0x05500550u, 0x11114444u, 0x41144114u, 0x44111144u,
    0x15055054u, 0x01055040u, 0x05041050u, 0x05455150u, 0x14414114u, 0x50050550u, 0x41411414u, 0x00141400u,
    0x00041504u, 0x00105410u, 0x10541000u, 0x04150400u, 0x50410514u, 0x41051450u, 0x05415014u, 0x14054150u,
    0x41050514u, 0x41505014u, 0x40011554u, 0x54150140u, 0x50505500u, 0x00555050u, 0x15151010u, 0x54540404u,
    0xAA685050u, 0x6A5A5040u, 0x5A5A4200u, 0x5450A0A8u, 0xA5A50000u, 0xA0A05050u, 0x5555A0A0u, 0x5A5A5050u,
    0xAA550000u, 0xAA555500u, 0xAAAA5500u, 0x90909090u, 0x94949494u, 0xA4A4A4A4u, 0xA9A59450u, 0x2A0A4250u,
    0xA5945040u, 0x0A425054u, 0xA5A5A500u, 0x55A0A0A0u, 0xA8A85454u, 0x6A6A4040u, 0xA4A45000u, 0x1A1A0500u,
    0x0050A4A4u, 0xAAA59090u, 0x14696914u, 0x69691400u, 0xA08585A0u, 0xAA821414u, 0x50A4A450u, 0x6A5A0200u,
    0xA9A58000u, 0x5090A0A8u, 0xA8A09050u, 0x24242424u, 0x00AA5500u, 0x24924924u, 0x24499224u, 0x50A50A50u,
    0x500AA550u, 0xAAAA4444u, 0x66660000u, 0xA5A0A5A0u, 0x50A050A0u, 0x69286928u, 0x44AAAA44u, 0x66666600u,
    0xAA444444u, 0x54A854A8u, 0x95809580u, 0x96969600u, 0xA85454A8u, 0x80959580u, 0xAA141414u, 0x96960000u,
    0xAAAA1414u, 0xA05050A0u, 0xA0A5A5A0u, 0x96000000u, 0x40804080u, 0xA9A8A9A8u, 0xAAAAAA44u, 0x2A4A5254u);
// For each partition, the anchor pixels of its subsets, in four bits each. The index of an anchor lacks its highest
// bit.
const uint Anchors[128] = uint[](
    0x0F0u, 0x0F0u, 0x0F0u, 0x0F0u, 0x0F0u, 0x0F0u, 0x0F0u, 0x0F0u, 0x0F0u, 0x0F0u, 0x0F0u, 0x0F0u,
    0x0F0u, 0x0F0u, 0x0F0u, 0x0F0u, 0x0F0u, 0x020u, 0x080u, 0x020u, 0x020u, 0x080u, 0x080u, 0x0F0u,
    0x020u, 0x080u, 0x020u, 0x020u, 0x080u, 0x080u, 0x020u, 0x020u, 0x0F0u, 0x0F0u, 0x060u, 0x080u,
    0x020u, 0x080u, 0x0F0u, 0x0F0u, 0x020u, 0x080u, 0x020u, 0x020u, 0x020u, 0x0F0u, 0x0F0u, 0x060u,
    0x060u, 0x020u, 0x060u, 0x080u, 0x0F0u, 0x0F0u, 0x020u, 0x020u, 0x0F0u, 0x0F0u, 0x0F0u, 0x0F0u,
    0x0F0u, 0x020u, 0x020u, 0x0F0u, 0xF30u, 0x830u, 0x8F0u, 0x3F0u, 0xF80u, 0xF30u, 0x3F0u, 0x8F0u,
    0xF80u, 0xF80u, 0xF60u, 0xF60u, 0xF60u, 0xF50u, 0xF30u, 0x830u, 0xF30u, 0x830u, 0xF80u, 0x3F0u,
    0xF30u, 0x830u, 0xF60u, 0x8A0u, 0x350u, 0xF80u, 0x680u, 0xA60u, 0xF80u, 0xF50u, 0xAF0u, 0x8F0u,
    0xF80u, 0x3F0u, 0xF30u, 0xA50u, 0xA60u, 0x8A0u, 0x980u, 0xAF0u, 0x6F0u, 0xF30u, 0x8F0u, 0xF50u,
    0x3F0u, 0x6F0u, 0x6F0u, 0x8F0u, 0xF30u, 0x3F0u, 0xF50u, 0xF50u, 0xF50u, 0xF80u, 0xF50u, 0xFA0u,
    0xF50u, 0xFA0u, 0xF80u, 0xFD0u, 0x3F0u, 0xFC0u, 0xF30u, 0x830u);

struct Mode {
  int subsets;
  int variantBits;  // of the partition; in modes 4 and 5, two bits of the rotation, then the choice of index sizes
  int colourBits, alphaBits;
  int pBits;        // P-bits (lowest bits shared by all channels) of a line; 2: one for each endpoint
  int indexBits, alphaIndexBits;  // alphaIndexBits is 0 unless alpha has a separate line
};
const Mode Modes[8] = Mode[](Mode(3, 4, 4, 0, 2, 3, 0), Mode(2, 6, 6, 0, 1, 3, 0), Mode(3, 6, 5, 0, 0, 2, 0),
                             Mode(2, 6, 7, 0, 2, 2, 0), Mode(1, 3, 5, 6, 0, 2, 3), Mode(1, 2, 7, 8, 0, 2, 2),
                             Mode(1, 0, 7, 7, 2, 4, 0), Mode(2, 6, 5, 5, 2, 2, 0));

// The current block, and the encoding that is being tried for it.
int firstPixel;
Mode mode;
int variant;

void Choose(int block, int modeNumber, int variantNumber) {
  firstPixel = 4 * (block / g_num_block_x * g_tex_width + block % g_num_block_x);
  mode = Modes[modeNumber];
  variant = variantNumber;
}

int TableRow() { return (mode.subsets - 2) * 64 + variant; }
uint Subsets() { return mode.subsets == 1 ? 0u : Partitions[TableRow()]; }
int AnchorOf(int line) { return mode.subsets == 1 ? 0 : int(Anchors[TableRow()] >> (4 * line) & 15u); }

// Returns a pixel of the block. Modes with rotation swap alpha and one of the colours.
vec4 Pixel(int i) {
  vec4 p = round(unpackUnorm4x8(pixels[firstPixel + (i >> 2) * g_tex_width + (i & 3)]) * 255);
  int rotation = mode.alphaIndexBits > 0 ? variant & 3 : 0;
  return rotation == 1 ? p.agbr : rotation == 2 ? p.rabg : rotation == 3 ? p.rgab : p;
}

struct Line {
  uint subsets, subset;  // the pixels on it: those whose subset in `subsets` is `subset`
  vec4 channels;         // 1 for each channel that it stores
  int bits, indexBits;   // bits of an endpoint's channel, including its P-bit; bits of an index
  ivec4 from, to;
  float error;
};

int CountLines() { return mode.alphaIndexBits > 0 ? 2 : mode.subsets; }
bool Holds(Line line, int i) { return (line.subsets >> (2 * i) & 3u) == line.subset; }

vec4 Expand(ivec4 end, int bits) { return vec4(end << (8 - bits) | end << (8 - bits) >> bits); }
float Squared(Line line, vec4 v) { return dot(v * v, line.channels * vec4(1, 1, 1, g_alpha_weight)); }

ivec4 Quantize(Line line, vec4 end, int pBit) {
  vec4 scaled = clamp(end, 0, 255) * (float((1 << line.bits) - 1) / 255);
  if (mode.pBits == 0) return ivec4(round(scaled));
  return clamp(ivec4(round((scaled - pBit) / 2)), 0, (1 << (line.bits - 1)) - 1) * 2 + pBit;
}

void SetEndpoints(inout Line line, vec4 from, vec4 to) {
  ivec4 from0 = Quantize(line, from, 0), from1 = Quantize(line, from, 1);
  ivec4 to0 = Quantize(line, to, 0), to1 = Quantize(line, to, 1);
  vec2 gain = vec2(Squared(line, Expand(from0, line.bits) - from) - Squared(line, Expand(from1, line.bits) - from),
                   Squared(line, Expand(to0, line.bits) - to) - Squared(line, Expand(to1, line.bits) - to));
  if (mode.pBits == 1) gain = vec2(gain.x + gain.y);
  line.from = gain.x > 0 ? from1 : from0;
  line.to = gain.y > 0 ? to1 : to0;
}

int IndexOf(Line line, vec4 pixel) {
  vec4 from = Expand(line.from, line.bits), direction = (Expand(line.to, line.bits) - from) * line.channels;
  float along = clamp(dot(pixel - from, direction) / max(dot(direction, direction), 1e-3), 0, 1);
  return int(round(along * ((1 << line.indexBits) - 1)));
}

void PrincipalEndpoints(Line line, out vec4 from, out vec4 to) {
  vec4 sum = vec4(0);
  mat4 covariance = mat4(0);
  float count = 0;
  for (int i = 0; i < 16; ++i) {
    float counts = float(Holds(line, i));
    vec4 p = Pixel(i) * line.channels * counts;
    sum += p;
    covariance += outerProduct(p, p);
    count += counts;
  }
  vec4 mean = sum / count, axis = vec4(0.9, 1, 0.7, 0.8);
  covariance -= outerProduct(mean, sum);
  for (int i = 0; i < 4; ++i) axis = normalize(covariance * axis + 1e-3 * line.channels);
  vec2 range = vec2(0);
  for (int i = 0; i < 16; ++i) {
    float along = Holds(line, i) ? dot(Pixel(i) * line.channels - mean, axis) : 0;
    range = vec2(min(range.x, along), max(range.y, along));
  }
  from = mean + axis * range.x;
  to = mean + axis * range.y;
}

// Computes the line's error, and the endpoints that fit its indices best (least squares).
void Measure(inout Line line, inout vec4 from, inout vec4 to) {
  vec4 a = Expand(line.from, line.bits), b = Expand(line.to, line.bits), nearFrom = vec4(0), nearTo = vec4(0);
  vec3 sums = vec3(0);
  line.error = 0;
  for (int i = 0; i < 16; ++i) {
    vec4 p = Pixel(i);
    float counts = float(Holds(line, i));
    float t = round(64.0 * IndexOf(line, p) / ((1 << line.indexBits) - 1)) / 64;
    line.error += counts * Squared(line, floor(mix(a, b, t) + 0.5) - p);
    sums += counts * vec3((1 - t) * (1 - t), (1 - t) * t, t * t);
    nearFrom += counts * (1 - t) * p;
    nearTo += counts * t * p;
  }
  float determinant = sums.x * sums.z - sums.y * sums.y;
  if (determinant < 1e-3) return;
  from = (sums.z * nearFrom - sums.y * nearTo) / determinant;
  to = (sums.x * nearTo - sums.y * nearFrom) / determinant;
}

Line FitLine(int number) {
  bool isSplit = mode.alphaIndexBits > 0, isAlpha = isSplit && number == 1;
  Line line;
  line.subsets = Subsets();
  line.subset = isSplit ? 0u : uint(number);
  line.channels = isAlpha ? vec4(0, 0, 0, 1) : vec4(1, 1, 1, !isSplit && mode.alphaBits > 0);
  line.bits = (isAlpha ? mode.alphaBits : mode.colourBits) + min(mode.pBits, 1);
  line.indexBits = isAlpha != (isSplit && variant >= 4) ? mode.alphaIndexBits : mode.indexBits;
  line.error = 1e30;
  vec4 from, to;
  PrincipalEndpoints(line, from, to);
  Line best = line;
  for (int attempt = 0; attempt < 2; ++attempt) {
    SetEndpoints(line, from, to);
    Measure(line, from, to);
    if (line.error < best.error) best = line;
  }
  return best;
}

uint ErrorOfChoice() {
  float error = 0;
  for (int line = 0; line < CountLines(); ++line) error += FitLine(line).error;
  for (int i = 0; i < 16 && mode.alphaBits == 0; ++i) error += g_alpha_weight * (255 - Pixel(i).a) * (255 - Pixel(i).a);
  return uint(error + 0.5);
}

shared uint bestInGroup;

// Each group of threads tries all partitions of one mode for one block. Blocks without an error are skipped.
void TryPartitions() {
  int block = g_start_block_id + int(gl_WorkGroupID.x), thread = int(gl_LocalInvocationIndex);
  uvec4 choice = before[block];
  if (thread == 0) bestInGroup = 0xFFFFFFFFu;
  barrier();
  Choose(block, g_mode_id, thread);
  for (int tried = thread; tried < (1 << mode.variantBits) && choice.x > 0u; tried += 64) {
    atomicMin(bestInGroup, ErrorOfChoice() << 6 | uint(thread));
  }
  barrier();
  if (thread == 0) after[block] = bestInGroup >> 6 < choice.x ? uvec4(bestInGroup >> 6, g_mode_id, bestInGroup & 63u, 0) : choice;
}

#kernel TryMode456CS
layout(local_size_x = 4) in;
void main() {
  int block = g_start_block_id + int(gl_GlobalInvocationID.x);
  if (block >= g_num_total_blocks) return;
  uvec4 best = uvec4(0xFFFFFFFFu);
  for (int i = 12; i >= 0 && best.x > 0u; --i) {  // mode 6, the four variants of mode 5, the eight of mode 4
    int number = i < 8 ? 4 : i < 12 ? 5 : 6;
    Choose(block, number, i < 8 ? i : i % 4);
    uint error = ErrorOfChoice();
    if (error < best.x) best = uvec4(error, number, variant, 0);
  }
  after[block] = best;
}

#kernel TryMode137CS
layout(local_size_x = 64) in;
void main() { TryPartitions(); }

#kernel TryMode02CS
layout(local_size_x = 64) in;
void main() { TryPartitions(); }

#kernel EncodeBlockCS
layout(local_size_x = 1) in;

uvec4 encoded = uvec4(0);
int position = 0;
void Put(int value, int bits) {
  if (bits == 0) return;
  int word = position >> 5, shift = position & 31;
  encoded[word] |= uint(value) << shift;
  if (shift + bits > 32) encoded[word + 1] |= uint(value) >> (32 - shift);
  position += bits;
}

void main() {
  int block = g_start_block_id + int(gl_WorkGroupID.x), number = int(before[block].y);
  Choose(block, number, int(before[block].z));
  Line lines[3];
  int indices[48];
  for (int l = 0; l < CountLines(); ++l) {
    Line line = FitLine(l);
    // The anchor's index lacks its highest bit, so the line must start at the endpoint that is nearer to the anchor.
    int last = (1 << line.indexBits) - 1;
    bool isReversed = IndexOf(line, Pixel(AnchorOf(l))) > last / 2;
    for (int i = 0; i < 16; ++i) indices[16 * l + i] = IndexOf(line, Pixel(i)) ^ (isReversed ? last : 0);
    lines[l] = line;
    lines[l].from = isReversed ? line.to : line.from;
    lines[l].to = isReversed ? line.from : line.to;
  }

  bool isSplit = mode.alphaIndexBits > 0;
  int hasPBit = min(mode.pBits, 1);
  Put(1 << number, number + 1);
  Put(variant, mode.variantBits);
  for (int channel = 0; channel < 4; ++channel) {
    for (int subset = 0; subset < mode.subsets; ++subset) {
      Line line = lines[isSplit && channel == 3 ? 1 : subset];
      Put(line.from[channel] >> hasPBit, channel < 3 ? mode.colourBits : mode.alphaBits);
      Put(line.to[channel] >> hasPBit, channel < 3 ? mode.colourBits : mode.alphaBits);
    }
  }
  for (int subset = 0; subset < mode.subsets; ++subset) {
    Put(lines[subset].from.r & 1, hasPBit);
    Put(lines[subset].to.r & 1, mode.pBits / 2);
  }
  for (int set = 0; set < (isSplit ? 2 : 1); ++set) {  // the shorter indices come first
    for (int i = 0; i < 16; ++i) {
      int l = isSplit ? set ^ (variant >> 2) : int(Subsets() >> (2 * i) & 3u);
      Put(indices[16 * l + i], lines[l].indexBits - int(i == AnchorOf(l)));
    }
  }
  after[block] = encoded;
}
