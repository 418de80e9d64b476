namespace Dawnmere.Game;

/// <summary>Whatever was done is done: look around anew, for goods first.</summary>
public sealed class AutoFightReadyState(GSprite leader) : AutoFightBaseState(leader)
{
    public override void EnterState() => mCurrentScene.SetAutoFightState(AutoFightEnum.SeekGoodsPack);

    public override void ExitState()
    {
    }
}
