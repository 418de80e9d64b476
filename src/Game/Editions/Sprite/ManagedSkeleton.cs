namespace Dawnmere.Game;

/// <summary>Finds the bones of a skeleton by name, and reports once when it is no longer used.</summary>
public sealed class ManagedSkeleton : Behaviour
{
    [NotSerialized] public int skeletonIndex;
    [NotSerialized] public string BundleID = "";
    [NotSerialized] public SkinnedMeshRenderer? skinRenderer;
    [NotSerialized] public readonly Dictionary<string, Transform> bones = [];
    [NotSerialized] public Action<string>? onDestroyed;

    public void ManualRelease()
    {
        Transform.SetParent(null);
        NotifyDestroyed();
    }

    protected override void OnCreated()
    {
        foreach (var bone in Host.GetComponentsInChildren<Transform>(includeInactive: true)) bones[bone.Host.Name] = bone;
    }

    protected override void OnDestroyed() => NotifyDestroyed();

    private void NotifyDestroyed()
    {
        onDestroyed?.Invoke(BundleID);
        onDestroyed = null;
    }
}

/// <summary>Reports when a model with a shared part is destroyed.</summary>
public sealed class ManagedRole : Behaviour
{
    [NotSerialized] public string ID = "";
    [NotSerialized] public Action<ManagedRole>? onDestroyed;

    protected override void OnDestroyed() => onDestroyed?.Invoke(this);
}
