namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    public AutoAttack mLeaderAutoAttack { get => LeaderAutoAttack; set => LeaderAutoAttack = value; }

    public void ClearAutoAttackState() => Attack.Turn(null);
}
