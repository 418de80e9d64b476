namespace ZaVidaRideva.GameEngine.Scene;

// The hand attack: blow after blow at one monster. Scripts know it by these names.
public partial class GScene
{
    /// <summary>Centimetres that nobody minds to be led away.</summary>
    private const int Step = 150;

    private long? _chaseRange;

    public AutoAttack LeaderAutoAttack { get => Attack.Then; set => Attack.Then = value; }

    /// <summary>-1 for nowhere.</summary>
    public Point mAutoAttackPoint { get => Attack.Start; set => Attack.Start = value; }

    public long LastHandAttackTicks { get; set; }

    /// <summary>In cells.</summary>
    public long ZhuiJiFanWei_Monster => _chaseRange ??= ConfigSystemParam.GetSystemParamIntByName("ZhuiJiFanWei_Monster");

    /// <summary>Remembers where the leader stands when he begins to strike a monster.</summary>
    public void SetAutoAttackLeaderSelfPoint()
    {
        if (LeaderAutoAttack == AutoAttack.HandAttack && SelectedSprite is { SpriteType: GSpriteTypes.Monster or GSpriteTypes.BOSS } && Leader is { } leader) mAutoAttackPoint = leader.Coordinate;
    }

    public bool IsInAutoAttackRange(GSprite? enemy) => enemy != null && mAutoAttackPoint is { X: not -1, Y: not -1 }
        && (int)Global.GetTwoPointDistance(CellOf(mAutoAttackPoint), CellOf(enemy.Coordinate)) <= ZhuiJiFanWei_Monster;

    /// <summary>A step of the hand attack: as soon as the leader can strike again he does.</summary>
    public void AutoReleaseAttack()
    {
        if (LeaderAutoAttack == AutoAttack.None)
            return;
        LastHandAttackTicks = Global.GetCorrectLocalTime();
        if (LeaderAutoAttack == AutoAttack.HandAttack)
            LeaderAutoAttack = ImitateHandAttck.Instance.IsSelectOtherFace() ? AutoAttack.AutoAttack
                : SelectedSprite is { SpriteType: GSpriteTypes.Monster or GSpriteTypes.BOSS } foe && IsInAutoAttackRange(foe) ? AutoAttack.AutoAttackMonster : AutoAttack.None;
        else if (TunnelManager.Instance.IsLinked(Tunnels.NextSkill)) TunnelManager.Instance.UseSingle(Tunnels.NextSkill);
        else AttackChosen();
    }

    /// <summary>The plain blow gets there from where the leader stands, or with a step: great beasts have longer arms than he.</summary>
    public bool IsInReach(GSprite enemy) => FarFromLeader(enemy) <= GetSkillAttackRange(BaseSkill) + Step;

    /// <summary>A plain blow at him, whomever the player has chosen.</summary>
    public void StrikeBack(GSprite enemy)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(BaseSkill) is { } blow) Use(new Cast(blow, enemy, enemy.Coordinate, IsAimed: false) { IsDefence = true }, hint: false);
    }
}
