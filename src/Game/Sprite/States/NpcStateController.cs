namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Animation states of NPCs. At the moment they only stand.</summary>
public enum NPCAnimState
{
    Birth = 0,
    Stand = 1,
    Walk = 2,
    Attack = 3,
    Injured = 4,
    Death = 5,
    None = 6,
}

/// <summary>Lets an NPC stand, and stretch from time to time.</summary>
public sealed class NpcStateController(GSprite sprite)
{
    private readonly NpcStandState _standing = new(sprite);
    private NpcStandState? _current;

    /// <summary>Returns false if NPCs do not have this state.</summary>
    public bool SetState(NPCAnimState state)
    {
        if (state != NPCAnimState.Stand)
            return false;
        _current = _standing;
        _current.EnterState();
        return true;
    }

    public void Update() => _current?.Update();
}

public sealed class NpcStandState(GSprite sprite)
{
    private const int StretchChance = 5;

    private double _endTime;

    public void EnterState()
    {
        if (sprite.AnimatorComponent.OrNull() is not { } body)
            return;
        body.SetBool("Stand", true);
        body.Play("Stand");
        _endTime = GameTime.Time + sprite.GetClipLength("Stand");
    }

    public void Update()
    {
        if (sprite.AnimatorComponent.OrNull() is not { } body)
            return;
        // The parameter has started the clip, which is played only once.
        if (body.IsPlaying("Relax")) body.SetBool("Relax", false);
        if (GameTime.Time <= _endTime)
            return;
        var relaxes = Random.Shared.Next(StretchChance) == 0 && sprite.HasClip("Relax");
        if (relaxes) body.SetBool("Relax", true);
        _endTime = GameTime.Time + sprite.GetClipLength(relaxes ? "Relax" : "Stand");
    }
}
