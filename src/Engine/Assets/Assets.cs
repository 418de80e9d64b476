namespace Dawnmere.Engine;

/// <summary>A text or raw file out of a bundle.</summary>
public sealed class TextAsset(string name, byte[] bytes) : EngineObject
{
    private string? _text;

    public override string Name { get; set; } = name;

    public byte[] Bytes { get; } = bytes;

    public string Text => _text ??= System.Text.Encoding.UTF8.GetString(Bytes).TrimStart('\uFEFF');
}

/// <summary>An archive of assets, found by bare name, file name or full path, whatever the case.
/// Each opening has asset objects of its own.</summary>
[Pending]
public sealed class Bundle : EngineObject
{
    /// <summary>Full paths of everything inside.</summary>
    public IReadOnlyList<string> AssetNames => [];

    /// <summary>Null, with a line in the log, when the file is missing or no bundle.</summary>
    public static Bundle? Open(string path) => null;

    public static Bundle? Open(byte[] bytes, string name) => null;

    public static LoadTask<Bundle> OpenAsync(string path) => LoadTask<Bundle>.Done(Open(path));

    public static LoadTask<Bundle> OpenAsync(byte[] bytes, string name) => LoadTask<Bundle>.Done(Open(bytes, name));

    /// <summary>The asset of that name and kind, or null; a template comes as a prototype <see cref="SceneObject"/>.</summary>
    public T? Load<T>(string name) where T : EngineObject => null;

    public LoadTask<T> LoadAsync<T>(string name) where T : EngineObject => LoadTask<T>.Done(Load<T>(name));

    public IReadOnlyList<T> LoadAll<T>() where T : EngineObject => [];

    /// <summary>Closes the archive; what was loaded from it stays alive or goes with it.</summary>
    public void Unload(bool withLoadedAssets)
    {
    }
}

/// <summary>Something on its way; frame tasks can wait for it.</summary>
public sealed class LoadTask<T> : IWait where T : class
{
    public T? Result { get; private set; }

    public bool IsDone { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress { get; internal set; }

    public static LoadTask<T> Done(T? result) => new() { Result = result, IsDone = true, Progress = 1 };

    /// <summary>Main thread only: the result becomes visible between frames.</summary>
    internal void Complete(T? result) => (Result, IsDone, Progress) = (result, true, 1);
}
