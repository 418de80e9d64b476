namespace ZaVidaRideva.GameEngine.Scene;

// Whom the leader's skills are aimed at, and whom he may fight.
public partial class GScene
{
    private const int HostileRing = 31;
    private const int FriendlyRing = 30;
    private const int DamageRankingBoss = 5;
    private const int FatigueBoss = 6;
    private const int Elites = 1;
    private const int Bosses = 2;

    public Targeting Targets { get; }

    public AttackQueue AttackQueue { get; }

    public TelegraphZones Telegraphs { get; }

    public HitPrediction HitPrediction { get; }

    public AutoRetaliation AutoRetaliation { get; }

    public int SelectedTargetID { get => Targets.SelectedID; set => SelectedSprite = ObjectsManager.FindSprite(value); }

    public int AttackingTargetID { get => Targets.AttackedID; set => AttackingSprite = ObjectsManager.FindSprite(value); }

    /// <summary>One who has just died is told once more.</summary>
    public GSprite? AttackingSprite
    {
        get
        {
            var fought = Targets.Attacked;
            if (AttackingTargetID != 0 && fought is not { VLife: > 0 }) Targets.SetAttacked(null);
            return fought;
        }
        set => Targets.SetAttacked(value);
    }

    public GSprite? SelectedSprite { get => Targets.Selected; set => Targets.Select(value); }

    /// <summary>Panels show who has done how much to some bosses.</summary>
    internal void ShowDamageRanking(GSprite chosen)
    {
        if (chosen.SpriteType != GSpriteTypes.Monster)
            return;
        if (ConfigMonsters.GetMonsterBeLong(chosen.ExtensionID, DamageRankingBoss))
            UIEventCenter.Instance.Execute(EventType.ShangHaiPaiHangDL, true, chosen);
        else if (ConfigMonsters.GetMonsterBeLong(chosen.ExtensionID, FatigueBoss))
            UIEventCenter.Instance.Execute(EventType.LongYueBossShangHai, true, chosen);
    }

    public void SetLockDeco(GSprite? sprite, bool locked) =>
        sprite?.SetLockDecoVisible(locked ? IsFoe(sprite) ? HostileRing : FriendlyRing : 0, locked);

    /// <summary>The leader fights nobody any more.</summary>
    public bool CancelLockObject(bool cancelWatch)
    {
        AttackingSprite = null;
        if (cancelWatch) Global.WatchSprite = null;
        LeftButtonClickOnSprite?.Invoke(this,
            new SpriteNotifyEventArgs { RoleID = -1, SpriteType = GSpriteTypes.Leader, ExtensionID = -1 });
        return false;
    }

    /// <summary>Whom the last click has let go: a skill that is pressed in the same moment was still meant for him.</summary>
    public GSprite? GetLastSelectedSprite() => Global.WatchSprite == null && Global.ViewSprite == null ? Targets.JustDeselected : null;

    public bool IsFoe(GSprite sprite) => Global.IsOpposition(Leader, sprite, false, Global.CurrentMapData?.PKMode ?? 0);

    /// <summary>Whether somebody may be fought; in the automatic fight the settings spare elites and bosses, and some bosses have nothing more to give.</summary>
    public bool CanAttackTargetByOption(bool isAutoFighting, GSprite? sprite, MonsterData? monsterData)
    {
        if (sprite == null)
            return false;
        if (!isAutoFighting)
            return monsterData == null || IsFoe(sprite)
                || ConfigMonsters.GetMonsterXmlNodeByID(monsterData.ExtensionID)?.MonsterType == (int)MonsterTypes.CaiJi;
        return !(IsSpared(sprite) && !Targets.HasRing(sprite) && sprite.Opponent != Leader) && HasLootLeft(sprite) && IsFoe(sprite);
    }

    /// <summary>The settings let him begin no fight with it by himself, unless he was sent to its kind. Whom the player has chosen is fought, and whoever
    /// strikes him is struck back.</summary>
    private bool IsSpared(GSprite monster) => monster.IsGreat && monster.ExtensionID != AutoFight.TargetKind
        && Global.Data.AutoFightData!.GetDontAttack(monster.MonsterType == MonsterTypes.Rarity ? Elites : Bosses);

    /// <summary>False for a boss that has nothing left for this role today.</summary>
    private static bool HasLootLeft(GSprite sprite) => sprite.SpriteType != GSpriteTypes.Monster
        || (!ConfigMonsters.GetMonsterBeLong(sprite.ExtensionID, DamageRankingBoss)
        || ConfigPMDiaoLuoCiShu.Instance.CanAttackPmDiaLuoMonster(sprite.ExtensionID))
        && (!ConfigMonsters.GetMonsterBeLong(sprite.ExtensionID, FatigueBoss)
            || ConfigActivityFatigue.Instance.CanActivityFatigueDiaLuoMonster(sprite.ExtensionID));
}
