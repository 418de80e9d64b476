namespace Dawnmere.Engine;

/// <summary>Calls ManualUpdate and ManualLateUpdate once a frame on all enabled <see cref="ManualUpdateBehaviour"/>s, the latest
/// first.</summary>
public static class ManualUpdateManager
{
    private static readonly UpdateList Registered = new();
    private static long _totalIndex;

    public static void Add(ManualUpdateBehaviour behave)
    {
        behave.instanceID = _totalIndex++;
        Registered.SetListed(behave, on: true);
    }

    public static void Remove(ManualUpdateBehaviour behave)
    {
        Registered.SetListed(behave, on: false);
        behave.instanceID = -1;
    }

    internal static void Update() => Registered.RunBackwards(static behaviour =>
    {
        if (behaviour is ManualUpdateBehaviour { isUpdateValid: true } valid) valid.ManualUpdate();
    });

    internal static void LateUpdate() => Registered.RunBackwards(static behaviour =>
    {
        if (behaviour is ManualUpdateBehaviour { isUpdateValid: true } valid) valid.ManualLateUpdate();
    });
}
