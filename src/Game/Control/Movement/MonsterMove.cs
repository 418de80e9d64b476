using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Moves a monster by a charge. Until the charge ends, the monster does nothing else.</summary>
public sealed class MonsterMove : Behaviour
{
    private GSprite? _monster;
    private Quaternion _facing;

    /// <summary>All times in ms. The action ends <paramref name="actionEndTime"/> after the delay.</summary>
    public void Init(GSprite sprite, int targetX, int targetY, int duration, int delayTime, int actionEndTime)
    {
        _monster = sprite;
        _facing = sprite.Rotation;
        sprite.Displace(new Point(targetX, targetY), duration / 1000f, delayTime / 1000f);
        Enabled = sprite.LockSpriteChangeAction = true;
        CancelAllCalls();
        CallLater(ResetAction, (delayTime + actionEndTime) / 1000f);
    }

    /// <summary>Keeps the monster's rotation during the charge, because the server already sends its next aim. If the target has run away,
    /// the monster then follows it on foot instead of gliding in its attack pose.</summary>
    protected override void OnUpdate()
    {
        if (_monster!.IsDisplaced) _monster.TurnTo(_facing);
        else if (StoryBoard.ContainStoryBoard(_monster.RoleID)) ResetAction();
    }

    protected override void OnDisabled()
    {
        CancelAllCalls();
        if (_monster != null) _monster.LockSpriteChangeAction = false;
    }

    private void ResetAction()
    {
        Enabled = false;
        _monster!.Action = GActions.Stand;
    }
}
