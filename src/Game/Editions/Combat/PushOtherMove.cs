namespace Dawnmere.Game;

/// <summary>Moves a character that was pushed by a charge to the next cell.</summary>
public sealed class PushOtherMove : Behaviour
{
    private GSprite? _sprite;

    /// <summary>Whether this is the last step of the push. After it the character stands still.</summary>
    public bool IsEnd { get; private set; }

    /// <summary>Target position in cm.</summary>
    public int TargetX { get; private set; }

    public int TargetY { get; private set; }

    /// <summary>ID of the character that pushes.</summary>
    public int RoleId { get; private set; }

    public void Init(GSprite sprite, int x, int y, float seconds, int pushingRole, bool isEnd)
    {
        _sprite = sprite;
        TargetX = x;
        TargetY = y;
        RoleId = pushingRole;
        IsEnd = isEnd;
        sprite.Displace(new Point(x, y), seconds);
        Enabled = true;
    }

    protected override void OnUpdate()
    {
        if (_sprite is { IsDisplaced: true })
            return;
        if (IsEnd && _sprite != null) _sprite.Action = GActions.Stand;
        Enabled = false;
    }
}
