namespace Dawnmere.Game;

/// <summary>What the leader is about in the automatic fight.</summary>
public enum AutoFightEnum
{
    AutoFightReady = 0,
    SeekGoodsPack = 1,
    PickupGoodsPack = 2,
    SeekEnemy = 3,
    AttackEnemy = 4,
}

/// <summary>One stage of the automatic fight. The scene lets the present one take a step ten times a second.</summary>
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
