namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>What the body of a villager is doing.</summary>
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

/// <summary>Lets a villager stand around, and look about now and then.</summary>
[Pending]
public sealed class NpcStateController(GSprite sprite)
{
    public GSprite Sprite { get; } = sprite;

    public bool SetState(NPCAnimState state) => true;

    public void Update()
    {
    }
}
