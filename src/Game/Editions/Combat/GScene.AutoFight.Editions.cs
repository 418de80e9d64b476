namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>One auto-fight step, after something was picked up.</summary>
    public void DealWithPick() => UpdateState();

    /// <summary>One auto-fight step that only fights and leaves loot on the ground.</summary>
    public void ProcessAutoFight()
    {
        if (!CanAutoFight())
            return;
        if (mCurrentState is not AttackEnemyState) SetAutoFightState(AutoFightEnum.SeekEnemy);
        if (mCurrentState is SeekEnemyState seeking) seeking.Update();
        if (mCurrentState is AttackEnemyState attack) attack.Update();
    }
}
