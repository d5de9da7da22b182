#include "engine/rendering/shaders.h"

#include <epoxy/gl.h>

#include <string>

#include "engine/errors/errors.h"
#include "engine/loop/cost_of.h"
#include "engine/rendering/screen.h"

namespace engine {
namespace {

constexpr const char* Common = R"(#version 300 es
precision highp float;
precision highp int;
layout(std140) uniform Camera {
  mat4 ToClip;
  vec4 Eye, RightBend, ToSun;
  vec4 Sun, AmbientAbove, AmbientBelow, Fill;
  vec4 FogNear, FogFar, FogSun, FogTowards, Mist;
  vec4 FogRange, MistRange, ShadowDark;
};
uniform vec4 uValues[8];
)";

// Bends the world down and aside with the distance. Light and fog use the unbent position.
constexpr const char* Bend = R"(
vec4 Bent(vec3 world) {
  vec2 away = world.xz - Eye.xz;
  float distance2 = dot(away, away);
  return ToClip * vec4(world + distance2 * vec3(RightBend.x * RightBend.w, -ToSun.w, RightBend.z * RightBend.w), 1.0);
}
)";

constexpr const char* Fog = R"(
// Returns the fog's colour, and how much of it.
vec4 FogAt(vec3 world) {
  vec3 way = world - Eye.xyz;
  float far = length(way);
  float amount = clamp((far - FogRange.x) * FogRange.y, 0.0, 1.0);
  amount = amount * (2.0 - amount) * FogRange.z;
  float mist = clamp((world.y - MistRange.x) * MistRange.y, 0.0, 1.0);
  amount = 1.0 - (1.0 - amount) * (1.0 - mist * mist * (3.0 - 2.0 * mist));
  float sunwards = clamp(dot(way / far, FogTowards.xyz), 0.0, 1.0);
  sunwards *= sunwards; sunwards *= sunwards; sunwards *= sunwards;
  float haze = sunwards * sunwards;
  amount += (1.0 - amount) * haze * haze * FogRange.w * clamp((far - 35.0) * 0.04, 0.0, 1.0);
  sunwards *= sunwards; sunwards *= sunwards;
  vec3 colour = mix(FogNear.rgb, FogFar.rgb, amount);
  colour = mix(colour, FogSun.rgb, max(sunwards, haze * haze * 0.8) * amount * (1.0 - mist * 0.6));
  return vec4(mix(colour, Mist.rgb, mist * 0.8), amount);
}
)";

// Light is computed with squared colours, whose root is shown. Surfaces with a glow of 0 or more get the same neutral
// sun in every theme, so that gold never turns into the orange of danger.
constexpr const char* Light = R"(
vec3 Lit(vec3 colour, vec3 normal, float shade, float sun, float glow) {
  bool own = glow >= 0.0;
  vec3 ambient = own ? vec3(0.30, 0.38, 0.44) * (0.85 + 0.15 * normal.y)
                     : mix(AmbientBelow.rgb, AmbientAbove.rgb, normal.y * 0.5 + 0.5);
  vec3 fill = own ? vec3(0.18, 0.16, 0.12) : Fill.rgb;
  float facing = max(normal.x * RightBend.z - normal.z * RightBend.x, 0.0);  // the camera
  vec3 light = (ambient + fill * facing) * shade + max(glow, 0.0) * vec3(1.0, 0.86, 0.66);
  vec3 sunlight = own ? vec3(1.05, 0.924, 0.693) : Sun.rgb;
  light += sunlight * clamp(dot(normal, ToSun.xyz) * 0.82 + 0.18, 0.0, 1.0) * (0.45 + 0.55 * shade) * sun;
  return sqrt(colour * colour * light);
}
)";

constexpr const char* MeshInput = R"(
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec4 aNormal;
layout(location = 2) in vec4 aColour;
layout(location = 3) in vec4 aSun;
layout(location = 4) in float aJoint;
layout(location = 5) in vec2 aUv;
layout(location = 6) in vec4 aRow0;
layout(location = 7) in vec4 aRow1;
layout(location = 8) in vec4 aRow2;
layout(location = 9) in vec4 aTint;
layout(location = 10) in vec4 aHeading;
vec3 Turned(vec4 a, vec4 b, vec4 c, vec3 v) { return vec3(dot(a.xyz, v), dot(b.xyz, v), dot(c.xyz, v)); }
vec3 Placed(vec4 a, vec4 b, vec4 c, vec3 v) { return Turned(a, b, c, v) + vec3(a.w, b.w, c.w); }
)";

// uValues of transparent surfaces: 2.x alpha. Of Ethereal ones also: 2.y how much they brighten, 3 the player's
// position, 3.w how much fades away from it.
constexpr const char* LitVertex = R"(
out vec3 vColour;
#ifdef GLASS
out float vAlpha;
#endif
void main() {
#ifdef GLASS
  vAlpha = aTint.a * uValues[2].x;
#endif
  vec3 world = Placed(aRow0, aRow1, aRow2, aPosition);
  vec3 normal = normalize(Turned(aRow0, aRow1, aRow2, aNormal.xyz));
  vec4 fog = FogAt(world);
  vec3 lit = Lit(aColour.rgb * aTint.rgb, normal, aColour.a, dot(aSun, aHeading), aNormal.w);
  vColour = mix(lit, fog.rgb, fog.a);
#ifdef ETHEREAL
  vColour = mix(vColour, vec3(0.8, 1.0, 1.0), uValues[2].y);
  vAlpha = min(vAlpha, 1.0) * (1.0 - uValues[3].w * smoothstep(4.0, 12.0, distance(world.xz, uValues[3].xz)));
#endif
  gl_Position = Bent(world);
}
)";

// uValues: 0 tint, 1 rim; both mix in by their alpha. 2 alpha of transparent figures.
constexpr const char* FigureVertex = R"(
layout(std140) uniform Joints { vec4 Rows[144]; };
out vec3 vColour;
#ifdef GLASS
out float vAlpha;
#endif
void main() {
#ifdef GLASS
  vAlpha = aTint.a * uValues[2].x;
#endif
  int j = int(aJoint) * 3;
  vec3 world = Placed(Rows[j], Rows[j + 1], Rows[j + 2], aPosition);
  vec3 normal = normalize(Turned(Rows[j], Rows[j + 1], Rows[j + 2], aNormal.xyz));
#ifdef SHADOW  // pressed flat along the light, onto the ground at height uValues[0].x
  float height = world.y - uValues[0].x;
  world -= vec3(ToSun.x / ToSun.y, 1.0, ToSun.z / ToSun.y) * height - vec3(0.0, 0.035, 0.0);
  vColour = 1.0 - ShadowDark.rgb * (1.0 - FogAt(world).a) * uValues[0].y;
#elif defined(OUTLINE)
  vColour = uValues[0].rgb;
  world += normal * uValues[1].x;
#else
  vec3 colour = mix(aColour.rgb * aTint.rgb, uValues[0].rgb, uValues[0].a);
  vec4 fog = FogAt(world);
  vec3 lit = Lit(colour, normal, aColour.a, 1.0, max(aNormal.w, 0.1));
  float rim = 1.0 - abs(dot(normal, normalize(Eye.xyz - world)));
  lit = mix(lit, uValues[1].rgb, uValues[1].a * rim * rim);
  vColour = mix(lit, fog.rgb, fog.a);
#endif
  gl_Position = Bent(world);
}
)";

constexpr const char* ColourFragment = R"(
in vec3 vColour;
out vec4 oColour;
void main() { oColour = vec4(vColour, 1.0); }
)";
constexpr const char* GlassFragment = R"(
in vec3 vColour;
in float vAlpha;
out vec4 oColour;
void main() { oColour = vec4(vColour, 1.0) * vAlpha; }
)";

// Shadows on the ground: a sheet with one channel for each heading, or a soft blob. They multiply the colours below.
constexpr const char* ShadowVertex = R"(
out vec2 vUv;
out vec4 vHeading;
out vec3 vDark;
void main() {
  vec3 world = Placed(aRow0, aRow1, aRow2, aPosition);
  vUv = aUv;
  vHeading = aHeading;
  vDark = ShadowDark.rgb * (1.0 - FogAt(world).a) * aTint.a;
  gl_Position = Bent(world);
}
)";
constexpr const char* ShadowFragment = R"(
uniform sampler2D uTexture;
in vec2 vUv;
in vec4 vHeading;
in vec3 vDark;
out vec4 oColour;
void main() {
  float shade = dot(texture(uTexture, vUv), vHeading);
  oColour = vec4(1.0 - vDark * max(shade - 0.08, 0.0) * 1.087, 1.0);
}
)";
constexpr const char* BlobFragment = R"(
in vec2 vUv;
in vec4 vHeading;
in vec3 vDark;
out vec4 oColour;
void main() { oColour = vec4(1.0 - vDark * smoothstep(1.0, 0.25, length(vUv * 2.0 - 1.0)), 1.0); }
)";

// The painted far world, around the camera and behind everything. uValues: 0 and 1 turn it to a side, 0.w turns the
// stars, 1.w is the height of the moon; 2 tints it, 2.w is its opacity; 3 and 4 tint the top of the sky and the
// horizon, 3.w is the brightness of the stars, 4.w how much it is night; 5 is the far world's colour, 5.w how far it
// sinks; 6 is the colour of the clouds, 6.w their turn; 7.xy shape the way from the horizon's colour to that of the
// top, 7.z is the mist at the lower edge, 7.w how fast it thins out. The plain sky, from which it is painted, takes the
// first three. Half of the picture is sky, and a software renderer executes every step for each pixel, also behind an
// `if`. So smooth values are computed at the vertices of a fine wall, and day, evening, night and the day below its
// clouds have programs of their own.
constexpr const char* BackdropVertex = R"(
layout(location = 0) in vec3 aPosition;
layout(location = 5) in vec2 aUv;
out vec2 vUv;
flat out vec4 vMist;
#ifndef FAR_WORLD
flat out vec3 vTint;
#else
out vec4 vOpen, vPlace;
out vec3 vWay, vMoon;
out float vMisty;
flat out vec3 vLand, vClouds;
flat out float vStars, vNight;

// The way from the moon's middle as the picture shows it, xy / z in its radii: a disc in the sky itself would be drawn
// out towards the edges.
vec3 FromMoon(vec3 way) {
  vec4 moon = ToClip * vec4(0.14, uValues[1].w, 1.0, 0.0);  // clear of the corners, where displays lie
  if (moon.w < 0.1) return vec3(99.0, 99.0, 1.0);  // behind the camera
  vec4 seen = ToClip * vec4(way, 0.0);
  vec2 slope = vec2(length(vec3(ToClip[0].x, ToClip[1].x, ToClip[2].x)),
                    length(vec3(ToClip[0].y, ToClip[1].y, ToClip[2].y)));
  return vec3((seen.xy - moon.xy * (seen.w / moon.w)) / slope, seen.w * 0.046);
}
#endif
void main() {
  vUv = aUv;
  vMist = vec4(Mist.rgb, uValues[2].w);
  vec3 way = uValues[0].xyz * aPosition.x + vec3(0.0, aPosition.y, 0.0) + uValues[1].xyz * aPosition.z;
#ifdef FAR_WORLD
  way.y -= uValues[5].w;
#endif
  gl_Position = (ToClip * vec4(Eye.xyz + way, 1.0)).xyww;
#ifndef FAR_WORLD
  vTint = uValues[2].rgb;
#else
  vWay = normalize(way);
  vec2 angles = vec2(atan(aPosition.x, aPosition.z), asin(vWay.y)) / 6.28319;
  vPlace.xy = vec2(angles.x + uValues[6].w, (46.0 - 360.0 * angles.y) / 64.0);  // in the picture of the clouds
  float bearing = atan(uValues[1].x, uValues[1].z) / 6.28319 + angles.x;
  vPlace.zw = vec2(bearing + uValues[0].w, angles.y) * 160.0;  // among the stars
  float height = pow(clamp(vWay.y * uValues[7].x, 0.0, 1.0), uValues[7].y);
  vOpen.rgb = mix(uValues[4].rgb, uValues[3].rgb, height) * uValues[2].rgb;
  vOpen.w = dot(vWay, FogTowards.xyz);
  vMisty = uValues[7].z - aUv.y * uValues[7].w;
  vLand = uValues[5].rgb * uValues[2].rgb;
  vClouds = uValues[6].rgb;
  vMoon = FromMoon(way);
  vStars = uValues[3].w;
  vNight = uValues[4].w * 0.22;
#endif
}
)";
constexpr const char* OpenSkyFragment = R"(
uniform sampler2D uTexture;
in vec2 vUv;
flat in vec3 vTint;
flat in vec4 vMist;
out vec4 oColour;
void main() {  // at its lower edge nothing but mist is left
  oColour = vec4(mix(texture(uTexture, vUv).rgb * vTint, vMist.rgb, clamp(1.0 - vUv.y * 8.0, 0.0, 1.0)), 0.0);
}
)";

// uValues: 0.w and 1.w move the picture, 2.w is its opacity, 3 the sky's colour and how much of it the picture takes.
constexpr const char* SkyLayerFragment = R"(
uniform sampler2D uTexture;
in vec2 vUv;
flat in vec3 vTint;
flat in vec4 vMist;
out vec4 oColour;
void main() {
  vec4 colour = texture(uTexture, vec2(vUv.x + uValues[0].w, 1.0 - vUv.y + uValues[1].w));
  oColour = vec4(mix(colour.rgb, uValues[3].rgb * colour.a, uValues[3].w) * vTint, colour.a) * vMist.a;
}
)";

constexpr const char* BackdropFragment = R"(
uniform sampler2D uTexture, uClouds;
in vec2 vUv;
in vec4 vOpen, vPlace;
in float vMisty;
in vec3 vWay, vMoon;
flat in vec4 vMist;
flat in vec3 vLand, vClouds;
flat in float vStars, vNight;
out vec4 oColour;
void main() {
  vec4 painted = texture(uTexture, vUv);
  vec3 sky = vOpen.rgb;
  float open = 1.0 - painted.a;
#ifdef HORIZON
  vec3 colour = painted.rgb;
#else
  float cloud = open * texture(uClouds, vPlace.xy).r;
  vec3 colour = mix(painted.rgb, vClouds, cloud);
#endif
#ifdef NIGHT
  sky *= 1.0 - vNight * smoothstep(0.95, 0.998, vOpen.w);  // the painted sun has set
#endif
  colour *= mix(vLand, sky, open);
#ifdef STARS
  vec2 cell = vec2(mod(floor(vPlace.z), 160.0), floor(vPlace.w));
  vec2 dice = fract(sin(vec2(dot(cell, vec2(12.9898, 78.233)), dot(cell, vec2(39.346, 11.135)))) * 43758.5453);
  float star = step(0.8, dice.x) * smoothstep(0.14, 0.02, length(fract(vPlace.zw) - 0.25 - dice.yx * 0.5));
  star *= clamp(vWay.y * 2.2, 0.0, 1.0) * (0.4 + 0.6 * dice.y);
  vec2 place = vMoon.xy / vMoon.z;
  float away = dot(place, place);
  float halo = clamp(1.0 - away * 0.12, 0.0, 1.0);
  float light = max(smoothstep(1.04, 0.96, away), 0.3 * halo * halo);
  vec4 right = place.x - vec4(-0.36, 0.3, 0.12, -0.3), up = place.y - vec4(0.3, 0.42, -0.3, -0.52);
  vec4 craters = clamp((vec4(0.1, 0.035, 0.14, 0.025) - right * right - up * up) * 18.0, 0.0, 1.0);
  float dark = dot(craters, vec4(0.8, 0.7, 1.0, 0.6)) + 0.5 * min(away, 1.0);
  vec3 moon = vec3(0.97, 0.97, 1.0) - vec3(0.13, 0.11, 0.07) * dark;
  colour = mix(colour, moon, (open - cloud) * vStars * max(light, star));
#endif
#if defined(HORIZON) || defined(NIGHT)
  colour = mix(colour, vMist.rgb, clamp(vMisty, 0.0, 1.0));
#endif
  oColour = vec4(colour, vMist.a);
}
)";

// Interface and particles. uValues: 0 to 2 are the rows of a matrix, to the world (3.y is 1) or directly to clip space.
// Textures are premultiplied.
constexpr const char* PlainVertex = R"(
layout(location = 0) in vec3 aPosition;
layout(location = 5) in vec2 aUv;
layout(location = 2) in vec4 aColour;
out vec2 vUv;
out vec4 vColour;
void main() {
  vUv = aUv;
  vColour = vec4(aColour.rgb * aColour.a, aColour.a);
  vec4 point = vec4(aPosition, 1.0);
  vec3 placed = vec3(dot(uValues[0], point), dot(uValues[1], point), dot(uValues[2], point));
  if (uValues[3].y > 0.0) {
    vec4 fog = FogAt(placed);
    vColour.rgb = mix(vColour.rgb, fog.rgb * aColour.a, fog.a);
    gl_Position = Bent(placed);
  } else {
    gl_Position = vec4(placed.xy, 0.0, 1.0);
  }
}
)";
constexpr const char* PlainFragment = R"(
uniform sampler2D uTexture;
in vec2 vUv;
in vec4 vColour;
out vec4 oColour;
void main() {
#if defined(FILL) || defined(FRAME)  // no texture
  vec4 colour = vColour;
#else
  vec4 colour = texture(uTexture, vUv) * vColour;
#endif
#if defined(GREY)
  float grey = dot(colour.rgb, vec3(0.3, 0.59, 0.11));
  colour.rgb = grey * mix(vec3(1.0), uValues[4].rgb, uValues[4].a);
#elif defined(FRAME)
  colour *= vUv.x;  // see Painter::Frame
#elif defined(LINE)
  colour *= step(vUv.x, uValues[4].x);
#endif
  if (colour.a < uValues[3].x) discard;  // masks keep only what they cover by half
  oColour = colour;
}
)";

// The whole picture again. uValues: 0 to 2 are the rows of a colour matrix with its constants, 3 strength and colour of
// the vignette.
constexpr const char* GradeVertex = R"(
out vec2 vUv;
void main() {
  vUv = vec2(float(gl_VertexID & 1), float(gl_VertexID >> 1)) * 2.0;
  gl_Position = vec4(vUv * 2.0 - 1.0, 0.0, 1.0);
}
)";
constexpr const char* GradeFragment = R"(
uniform sampler2D uTexture;
in vec2 vUv;
out vec4 oColour;
void main() {
  vec4 colour = vec4(texture(uTexture, vUv).rgb, 1.0);
  vec3 graded = vec3(dot(colour, uValues[0]), dot(colour, uValues[1]), dot(colour, uValues[2]));
  vec2 out2 = vUv - 0.5;
  float edge = smoothstep(0.2, 0.75, length(out2) * 1.2) * uValues[3].w;
  graded = mix(graded, uValues[3].rgb, edge);
  float grain = fract(sin(dot(vUv + fract(Eye.w), vec2(12.9898, 78.233))) * 43758.5453) - 0.5;
  oColour = vec4(graded + grain * uValues[4].x, 1.0);
}
)";

struct Source {
  std::string Vertex, Fragment;
};

Source SourceOf(Program program) {
  const std::string lit = std::string(Common) + Bend + Fog + Light + MeshInput;
  const std::string common = Common;
  switch (program) {
    case Program::Lit: return {lit + LitVertex, common + ColourFragment};
    case Program::Figure: return {lit + FigureVertex, common + ColourFragment};
    case Program::Outline: return {lit + "#define OUTLINE\n" + FigureVertex, common + ColourFragment};
    case Program::Glass: return {lit + "#define GLASS\n" + LitVertex, common + GlassFragment};
    case Program::Ethereal: return {lit + "#define GLASS\n#define ETHEREAL\n" + LitVertex, common + GlassFragment};
    case Program::FigureGlass: return {lit + "#define GLASS\n" + FigureVertex, common + GlassFragment};
    case Program::FigureShadow: return {lit + "#define SHADOW\n" + FigureVertex, common + ColourFragment};
    case Program::ShadowSheet: return {lit + ShadowVertex, common + ShadowFragment};
    case Program::Blob: return {lit + ShadowVertex, common + BlobFragment};
    case Program::OpenSky: return {common + BackdropVertex, common + OpenSkyFragment};
    case Program::SkyLayer: return {common + BackdropVertex, common + SkyLayerFragment};
    case Program::Backdrop: return {common + "#define FAR_WORLD\n" + BackdropVertex, common + BackdropFragment};
    case Program::EveningSky:
      return {common + "#define FAR_WORLD\n" + BackdropVertex, common + "#define NIGHT\n" + BackdropFragment};
    case Program::StarrySky:
      return {common + "#define FAR_WORLD\n" + BackdropVertex,
              common + "#define NIGHT\n#define STARS\n" + BackdropFragment};
    case Program::Horizon:
      return {common + "#define FAR_WORLD\n" + BackdropVertex, common + "#define HORIZON\n" + BackdropFragment};
    case Program::Flat: return {common + Bend + Fog + PlainVertex, common + PlainFragment};
    case Program::Fill: return {common + Bend + Fog + PlainVertex, common + "#define FILL\n" + PlainFragment};
    case Program::Grey: return {common + Bend + Fog + PlainVertex, common + "#define GREY\n" + PlainFragment};
    case Program::Frame: return {common + Bend + Fog + PlainVertex, common + "#define FRAME\n" + PlainFragment};
    case Program::Line: return {common + Bend + Fog + PlainVertex, common + "#define LINE\n" + PlainFragment};
    case Program::Grade: return {common + GradeVertex, common + GradeFragment};
    case Program::Count: break;
  }
  return {};
}

GLuint Compile(GLenum kind, const std::string& source) {
  const GLuint shader = glCreateShader(kind);
  const char* const text = source.c_str();
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  GLint worked = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &worked);
  if (!worked) {
    std::string why(4000, '\0');
    glGetShaderInfoLog(shader, 4000, nullptr, why.data());
    throw InvalidOperation("A shader does not compile: " + std::string(why.c_str()));
  }
  return shader;
}

GLuint LinkProgram(const Source& source) {
  const CostOf cost("new shaders");
  const GLuint program = glCreateProgram(), vertex = Compile(GL_VERTEX_SHADER, source.Vertex),
               fragment = Compile(GL_FRAGMENT_SHADER, source.Fragment);
  glAttachShader(program, vertex);
  glAttachShader(program, fragment);
  glLinkProgram(program);
  for (const GLuint shader : {vertex, fragment}) {
    glDetachShader(program, shader);  // or it stays in memory
    glDeleteShader(shader);
  }
  GLint worked = 0;
  glGetProgramiv(program, GL_LINK_STATUS, &worked);
  if (!worked) {
    std::string why(4000, '\0');
    glGetProgramInfoLog(program, 4000, nullptr, why.data());
    throw InvalidOperation("A shader program does not link: " + std::string(why.c_str()));
  }
  const auto bind = [&](const char* name, GLuint place) {
    const GLuint index = glGetUniformBlockIndex(program, name);
    if (index != GL_INVALID_INDEX) glUniformBlockBinding(program, index, place);
  };
  bind("Camera", Block::Camera);
  bind("Joints", Block::Joints);
  return program;
}

}  // namespace

Shaders::~Shaders() {
  if (!screen) return;
  for (const Compiled& program : programs_) {
    if (program.Handle) glDeleteProgram(program.Handle);
  }
}

void Shaders::Use(Program program) {
  Compiled& wanted = programs_[static_cast<int>(program)];
  if (!wanted.Handle) {
    wanted.Handle = LinkProgram(SourceOf(program));
    wanted.Values = glGetUniformLocation(wanted.Handle, "uValues");
    glUseProgram(wanted.Handle);
    glUniform1i(glGetUniformLocation(wanted.Handle, "uClouds"), 1);  // has no effect on programs without it
  }
  current_ = &wanted;
  glUseProgram(wanted.Handle);
}

int Shaders::WarmUp(int count) {
  int left = 0;
  for (int i = 0; i < static_cast<int>(Program::Count); ++i) {
    if (programs_[i].Handle) continue;
    if (count-- > 0) {
      Use(static_cast<Program>(i));
    } else {
      ++left;
    }
  }
  if (left == 0) glReleaseShaderCompiler();  // frees 7 MB
  return left;
}

void Shaders::SetValues(std::initializer_list<Vec4> values) {
  if (current_->Values >= 0) glUniform4fv(current_->Values, static_cast<GLsizei>(values.size()), &values.begin()->x);
}

}  // namespace engine
