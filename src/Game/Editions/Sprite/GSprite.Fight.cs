namespace ZaVidaRideva.GameEngine.Sprite;

public partial class GSprite
{
    /// <summary>Whom it strikes, by name, while he is there.</summary>
    public string? LockObject { get => AttackingSprite is { mDestroyed: false } there ? there.Name : null; set => AttackingSprite = ObjectsManager.FindSprite(value) as GSprite; }

    public long GetElapsedLastAttackTicks() => Global.GetCorrectLocalTime() - LastAttackTicks;
}
