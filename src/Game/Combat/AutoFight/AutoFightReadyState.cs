namespace Dawnmere.Game;

/// <summary>Starts the next round of the auto-fight, with loot first.</summary>
public sealed class AutoFightReadyState(GSprite leader) : AutoFightBaseState(leader)
{
    public override void EnterState() => mCurrentScene.SetAutoFightState(AutoFightEnum.SeekGoodsPack);

    public override void ExitState()
    {
    }
}
