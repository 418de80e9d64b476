namespace Dawnmere.Game;

/// <summary>Carries somebody who stood in the way of a charge to the next cell.</summary>
public sealed class PushOtherMove : ForcedMove
{
    private bool _isEnd;

    /// <summary>The role that pushes.</summary>
    public int RoleId { get; private set; }

    /// <param name="isEnd">He stands when he is there.</param>
    public void Init(GSprite sprite, int x, int y, float seconds, int pushingRole, bool isEnd)
    {
        // A push that still runs ends at once.
        if (Enabled && Sprite == sprite) sprite.Coordinate = Goal;
        (RoleId, _isEnd) = (pushingRole, isEnd);
        Carry(sprite, new Point(x, y), seconds);
    }

    protected override void OnUpdate()
    {
        if (Sprite is { } sprite && !Advance(sprite))
            return;
        if (_isEnd && Sprite != null) Sprite.Action = GActions.Stand;
        Enabled = false;
    }
}
