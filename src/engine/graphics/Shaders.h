/*
 * Holds the GLSL text for all drawing, to be compiled with different defines: ONE_TEXTURE or
 * INDEXED choose how a texture is picked, EFFECTS adds the picture effects. The vertex stage
 * places the corners and hands on a tint whose colour is already multiplied by its alpha; the
 * fragment stage multiplies the picked picture by it, so pictures have to be premultiplied too. A
 * kind.y of 255 keeps the tint's alpha, while 0 takes it away and leaves the colour, which adds
 * light where blending expects premultiplied colour.
 */
#pragma once

namespace engine {

// The one family of shaders: every picture, letter and plain colour goes through it. With EFFECTS defined, a
// vertex also names one of the batch's picture effects.
inline constexpr char VertexShader[] = R"(
uniform vec4 toClip;
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 source;
layout(location = 2) in vec4 color;
layout(location = 3) in uvec4 kind;
out vec2 at;
out vec4 tint;
flat out int slot;
flat out int effect;

void main() {
    gl_Position = vec4(place * toClip.xy + toClip.zw, 0.0, 1.0);
    at = source;
    tint = vec4(color.rgb * color.a, color.a * float(kind.y) / 255.0);
    slot = int(kind.x);
    effect = int(kind.z);
}
)";

// GLSL ES 3.00 allows only constant indices into sampler arrays, hence the switch where INDEXED is
// not defined. An effect takes seven vectors, so effect 2 starts at 14, and 16 effects fit. Colour
// is divided by alpha before the effects and multiplied again after them; the floor of 0.001 keeps
// clear pixels from dividing by zero. A dodge of 0.5 turns 0.3 into 0.6.
inline constexpr char FragmentShader[] = R"(
precision highp float;
uniform sampler2D textures[8];
in vec2 at;
in vec4 tint;
flat in int slot;
flat in int effect;
out vec4 result;

#if defined(ONE_TEXTURE)
vec4 Pick(vec2 from) { return texture(textures[0], from); }
#elif defined(INDEXED)
vec4 Pick(vec2 from) { return texture(textures[slot], from); }
#else
vec4 Pick(vec2 from) {
    switch (slot) {
        case 0: return texture(textures[0], from);
        case 1: return texture(textures[1], from);
        case 2: return texture(textures[2], from);
        case 3: return texture(textures[3], from);
        case 4: return texture(textures[4], from);
        case 5: return texture(textures[5], from);
        case 6: return texture(textures[6], from);
        default: return texture(textures[7], from);
    }
}
#endif

#ifdef EFFECTS
uniform vec4 effects[16 * 7];

vec2 Moved(vec4 region, vec4 turn, float tallness) {
    vec2 inside = (at - region.xy) / region.zw - 0.5;
    vec2 upwards = vec2(inside.x, -inside.y * tallness);
    upwards = vec2(upwards.x * turn.w + upwards.y * turn.z, upwards.y * turn.w - upwards.x * turn.z);
    inside = vec2(upwards.x + turn.x, -upwards.y / tallness - turn.y) + 0.5;
    return region.xy + fract(inside) * region.zw;
}

vec4 Picture() {
    int base = effect * 7;
    vec4 region = effects[base], turn = effects[base + 1], other = effects[base + 2], dark = effects[base + 3];
    vec4 light = effects[base + 4], fade = effects[base + 5], dodge = effects[base + 6];
    vec2 from = dodge.a > 0.0 ? Moved(region, turn, fade.a) : at;
    vec4 picture = Pick(from);
    if (other.z > 0.0) picture = mix(picture, Pick(from + other.xy), other.z);
    vec3 color = picture.rgb / max(picture.a, 0.001);
    color = mix(color, mix(dark.rgb, light.rgb, dot(color, vec3(0.299, 0.587, 0.114))), dark.a);
    color = mix(color, fade.rgb, light.a);
    color = min(color / max(1.0 - dodge.rgb, 0.001), 1.0);
    return vec4(min(color * other.w, 1.0) * picture.a, picture.a);
}
#else
vec4 Picture() { return Pick(at); }
#endif

void main() { result = Picture() * tint; }
)";

}  // namespace engine
