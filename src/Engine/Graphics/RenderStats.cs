namespace Dawnmere.Engine;

/// <summary>Statistics of the last frame. Also counted without a window.</summary>
public static class RenderStats
{
    private static int _textures;

    public static int DrawCalls { get; internal set; }

    public static int Triangles { get; internal set; }

    /// <summary>Objects drawn by these calls. A call may draw many instances.</summary>
    public static int Instances { get; internal set; }

    /// <summary>Changes of shader, material, blend mode or target between draw calls.</summary>
    public static int StateChanges { get; internal set; }

    /// <summary>Meshes, textures and per-frame buffers uploaded to the GPU.</summary>
    public static int Uploads { get; internal set; }

    public static long UploadedBytes { get; internal set; }

    /// <summary>Textures in GPU memory.</summary>
    public static int Textures => _textures;

    /// <summary>Renderers inside a camera's view, summed over all cameras.</summary>
    public static int Visible { get; internal set; }

    /// <summary>Renderers on a camera's layers that it does not draw, because they are outside its view or hidden for its subject. Summed
    /// over all cameras.</summary>
    public static int Culled { get; internal set; }

    /// <summary>Thread-safe.</summary>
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
