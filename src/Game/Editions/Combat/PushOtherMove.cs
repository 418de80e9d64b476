namespace Dawnmere.Game;

/// <summary>Carries somebody who stood in the way of a charge to the next cell.</summary>
public sealed class PushOtherMove : ForcedMove
{
    /// <summary>He stands when he is there.</summary>
    public bool IsEnd { get; private set; }

    /// <summary>Where he is carried, in centimetres.</summary>
    public int TargetX => Goal.X;

    public int TargetY => Goal.Y;

    /// <summary>The role that pushes.</summary>
    public int RoleId { get; private set; }

    public void Init(GSprite sprite, int x, int y, float seconds, int pushingRole, bool isEnd)
    {
        // A push that still runs ends at once.
        if (Enabled && Sprite == sprite) sprite.Coordinate = Goal;
        (RoleId, IsEnd) = (pushingRole, isEnd);
        Carry(sprite, new Point(x, y), seconds);
    }

    protected override void OnUpdate()
    {
        if (Sprite is { } sprite && !Advance(sprite))
            return;
        if (IsEnd && Sprite != null) Sprite.Action = GActions.Stand;
        Enabled = false;
    }
}
