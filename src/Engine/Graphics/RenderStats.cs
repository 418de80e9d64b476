namespace Dawnmere.Engine;

/// <summary>What the last frame cost. Counted with and without a graphics card.</summary>
public static class RenderStats
{
    private static int _textures;

    public static int DrawCalls { get; internal set; }

    public static int Triangles { get; internal set; }

    /// <summary>Objects drawn by those calls: many instances go into one.</summary>
    public static int Instances { get; internal set; }

    /// <summary>Changes of program, material, blending or target between two draw calls.</summary>
    public static int StateChanges { get; internal set; }

    /// <summary>Meshes, pictures and per-frame buffers sent to the card.</summary>
    public static int Uploads { get; internal set; }

    public static long UploadedBytes { get; internal set; }

    /// <summary>Pictures that the card holds now.</summary>
    public static int Textures => _textures;

    /// <summary>Renderers seen, summed over the cameras.</summary>
    public static int Visible { get; internal set; }

    /// <summary>Renderers on a camera's layers, but outside its view.</summary>
    public static int Culled { get; internal set; }

    /// <summary>Any thread may call it.</summary>
    internal static void CountTextures(int more) => Interlocked.Add(ref _textures, more);

    internal static void Reset()
    {
        DrawCalls = Triangles = Instances = StateChanges = Uploads = Visible = Culled = 0;
        UploadedBytes = 0;
    }

    internal static void CountUpload(long bytes)
    {
        Uploads++;
        UploadedBytes += bytes;
    }
}
