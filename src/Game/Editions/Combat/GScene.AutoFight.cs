namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>A step of the automatic fight, for whoever has taken something.</summary>
    public void DealWithPick() => UpdateState();

    /// <summary>A step that only fights: what has fallen is left lying.</summary>
    public void ProcessAutoFight()
    {
        if (!CanAutoFight())
            return;
        if (mCurrentState is not AttackEnemyState) SetAutoFightState(AutoFightEnum.SeekEnemy);
        if (mCurrentState is SeekEnemyState seeking) seeking.Update();
        if (mCurrentState is AttackEnemyState attack) attack.Update();
    }
}
