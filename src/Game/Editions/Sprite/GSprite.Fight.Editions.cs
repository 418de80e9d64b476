namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>Name of the attacked character, while it exists.</summary>
    public string? LockObject
    {
        get => AttackingSprite is { mDestroyed: false } there
        ? there.Name
        : null; set => AttackingSprite = ObjectsManager.FindSprite(value) as GSprite;
    }

    public long GetElapsedLastAttackTicks() => Global.GetCorrectLocalTime() - LastAttackTicks;
}
