namespace ZaVidaRideva.GameEngine.Scene;

/// <summary>A monster that is about to appear on the map.</summary>
public sealed record BurstMonsterItem(MonsterData MonsterData, double X, double Y, double Direction);

// Creates monsters from the server's data, and handles their movement, names and death.
public partial class GScene
{
    private const string AsleepTag = "0", AwakeTag = "1", DefaultMonsterColor = "BB1F20";

    /// <summary>Places a monster on the map.</summary>
    public void ToLoadMonster(MonsterData monsterData, double x, double y, double direction)
    {
        if (!EnableChangMap || monsterData.LifeV <= 0)
            return;
        ChangedExtensionID(monsterData);
        AddListMonster(new BurstMonsterItem(monsterData, x, y, direction));
    }

    /// <summary>Sets the table id of a monster that sleeps or has changed its shape, because both have rows of their own.</summary>
    public static void ChangedExtensionID(MonsterData? monsterData)
    {
        if (monsterData?.Tag == null || ConfigMonsters.GetMonsterXmlNodeByID(monsterData.ExtensionID) is not { } row)
            return;
        if (row.MonsterType == (int)MonsterTypes.SV_ShenShou)
            monsterData.ExtensionID = ConfigSystemParam.GetShenShouID(ConfigSystemParam.GetSystemParamByName("SSBianShen")
                ?? "", monsterData.ShenShouStatus, monsterData.ExtensionID);
        if (monsterData.Tag switch { AsleepTag => row.Sleep, AwakeTag => row.WakeUp, _ => 0 } is >= 1 and var other)
            monsterData.ExtensionID = other;
    }

    /// <summary>Creates the sprite of a monster, unless a living one exists. Its body is loaded later.</summary>
    public void AddListMonster(BurstMonsterItem burstMonsterItem)
    {
        var record = burstMonsterItem.MonsterData;
        if (record.LifeV == 0)
            return;
        if (ConfigMonsters.GetMonsterXmlNodeByID(record.ExtensionID) is not { } row)
        {
            OBDebug.Log($"monsterVO is null : id = {record.ExtensionID}");
            return;
        }
        if (ObjectsManager.FindSprite(record.RoleID) is { } before)
        {
            if (!before.IsDeath && before.VLife > 0 || record.LifeV < 1)
                return;
            // A dead monster does not get up. A new sprite takes its place.
            OBDebug.Log("奇怪逻辑导致出错");
            Global.RemoveObject(before, true);
        }
        var sprite = LoadMonster(record, burstMonsterItem.X, burstMonsterItem.Y, burstMonsterItem.Direction)!;
        if (sprite.VLife <= 0)
        {
            if (!HasScriptedLife(record)) sprite.VLife = HasMinimalLife(row) ? 1 : record.MaxLifeV;
            record.LifeV = record.MaxLifeV;
        }
        if (Global.CurrentSceneUIClass == SceneUIClasses.ShuiJingHuanJing) ShowPackUpHanderAraoundCaiJi();
        CanQiangBossBelong();
        AddWaitingLoadMonster(sprite);
    }

    public GSprite? LoadMonster(MonsterData? monsterData, double x, double y, double direction)
    {
        if (monsterData == null || ConfigMonsters.GetMonsterXmlNodeByID(monsterData.ExtensionID) is not { } row)
            return null;
        var kind = (MonsterTypes)row.MonsterType;
        var sprite = new GSprite
        {
            MonsterType = kind,
            SpriteType = GSpriteTypes.Monster,
            MasterRoleID = monsterData.MasterRoleID,
            DeadTime = monsterData.SurvivalTick,
            TagType = monsterData.Tag,
            MonsterFashion = row.Fashion,
            MonsterNameHeight = row.Height,
            MonsterNameColor = row.NameColor.Length > 0 ? row.NameColor
                : MonsterInfoManager.IsGatherable((MonsterTypes)row.MonsterType) ? Colors.HUDNPCName : DefaultMonsterColor,
            Hudun = monsterData.Hudun,
            NextHudunFullTick = monsterData.NextHudunFullTick,
            HudunMax = row.Moonforce,
            FixedDirection = Math.Max(0, row.ConstDir),
            IsFixedDirection = row.ConstDir >= 0,
        };
        UpdateGatherCount(sprite);
        sprite.MonsterName = NameOf(sprite, row);
        sprite.CoordinateChanged += UpdateMonsterEvent;
        sprite.SpriteChangeAction += ProcessMonsterChangeAction;
        sprite.SpriteDead += ProcessMonsterDead;
        LoadSprite(sprite, monsterData.RoleID, row.Sex, $"Role_{monsterData.RoleID}", sname: monsterData.RoleName.Length > 0
            ? monsterData.RoleName : row.SName,
            extensionID: monsterData.ExtensionID, snameColor: ColorSL.FromArgb(255, 255, 128, 0), life: monsterData.LifeV,
            pkMode: (int)GPKModes.Whole,
            coordinate: new Point((int)x, (int)y), direction: (int)direction, factionID: 1);
        sprite.VLevel = row.Level;
        sprite.VLifeMax = HasScriptedLife(monsterData) ? GlobalConst.EMoLingZhuMaxLife : HasMinimalLife(row) ? 1 : monsterData.MaxLifeV;
        sprite.HangHuiID = monsterData.OwnFaction;
        sprite.MoveOnGrid();
        sprite.MonsterStart();
        AddHunMiDec(sprite, monsterData.FaintStart, monsterData.FaintSeconds);
        AddZhongDuStatusToMonster(sprite, monsterData);
        sprite.ManageMonsterHuDunEffect(false);
        if (Leader != null && Leader.RoleID == monsterData.MasterRoleID) CallMonsterID = monsterData.RoleID;
        return sprite;
    }

    /// <summary>Removes a monster from the map, but keeps its data, because it returns in another shape.</summary>
    public void RemoveMonster(int monsterID) => Global.RemoveObject(ObjectsManager.FindSprite(monsterID), true);

    public void UpdateMonsterEvent(GSprite monster)
    {
        if (!EnableChangMap || !monster.Load3DResOK)
            return;
        // A monster that was hit on its way walks on.
        if (monster.Action == GActions.Stand && StoryBoard.FindStoryBoard(monster.RoleID) is { NoAction: false })
            monster.Action = GActions.Walk;
        monster.MoveOnGrid();
    }

    public static void ProcessMonsterChangeAction(object? sender, SpriteChangeActionEventArgs e) =>
        ((GSprite)sender!).Action = GActions.Stand;

    private void ProcessMonsterDead(object? sender, EventArgs e)
    {
        var monster = (GSprite)sender!;
        NotifyDead(monster);
        if (!Global.Data.SystemMonsters.TryGetValue(monster.RoleID, out var record))
            return;
        record.ZhongDuStart = 0;
        record.ZhongDuSeconds = 0;
        ResetShenShouExists(monster);
    }

    /// <summary>Called when a monster has died. If it was the leader's summoned monster, he may summon another one.</summary>
    public void ResetShenShouExists(GSprite monster)
    {
        if (Global.Data.SystemMonsters.GetValueOrDefault(monster.RoleID)?.MasterRoleID == Leader?.RoleID) CallMonsterID = 0;
    }

    /// <summary>Updates all names after a change of the language. Names that the server has sent stay the same.</summary>
    internal void RenameMonsters()
    {
        foreach (var monster in ObjectsManager.SpriteList.Values)
            if (monster.SpriteType == GSpriteTypes.Monster
                && !MonsterInfoManager.HasServerName(monster.MonsterType)
                && (monster.NameOnlyPlate == null || !MonsterInfoManager.IsReplaceRoleName(monster.MonsterType))
                && ConfigMonsters.GetMonsterXmlNodeByID(monster.ExtensionID) is { } row)
            {
                UpdateGatherCount(monster);
                monster.Rename(NameOf(monster, row));
            }
    }

    private static string NameOf(GSprite monster, MonsterVO row)
    {
        var name = Global.GetLang(row.SName);
        if (row.ShowLevel.Length > 0) name += StrExt.Format(Global.GetLang(row.ShowLevel), row.Level);
        return monster is { MonsterType: MonsterTypes.CaiJiByTime, GatherCount: > 1 } ? $"{name}({monster.GatherCount})" : name;
    }

    /// <summary>Reads from the tag of a plant how many times it can still be gathered.</summary>
    private static void UpdateGatherCount(GSprite monster)
    {
        if (monster.MonsterType == MonsterTypes.CaiJiByTime && monster.TagType.Split(':') is [var all, var used, ..])
            monster.GatherCount = ConvertExt.SafeConvertToInt32(all) - ConvertExt.SafeConvertToInt32(used);
    }

    /// <summary>Whether the scripts define the maximum life of this monster.</summary>
    private static bool HasScriptedLife(MonsterData monster) =>
        GlobalConst.EMoLingZhuMaxLife >= 1 && monster.ExtensionID == GlobalConst.EMoLingZhuMonsterId;

    private static bool HasMinimalLife(MonsterVO row) => row is { MonsterType: (int)MonsterTypes.DSPetMonster, MaxLife: < 1 };
}
