namespace ZaVidaRideva.GameEngine.Scene;

// Whom the leader's skills are aimed at, and whom he may fight.
public partial class GScene
{
    private const int HostileRing = 31, FriendlyRing = 30, FreshSelection = 349, CountedBoss = 5, TiringBoss = 6, Elites = 1, Bosses = 2;

    private int mAttackingTargetID;
    private GSprite? LastSelectedSprite;
    private int SelectedSpriteTicks;

    /// <summary>Who has hurt the leader last, -1 for nobody.</summary>
    public int AttackingMeMonsterID { get; set; } = -1;

    /// <summary>The role that the leader's skills are aimed at, 0 for none.</summary>
    public int AttackingTargetID
    {
        get => mAttackingTargetID;
        set
        {
            if (value == mAttackingTargetID || value != 0 && value == Leader?.RoleID)
                return;
            var before = mAttackingTargetID;
            mAttackingTargetID = ObjectsManager.FindSprite(value) is { VLife: > 0 } ? value : 0;
            UpdateRing(before);
            UpdateRing(mAttackingTargetID);
        }
    }

    /// <summary>One who has just died is told once more.</summary>
    public GSprite? AttackingSprite
    {
        get
        {
            if (mAttackingTargetID == 0)
                return null;
            var sprite = ObjectsManager.FindSprite(mAttackingTargetID);
            if (sprite is not { VLife: > 0 }) AttackingTargetID = 0;
            return sprite;
        }
        set => AttackingTargetID = value?.RoleID ?? 0;
    }

    public void SetLockDeco(GSprite? sprite, bool locked) => sprite?.SetLockDecoVisible(locked ? IsFoe(sprite) ? HostileRing : FriendlyRing : 0, locked);

    /// <summary>Whom the player has chosen, and whom the leader fights, stand in a ring of light.</summary>
    private void UpdateRing(int roleID) => SetLockDeco(ObjectsManager.FindSprite(roleID), roleID == mSelectedTargetID || roleID == mAttackingTargetID);

    /// <summary>The leader looks at nobody any more.</summary>
    public bool CancelLockObject(bool cancelWatch)
    {
        SetLockDeco(AttackingSprite, false);
        if (Leader != null) Leader.LockObject = null;
        if (cancelWatch) Global.WatchSprite = null;
        LeftButtonClickOnSprite?.Invoke(this, new SpriteNotifyEventArgs { RoleID = -1, SpriteType = GSpriteTypes.Leader, ExtensionID = -1 });
        return false;
    }

    /// <summary>Whom the last click has let go: a skill that is pressed in the same moment was still meant for him.</summary>
    public GSprite? GetLastSelectedSprite()
    {
        if (LastSelectedSprite != null && EngineUtils.GetTimer() - SelectedSpriteTicks > FreshSelection) LastSelectedSprite = null;
        return Global.WatchSprite == null && Global.ViewSprite == null ? LastSelectedSprite : null;
    }

    public bool IsFoe(GSprite sprite) => Global.IsOpposition(Leader, sprite, false, Global.CurrentMapData?.PKMode ?? 0);

    /// <summary>Whether somebody may be fought; in the automatic fight the settings spare elites and bosses, and some bosses have nothing more to give.</summary>
    public bool CanAttackTargetByOption(bool isAutoFighting, GSprite? sprite, MonsterData? monsterData)
    {
        if (sprite == null)
            return false;
        if (!isAutoFighting)
            return monsterData == null || IsFoe(sprite) || ConfigMonsters.GetMonsterXmlNodeByID(monsterData.ExtensionID)?.MonsterType == (int)MonsterTypes.CaiJi;
        var settings = Global.Data.AutoFightData!;
        return !(sprite.MonsterType == MonsterTypes.Rarity && settings.GetDontAttack(Elites)) && !(sprite.MonsterType == MonsterTypes.Boss && settings.GetDontAttack(Bosses))
            && HasShare(sprite) && IsFoe(sprite);
    }

    /// <summary>False for a boss that has nothing left for this role today.</summary>
    private static bool HasShare(GSprite sprite) => sprite.SpriteType != GSpriteTypes.Monster
        || (!ConfigMonsters.GetMonsterBeLong(sprite.ExtensionID, CountedBoss) || ConfigPMDiaoLuoCiShu.Instance.CanAttackPmDiaLuoMonster(sprite.ExtensionID))
        && (!ConfigMonsters.GetMonsterBeLong(sprite.ExtensionID, TiringBoss) || ConfigActivityFatigue.Instance.CanActivityFatigueDiaLuoMonster(sprite.ExtensionID));
}
