namespace Dawnmere.Game;

/// <summary>Carries somebody who stood in the way of a charge to the next cell.</summary>
public sealed class PushOtherMove : Behaviour
{
    private GSprite? _sprite;

    /// <summary>He stands when he is there.</summary>
    public bool IsEnd { get; private set; }

    /// <summary>Where he is carried, in centimetres.</summary>
    public int TargetX { get; private set; }

    public int TargetY { get; private set; }

    /// <summary>The role that pushes.</summary>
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
