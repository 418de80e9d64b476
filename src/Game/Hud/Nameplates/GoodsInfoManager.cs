namespace Dawnmere.Game;

/// <summary>Names of items on the ground. Names of items that are close together are stacked, so that all can be read.</summary>
public sealed class GoodsInfoManager
{
    private const int maxCount = 120;
    private const int maxLowLevel = 40;
    private const int LowLevel = 4;
    private const int NameSize = 23;
    private const float BaseHeight = 1;

    private readonly Dictionary<int, (Transform Target, int Quality)> _namedDrops = [];

    public static GoodsInfoManager Instance { get; } = new();

    /// <summary>Number of names for items up to quality <see cref="LowLevel"/>.</summary>
    public int LowLevelCount => _namedDrops.Values.Count(static pack => pack.Quality <= LowLevel);

    /// <summary>Shows the name of a dropped item. The number of names up to quality <see cref="LowLevel"/> is limited, so that they leave
    /// room for better items.</summary>
    public void AddInfo(Transform target, string name, int AutoID, string color, int goodsQuality)
    {
        // Remove drops whose objects were destroyed without a call of RemoveDisplay, for example during a map change.
        foreach (var (pack, removed) in _namedDrops)
            if (!removed.Target.Exists()) _namedDrops.Remove(pack);
        if (_namedDrops.ContainsKey(AutoID) && Nameplates.Instance?.Find(target) is { } existing)
            existing.SetName(name, Colors.GetWithColor(color), "", NameSize);
        if (name.Length == 0 || _namedDrops.ContainsKey(AutoID))
            return;
        var isFull = _namedDrops.Count >= maxCount || goodsQuality <= LowLevel && LowLevelCount >= maxLowLevel;
        if (isFull || Nameplates.Instance?.Get<HUDGoodsPackInfo>(target, target, BaseHeight) is not { lookAtCamera: { } placement } plate)
            return;
        _namedDrops[AutoID] = (target, goodsQuality);
        // Item names make way for all others, and may move as far as they have to.
        placement.Weight = -1;
        placement.MaxLift = float.MaxValue;
        plate.SetName(name, Colors.GetWithColor(color), "", NameSize);
    }

    public void RemoveDisplay(int AutoID)
    {
        if (_namedDrops.Remove(AutoID, out var pack)) Nameplates.Instance?.Release(pack.Target);
    }
}
