namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Stands. A monster that is still on its way walks on.</summary>
public sealed class MonsterStandState(GSprite sprite) : SpriteStateBase(sprite)
{
    public override SpriteAnimState State => SpriteAnimState.Stand;

    public override void EnterState()
    {
        Body.SetBool("Stand", true);
        Body.SetBool("Walk", false);
    }

    public override void Update()
    {
        if (StoryBoard.FindStoryBoard(mSprite.RoleID) is { NoAction: false }) mSprite.Action = GActions.Walk;
    }

    public override void ExitState() => Body.SetBool("Stand", false);
}

public sealed class MonsterWalkState(GSprite sprite) : SpriteStateBase(sprite)
{
    public override SpriteAnimState State => SpriteAnimState.Walk;

    public override void EnterState()
    {
        Body.Speed = mSprite.StepSpeed;
        Body.SetBool("Stand", false);
        Body.SetBool("Walk", true);
    }

    public override void Update() => Body.Speed = mSprite.StepSpeed;

    public override void ExitState() => Body.SetBool("Walk", false);
}

/// <summary>Dies, and stays on the ground.</summary>
public sealed class MonsterDeathState(GSprite sprite) : SpriteStateBase(sprite)
{
    public override SpriteAnimState State => SpriteAnimState.Death;

    public override void EnterState()
    {
        Body.SetBool("Walk", false);
        Body.SetBool("Die", true);
        mSprite.PlayMonsterDieSound();
    }

    public override void ExitState() => Body.SetBool("Die", false);
}

/// <summary>Sleeps until another state is requested.</summary>
public sealed class MonsterSleepState(GSprite sprite) : SpriteStateBase(sprite)
{
    public override SpriteAnimState State => SpriteAnimState.Sleep;

    public override void EnterState()
    {
        if (!mSprite.HasClip("Sleep"))
        {
            OBDebug.Log("沉睡苏醒怪美术动画命名不对!:Sleep");
            return;
        }
        Body.SetBool("WakeUp", false);
        Body.SetBool("Sleep", false);
        Body.Play("Sleep", 1);
    }

    public override void ExitState() => Body.SetBool("Sleep", false);
}

/// <summary>Grows or shrinks, and then stands.</summary>
public abstract class MonsterResizeState(GSprite sprite, string clip) : SpriteStateBase(sprite)
{
    private double _animEndTime;

    public override void EnterState()
    {
        if (!mSprite.HasClip(clip))
        {
            OBDebug.Log("沉睡苏醒怪美术动画命名不对!" + clip);
            return;
        }
        Body.SetBool("Stand", false);
        Body.SetBool("Walk", false);
        Body.SetBool(clip, true);
        Body.Play(clip);
        _animEndTime = GameTime.Time + mSprite.GetClipLength(clip) - EndTolerance;
    }

    public override void Update()
    {
        if (GameTime.Time >= _animEndTime) mSprite.Action = GActions.Stand;
    }

    public override void ExitState() => Body.SetBool(clip, false);
}

public sealed class MonsterSitDownState(GSprite sprite) : MonsterResizeState(sprite, "shrink")
{
    public override SpriteAnimState State => SpriteAnimState.SitDown;
}

public sealed class MonsterStandUpState(GSprite sprite) : MonsterResizeState(sprite, "grow")
{
    public override SpriteAnimState State => SpriteAnimState.StandUp;
}
