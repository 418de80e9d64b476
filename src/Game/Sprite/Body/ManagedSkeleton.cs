namespace Dawnmere.Game;

/// <summary>Finds the parts of a skeleton by name, and tells once when it is no longer used.</summary>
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

/// <summary>On a model with a part that others use too: tells when it lets go of it.</summary>
public sealed class ManagedRole : Behaviour
{
    [NotSerialized] public string ID = "";
    [NotSerialized] public Action<ManagedRole>? onDestroyed;

    protected override void OnDestroyed() => onDestroyed?.Invoke(this);
}
