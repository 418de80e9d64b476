namespace ZaVidaRideva.GameEngine.Scene;

// The targets of the leader's skills, and which of them he may attack.
public partial class GScene
{
    private const int HostileRing = 31;
    private const int FriendlyRing = 30;
    private const int DamageRankingBoss = 5;
    private const int FatigueBoss = 6;
    private const int EliteSetting = 1;
    private const int BossSetting = 2;

    public Targeting Targets { get; }

    public AttackController AttackController { get; }

    public TelegraphZones Telegraphs { get; }

    public HitPrediction HitPrediction { get; }

    public AutoRetaliation AutoRetaliation { get; }

    public int SelectedTargetID { get => Targets.SelectedID; set => SelectedSprite = ObjectsManager.FindSprite(value); }

    public int AttackingTargetID { get => Targets.AttackedID; set => AttackingSprite = ObjectsManager.FindSprite(value); }

    /// <summary>The attacked enemy. Reading this property also ends the attack on a dead enemy, which is returned one last time.</summary>
    public GSprite? AttackingSprite
    {
        get
        {
            var attacked = Targets.Attacked;
            if (AttackingTargetID != 0 && attacked is not { VLife: > 0 }) Targets.SetAttacked(null);
            return attacked;
        }
        set => Targets.SetAttacked(value);
    }

    public GSprite? SelectedSprite { get => Targets.Selected; set => Targets.Select(value); }

    /// <summary>Opens the damage ranking of a boss that has one.</summary>
    internal void ShowDamageRanking(GSprite chosen)
    {
        if (chosen.SpriteType != GSpriteTypes.Monster)
            return;
        if (ConfigMonsters.GetMonsterBeLong(chosen.ExtensionID, DamageRankingBoss))
            UIEventCenter.Instance.Execute(EventType.ShangHaiPaiHangDL, true, chosen);
        else if (ConfigMonsters.GetMonsterBeLong(chosen.ExtensionID, FatigueBoss))
            UIEventCenter.Instance.Execute(EventType.LongYueBossShangHai, true, chosen);
    }

    public void SetLockDeco(GSprite? sprite, bool locked)
    {
        if (sprite == null)
            return;
        var ring = 0;
        if (locked) ring = IsEnemy(sprite) ? HostileRing : FriendlyRing;
        sprite.SetLockDecoVisible(ring, locked);
    }

    /// <summary>Ends the attack on the current target.</summary>
    public bool CancelLockObject(bool cancelWatch)
    {
        AttackingSprite = null;
        if (cancelWatch) Global.WatchSprite = null;
        LeftButtonClickOnSprite?.Invoke(this,
            new SpriteNotifyEventArgs { RoleID = -1, SpriteType = GSpriteTypes.Leader, ExtensionID = -1 });
        return false;
    }

    /// <summary>Returns the sprite that the last click has just deselected, because a skill pressed at the same moment was still meant for
    /// it.</summary>
    public GSprite? GetLastSelectedSprite() => Global.WatchSprite == null && Global.ViewSprite == null ? Targets.JustDeselected : null;

    public bool IsEnemy(GSprite sprite) => Global.IsOpposition(Leader, sprite, false, Global.CurrentMapData?.PKMode ?? 0);

    /// <summary>
    /// Whether a sprite may be attacked. In the auto-fight the settings can spare elites and bosses, and bosses without loot for the player
    /// are skipped.
    /// </summary>
    public bool CanAttackTargetByOption(bool isAutoFighting, GSprite? sprite, MonsterData? monsterData)
    {
        if (sprite == null)
            return false;
        if (!isAutoFighting)
            return monsterData == null || IsEnemy(sprite)
                || ConfigMonsters.GetMonsterXmlNodeByID(monsterData.ExtensionID)?.MonsterType == (int)MonsterTypes.CaiJi;
        var isLeftAlone = IsSpared(sprite) && !Targets.HasRing(sprite) && sprite.Opponent != Leader;
        return !isLeftAlone && HasLootLeft(sprite) && IsEnemy(sprite);
    }

    /// <summary>Whether the settings forbid the auto-fight to start with this elite or boss. They do not count if it was started for this
    /// kind. Selected monsters and attackers are fought all the same.</summary>
    private bool IsSpared(GSprite monster) => monster.IsEliteOrBoss && monster.ExtensionID != AutoFight.TargetKind
        && Global.Data.AutoFightData!.GetDontAttack(monster.MonsterType == MonsterTypes.Rarity ? EliteSetting : BossSetting);

    /// <summary>Whether the player can still get loot from this boss today. Always true for other sprites.</summary>
    private static bool HasLootLeft(GSprite sprite)
    {
        if (sprite.SpriteType != GSpriteTypes.Monster)
            return true;
        if (ConfigMonsters.GetMonsterBeLong(sprite.ExtensionID, DamageRankingBoss)
            && !ConfigPMDiaoLuoCiShu.Instance.CanAttackPmDiaLuoMonster(sprite.ExtensionID))
            return false;
        return !ConfigMonsters.GetMonsterBeLong(sprite.ExtensionID, FatigueBoss)
            || ConfigActivityFatigue.Instance.CanActivityFatigueDiaLuoMonster(sprite.ExtensionID);
    }
}
