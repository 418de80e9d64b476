// Unlit objects in the world, and particles with quads that are computed here.
#include "common"

uniform bool _InWorld;                  // fades out in the fog; required for particles
uniform vec4 _Scrolls = vec4(0);        // speed and offset of the texture
uniform vec4 _Tiling = vec4(1);
uniform float _Alpha = 1;

#ifdef VERTEX

// The instance data of a particle: centre and size; direction or rotation; colour; type and frame.
bool isParticle() {
    return texelFetch(instances, (firstInstance + gl_InstanceID) * 4 + 3).x < -1.5;
}

// Moves particles towards the camera for the depth test, so that the ground does not cut off the lower half of a flame.
float nearer = 0.0;

void placeParticle(inout vec2 at, inout vec4 tint) {
    int row = (firstInstance + gl_InstanceID) * 4;
    vec4 center = texelFetch(instances, row);
    vec4 turn = texelFetch(instances, row + 1);
    vec4 kind = texelFetch(instances, row + 3);
    tint *= texelFetch(instances, row + 2);
    // In a close-up, no particles in front of the character: a leaf would be as large as a face.
    vec4 seen = viewProjection * vec4(center.xyz, 1.0);
    if (opening.w == 0.0 && seen.z < (opening.z * 2.0 - 1.0) * seen.w)
        center.w = 0.0;
    vec2 corner = position.xy;
    if (kind.x < -2.5) {
        // Stretched along its direction, with its flat side towards the camera.
        vec3 look = eye.w > 0.5 ? -forward.xyz : eye.xyz - center.xyz;
        vec3 side = cross(turn.xyz, look);
        side *= center.w / max(length(side), 0.0001);
        worldPosition = center.xyz + side * corner.x + turn.xyz * corner.y;
    } else {
        float c = cos(turn.w), s = sin(turn.w);
        corner = vec2(corner.x * c + corner.y * s, corner.y * c - corner.x * s) * center.w;
        vec3 right = vec3(view[0][0], view[1][0], view[2][0]);
        vec3 up = vec3(view[0][1], view[1][1], view[2][1]);
        if (kind.x < -1.8 && turn.x > 0.5) {
            // Flat on the ground. Nearer to the camera in the depth test, because uneven ground would cut a ring in two.
            right = vec3(1.0, 0.0, 0.0);
            up = vec3(0.0, 0.0, 1.0);
            nearer = 0.2 + center.w * 0.07;
        } else
            nearer = center.w * 0.6;
        worldPosition = center.xyz + right * corner.x + up * corner.y;
    }
    at = (at + vec2(mod(kind.y, kind.z), kind.w - 1.0 - floor(kind.y / kind.z))) / kind.zw;
}

void pullNearer() {
    if (nearer > 0.0) {
        vec4 before = viewProjection * vec4(worldPosition + normalize(eye.xyz - worldPosition) * nearer, 1.0);
        gl_Position.z = before.z / before.w * gl_Position.w;
    }
}

#endif
