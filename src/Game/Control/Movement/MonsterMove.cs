using System.Numerics;

namespace Dawnmere.Game;

/// <summary>On a monster that dashes: until it has done so, it does nothing else.</summary>
public sealed class MonsterMove : Behaviour
{
    private GSprite? _monster;
    private Quaternion _ahead;

    /// <summary>All times in milliseconds; the action ends so long after the delay.</summary>
    public void Init(GSprite sprite, int targetX, int targetY, int duration, int delayTime, int actionEndTime)
    {
        (_monster, _ahead) = (sprite, sprite.Rotation);
        sprite.Displace(new Point(targetX, targetY), duration / 1000f, delayTime / 1000f);
        Enabled = sprite.LockSpriteChangeAction = true;
        CancelAllCalls();
        CallLater(ResetAction, (delayTime + actionEndTime) / 1000f);
    }

    /// <summary>It looks where it dashes: the server tells its next aim while its body is still on the way. Whom it has missed may run: from where it
    /// lands it goes after him on its feet, and does not glide in the pose of its blow.</summary>
    protected override void OnUpdate()
    {
        if (_monster!.IsDisplaced) _monster.TurnTo(_ahead);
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
