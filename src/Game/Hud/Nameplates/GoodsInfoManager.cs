namespace Dawnmere.Game;

/// <summary>Names over the goods on the ground. Where many lie together the names stand above each other, so that all can be read.</summary>
public sealed class GoodsInfoManager
{
    private const int maxCount = 120;
    private const int maxLowLevel = 40;
    private const int LowLevel = 4;
    private const int NameSize = 23;
    private const float BaseHeight = 1;

    private readonly Dictionary<int, (Transform Target, int Quality)> _namedDrops = [];

    public static GoodsInfoManager Instance { get; } = new();

    /// <summary>How many plain goods have names now.</summary>
    public int LowLevelCount => _namedDrops.Values.Count(static pack => pack.Quality <= LowLevel);

    /// <summary>Names a pack. Of plain goods only so many have names at a time, so that good ones always find room.</summary>
    public void AddInfo(Transform target, string name, int AutoID, string color, int goodsQuality)
    {
        // Whoever left the map in a hurry has not given his back.
        foreach (var (pack, gone) in _namedDrops)
            if (!gone.Target.Exists()) _namedDrops.Remove(pack);
        if (_namedDrops.ContainsKey(AutoID) && Nameplates.Instance?.Find(target) is { } known)
            known.SetName(name, Colors.GetWithColor(color), "", NameSize);
        if (name.Length == 0 || _namedDrops.ContainsKey(AutoID))
            return;
        var isFull = _namedDrops.Count >= maxCount || goodsQuality <= LowLevel && LowLevelCount >= maxLowLevel;
        if (isFull || Nameplates.Instance?.Get<HUDGoodsPackInfo>(target, target, BaseHeight) is not { lookAtCamera: { } place } plate)
            return;
        _namedDrops[AutoID] = (target, goodsQuality);
        // They make way for everybody, but never go out of sight.
        place.Weight = -1;
        place.MaxLift = float.MaxValue;
        plate.SetName(name, Colors.GetWithColor(color), "", NameSize);
    }

    public void RemoveDisplay(int AutoID)
    {
        if (_namedDrops.Remove(AutoID, out var pack)) Nameplates.Instance?.Release(pack.Target);
    }
}
