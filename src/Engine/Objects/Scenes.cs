namespace Dawnmere.Engine;

/// <summary>Replaces the current scene. Scenes are in open bundles as "NAME.scene".</summary>
public static class Scenes
{
    /// <summary>Name of the empty scene, which needs no bundle.</summary>
    public const string Empty = "empty";

    /// <summary>Name of the scene loaded last.</summary>
    public static string Current { get; private set; } = Empty;

    /// <summary>Loads a scene immediately. Returns false, and changes nothing, if no open bundle has it.</summary>
    public static bool Load(string name)
    {
        var bundle = FindBundle(name);
        if (bundle == null && name != Empty)
            return false;
        Replace(name, bundle);
        return true;
    }

    /// <summary>Reads one asset per frame, so that a loading screen can be shown, and then replaces the scene. Returns null if no open
    /// bundle has it.</summary>
    public static LoadTask<SceneObject>? LoadAsync(string name)
    {
        var bundle = FindBundle(name);
        if (bundle == null && name != Empty)
            return null;
        var task = new LoadTask<SceneObject>();
        var names = bundle?.AssetNames ?? [];
        var read = 0;
        GameLoop.Post(Continue);
        return task;

        void Continue()
        {
            if (read == names.Count)
            {
                task.Complete(Replace(name, bundle));
                return;
            }
            bundle!.Load<Texture2D>(names[read]);
            bundle.Load<Model>(names[read]);
            task.Progress = ++read / (names.Count + 1f);
            GameLoop.Post(Continue);
        }
    }

    private static string FileName(string name) => name + ".scene";

    private static Bundle? FindBundle(string name) =>
        Bundle.AllOpen.LastOrDefault(bundle => bundle.Contains(FileName(name)));

    private static SceneObject? Replace(string name, Bundle? bundle)
    {
        World.Clear();
        Current = name;
        // Without "(Clone)", because its objects are looked up by the names in the file.
        return bundle?.Load<SceneObject>(FileName(name)) is { } scene ? Cloner.Instantiate(scene, null, scene.Name) : null;
    }
}
