namespace Dawnmere.Game;

/// <summary>Names and flags that scripts put over a few beings, above what stands there by itself.</summary>
public sealed class GuardInfoManager
{
    private const int Most = 8;
    private const float Height = 3;

    private readonly Dictionary<int, Guard> _guards = [];

    /// <summary>Whose plate it is.</summary>
    private sealed class Guard
    {
        public string? Name, Flag;
    }

    public static GuardInfoManager Instance { get; } = new();

    /// <summary>The two signs \n begin a new line.</summary>
    public void AddGuardInfo(GSprite sprite) => AddGuardInfo(sprite, (sprite.VSName ?? "").Replace("\\n", "\n", StringComparison.Ordinal));

    /// <summary>The first name stays until it is released.</summary>
    public void AddGuardInfo(GSprite? sprite, string name)
    {
        if (PlateOf(sprite, static guard => guard.Name) is not var (guard, plate))
            return;
        guard.Name = name;
        plate.SetName(name, Color.White);
    }

    public void AddGuardFlag(int roleID, string flagImg) => AddGuardFlag(ObjectsManager.FindSprite(roleID), flagImg);

    public void AddGuardFlag(GSprite? sprite, string flagImg)
    {
        if (PlateOf(sprite, static guard => guard.Flag) is not var (guard, plate))
            return;
        guard.Flag = flagImg;
        plate.SetRow(new HeadPiece(flagImg));
    }

    public void ReleaseByRoleID(int roleID)
    {
        if (_guards.Remove(roleID, out var guard)) HeadPlates.Instance?.Release(guard);
    }

    public void ReleaseGuardFlag(int roleID)
    {
        if (!_guards.TryGetValue(roleID, out var guard))
            return;
        guard.Flag = null;
        HeadPlates.Instance?.Find(guard)?.SetRow();
        if (guard.Name == null) ReleaseByRoleID(roleID);
    }

    /// <summary>Nothing for somebody who has one already, or when enough others do.</summary>
    private (Guard, HUDRoleInfo)? PlateOf(GSprite? sprite, Func<Guard, string?> had)
    {
        if (sprite?.CurrTrans is not { } place || HeadPlates.Instance is not { } plates)
            return null;
        // Who has left the map has lost his plate.
        foreach (var (role, gone) in _guards)
            if (plates.Find(gone) == null) _guards.Remove(role);
        var guard = _guards.GetValueOrDefault(sprite.RoleID) ?? new Guard();
        if (had(guard) != null || _guards.Values.Count(other => had(other) != null) >= Most || plates.Get(guard, place, Height) is not { } plate)
            return null;
        _guards[sprite.RoleID] = guard;
        return (guard, plate);
    }
}
