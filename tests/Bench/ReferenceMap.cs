using System.Numerics;
using Raylib_cs;
using Color = Raylib_cs.Color;
using Material = Raylib_cs.Material;
using Mesh = Raylib_cs.Mesh;
using Rectangle = Raylib_cs.Rectangle;
using Shader = Raylib_cs.Shader;
using Texture2D = Raylib_cs.Texture2D;
using TextureFilter = Raylib_cs.TextureFilter;
using TextureWrap = Raylib_cs.TextureWrap;

namespace Dawnmere.Bench;

/// <summary>Terrain and stones, drawn with similar proportions of work as a map of the game: lit vertices, a texture and a shadow for each
/// pixel, and a pass that smooths edges. So a slow CPU affects both equally.</summary>
internal sealed unsafe class ReferenceMap : IDisposable
{
    private const int Stones = 30, Cells = 50, Depth = 1024;

    private const string Corners = """
        #version 330
        in vec3 vertexPosition;
        in vec2 vertexTexCoord;
        in vec3 vertexNormal;
        uniform mat4 mvp;
        uniform sampler2D texture2;
        out vec3 shade, sun;
        out vec3 place;
        out vec2 at;
        void main() {
            vec4 x = texelFetch(texture2, ivec2(0, 0), 0), y = texelFetch(texture2, ivec2(1, 0), 0),
                z = texelFetch(texture2, ivec2(2, 0), 0);
            vec4 from = vec4(vertexPosition, 1.0);
            from = vec4(dot(x, from), dot(y, from), dot(z, from), 1.0);
            vec3 up = normalize(vec3(dot(x.xyz, vertexNormal), dot(y.xyz, vertexNormal), dot(z.xyz, vertexNormal)));
            vec3 way = normalize(vec3(12.0, 20.0, 24.0) - from.xyz);
            float lit = clamp(dot(up, normalize(vec3(0.4, 0.8, 0.3))) * 0.6 + 0.4, 0.0, 1.0), edge = 1.0 - clamp(dot(up, way), 0.0, 1.0);
            shade = mix(vec3(0.3, 0.28, 0.25), vec3(0.45, 0.5, 0.6), up.y * 0.5 + 0.5) + edge * edge * 0.1;
            sun = vec3(0.9, 0.8, 0.6) * lit * (0.9 + 0.1 * sin(from.x * 0.8 + 1.3 * sin(from.z)));
            place = from.xyz * 0.03 + 0.5;
            at = vertexTexCoord * 16.0;
            gl_Position = mvp * from;
        }
        """;

    private const string Pixels = """
        #version 330
        in vec3 shade, sun;
        in vec3 place;
        in vec2 at;
        uniform sampler2D texture0;
        uniform sampler2D texture1;
        uniform vec4 colDiffuse;
        out vec4 pixel;
        void main() {
            float dark = step(texture(texture1, place.xz).r, place.y);
            pixel = texture(texture0, at) * vec4(shade + sun * dark, 1.0) * colDiffuse;
        }
        """;

    private const string Edges = """
        #version 330
        in vec2 fragTexCoord;
        uniform sampler2D texture0;
        out vec4 pixel;
        float light(vec2 aside) { return dot(texture(texture0, fragTexCoord + aside).rgb, vec3(0.3, 0.59, 0.11)); }
        void main() {
            vec2 one = 1.0 / vec2(textureSize(texture0, 0));
            float a = light(-one), b = light(vec2(one.x, -one.y)), c = light(vec2(-one.x, one.y)), d = light(one);
            vec2 along = vec2(c + d - a - b, a + c - b - d);
            along = clamp(along * 8.0, -2.0, 2.0) * one;
            pixel = 0.5 * (texture(texture0, fragTexCoord + along * 0.3) + texture(texture0, fragTexCoord - along * 0.3));
        }
        """;

    private readonly RenderTexture2D _image;
    private readonly Shader _edges = Raylib.LoadShaderFromMemory(null, Edges);
    private readonly Mesh _ground = Raylib.GenMeshPlane(60, 60, Cells, Cells), _stone = Raylib.GenMeshSphere(0.7f, 8, 10);
    private readonly Material _material = Raylib.LoadMaterialDefault();

    public ReferenceMap(int width, int height)
    {
        _image = Raylib.LoadRenderTexture(width, height);
        Raylib.SetRandomSeed(1);
        var noise = Raylib.LoadTextureFromImage(Raylib.GenImageCellular(512, 512, 32));
        Raylib.GenTextureMipmaps(ref noise);
        Raylib.SetTextureFilter(noise, TextureFilter.Trilinear);
        Raylib.SetTextureWrap(noise, TextureWrap.Repeat);
        var shadow = new Texture2D
        {
            Id = Rlgl.LoadTextureDepth(Depth, Depth, false),
            Width = Depth,
            Height = Depth,
            Mipmaps = 1,
            Format = PixelFormat.UncompressedR32
        };
        Raylib.SetTextureFilter(shadow, TextureFilter.Bilinear);
        float[] rows = [1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0];
        fixed (float* data = rows)
        {
            var places = Raylib.LoadTextureFromImage(new Image
            {
                Data = data,
                Width = 3,
                Height = 1,
                Mipmaps = 1,
                Format = PixelFormat.UncompressedR32G32B32A32
            });
            _material.Shader = Raylib.LoadShaderFromMemory(Corners, Pixels);
            _material.Maps[0].Texture = noise;
            _material.Maps[1].Texture = shadow;
            _material.Maps[2].Texture = places;
        }
    }

    /// <summary>Draws into a texture until <see cref="Show"/> is called.</summary>
    public void Begin()
    {
        Raylib.BeginTextureMode(_image);
        Raylib.ClearBackground(Color.SkyBlue);
    }

    public void Draw()
    {
        Raylib.DrawMesh(_ground, _material, Matrix4x4.Identity);
        for (var i = 0; i < Stones; i++)
            Raylib.DrawMesh(_stone, _material,
                Matrix4x4.Transpose(Matrix4x4.CreateTranslation(i % 10 * 2.4f - 11, 0.3f, i / 10 * 3.2f - 10)));
    }

    public void Show()
    {
        Raylib.EndTextureMode();
        Raylib.BeginShaderMode(_edges);
        var size = new Vector2(_image.Texture.Width, _image.Texture.Height);
        Raylib.DrawTextureRec(_image.Texture, new Rectangle(0, 0, size.X, -size.Y), Vector2.Zero, Color.White);
        Raylib.EndShaderMode();
    }

    public void Dispose()
    {
        Raylib.UnloadMesh(_ground);
        Raylib.UnloadMesh(_stone);
        Raylib.UnloadMaterial(_material);
        Raylib.UnloadShader(_edges);
        Raylib.UnloadRenderTexture(_image);
    }
}
