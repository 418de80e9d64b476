// The vertices of a full-screen pass.

uniform int pass;
uniform sampler2D _MainTex;
uniform vec4 _MainTex_TexelSize;

#ifdef VERTEX

out vec2 at;

void main() {
    at = vec2(gl_VertexID == 1 ? 2.0 : 0.0, gl_VertexID == 2 ? 2.0 : 0.0);
    gl_Position = vec4(at * 2.0 - 1.0, 0.0, 1.0);
}

#else

in vec2 at;
out vec4 pixel;

#endif
