namespace Dawnmere.Game;

/// <summary>States of the auto-fight.</summary>
public enum AutoFightEnum
{
    AutoFightReady = 0,
    SeekGoodsPack = 1,
    PickupGoodsPack = 2,
    SeekEnemy = 3,
    AttackEnemy = 4,
}

/// <summary>One state of the auto-fight. The scene updates the current one ten times per second.</summary>
public abstract class AutoFightBaseState(GSprite leader)
{
    protected readonly GSprite mLeader = leader;
    protected readonly GScene mCurrentScene = Global.Data.GameScene!;

    public virtual void EnterState()
    {
    }

    public virtual void EnterState(GGoodsPack goodsPack)
    {
    }

    public virtual void EnterState(GSprite enemy)
    {
    }

    public virtual void Update()
    {
    }

    public virtual void ExitState() => mCurrentScene.SetAutoFightState(AutoFightEnum.AutoFightReady);
}
