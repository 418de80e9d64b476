using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An effect that is shown as an icon above its target.</summary>
[ProtoContract, Table("JingMai/JingYuanXiaoGuoIcon", "Icon", Key = "XiaoGuoType")]
public sealed class JingYuanXiaoGuoIconVO : XmlRow
{
    [ProtoMember(1), ForeignKey("Buffer")] public int XiaoGuoType;
    [ProtoMember(2), ForeignKey("Goods")] public string JingYuanGoodsID = ""; // essence items with this effect, separated by commas
    [ProtoMember(3)] public string Icon = "";
    [ProtoMember(4)] public string TipBiaoTi = "";
    [ProtoMember(5)] public string TipNeiRong = "";
    [ProtoMember(6)] public string HotExtended = "";

    public HashSet<int> JingYuanGoodsIDs => field ??= EssenceCellParser.ParseGoods(JingYuanGoodsID);
}

public sealed class ListJingYuanXiaoGuoIconVO : ProtBufList<JingYuanXiaoGuoIconVO>;

internal static class EssenceCellParser
{
    /// <summary>Parses a list of item IDs. An empty cell gives an empty set.</summary>
    public static HashSet<int> ParseGoods(string cell) =>
        [.. cell.Split(',').Select(static goods => LibExt.SafeToInt32(goods, 0)).Where(static goods => goods > 0)];
}

/// <summary>Icons of effects, and which of them a player or monster shows above its head.</summary>
public sealed class ConfigJingYuanXiaoGuoIcon : ListTable<ConfigJingYuanXiaoGuoIcon, JingYuanXiaoGuoIconVO>
{
    public List<JingYuanXiaoGuoIconVO>? ListJingYuanXiaoGuoIconVOCfg => Rows;

    public Dictionary<int, JingYuanXiaoGuoIconVO> DictJingYuanXiaoGuoIconVOCfg => RowsById;

    public JingYuanXiaoGuoIconVO? GetJingYuanXiaoGuoIconVODataById(int id) => Find(id);

    /// <summary>Returns the icons of a player's active effects.</summary>
    public List<string> GetBufferXiaoGuoType(RoleData roleData) =>
        [.. (Rows ?? []).Where(row => Global.IsBufferExist(row.XiaoGuoType, roleData)).Select(static row => row.Icon)];

    /// <summary>Returns the icons of a monster's active effects.</summary>
    public List<string> GetMonsterBufferXiaoGuoType(MonsterData monsterData) => monsterData.MBuff is { Count: > 0 }
        ? [.. (Rows ?? []).Where(row => !MonsterDataBuffIsOver(row.XiaoGuoType, monsterData)).Select(static row => row.Icon)]
        : [];

    public bool MonsterDataBuffIsOver(int type, MonsterData monsterData) =>
        monsterData.MBuff is { Count: > 0 } buffs
            && (buffs.Find(buff => buff.BufferID == type) is not { } found || Global.GetCorrectLocalTime() >= EndTimeOf(found));

    /// <summary>Replaces the buff with the same ID. Returns false if the monster does not have it.</summary>
    public bool MonsterDataBufferExist(MonsterBFMini monsterBuff, MonsterData monster)
    {
        var index = monster.MBuff?.FindIndex(buff => buff.BufferID == monsterBuff.BufferID) ?? -1;
        if (index >= 0)
            monster.MBuff![index] = monsterBuff;
        return index >= 0;
    }

    public void RemoveMonsterDataBuffer(int bufferID, MonsterData monster) => monster.MBuff?.RemoveAll(buff => buff.BufferID == bufferID);

    /// <summary>Applies a buff update from the server: starts, extends or ends the buff.</summary>
    public void UpdateMonsterBufferXiaoGuoType(GSprite monster, MonsterData monsterData, MonsterBFMini bufferData)
    {
        monsterData.MBuff ??= [];
        if (!MonsterDataBufferExist(bufferData, monsterData))
            monsterData.MBuff.Add(bufferData);
        if (Global.GetCorrectLocalTime() >= EndTimeOf(bufferData))
        {
            RemoveMonsterDataBuffer(bufferData.BufferID, monsterData);
            monster.StatusEffects.End(bufferData.BufferID);
        }
        else
            monster.AddBuff(bufferData.BufferID, EndTimeOf(bufferData));
        ShowIcons(monster, monsterData);
    }

    /// <summary>Removes an expired buff from a monster.</summary>
    public void RemoveMonsterBufferXiaoGuoType(GSprite otherRole, int buffCode)
    {
        if (otherRole.JingMaiIDs.Count == 0 || !Global.Data.SystemMonsters.TryGetValue(otherRole.RoleID, out var monster))
            return;
        if (RowsById.ContainsKey(buffCode))
            RemoveMonsterDataBuffer(buffCode, monster);
        ShowIcons(otherRole, monster);
    }

    /// <summary>Removes duplicate icons and sorts them by effect type.</summary>
    public void SortList(GSprite sprite) => sprite.JingMaiIDs =
        [.. sprite.JingMaiIDs.Distinct()
            .OrderBy(icon => (Rows ?? []).Where(row => row.Icon == icon).Select(static row => row.XiaoGuoType).DefaultIfEmpty(int.MaxValue)
                .Min())];

    public JingYuanXiaoGuoIconVO? GetByGoodsID(int goodsID) =>
        goodsID < 1 ? null : Rows?.Find(row => row.JingYuanGoodsIDs.Contains(goodsID));

    /// <summary>Returns the icon for the essence of a skill, or "" if it has none.</summary>
    public string GetIcon(int skillID) => GetByGoodsID(ConfigMagicsLevel.GetMagicsLevelVOBySkillId(skillID)?.SSGoods ?? 0)?.Icon ?? "";

    public bool IsShowBorder(int skillID) => ConfigMagicsLevel.GetMagicsLevelVOBySkillId(skillID)?.SSGoods > 0;

    /// <summary>Updates the icons from the remaining buffs, because several effects can share one icon.</summary>
    private void ShowIcons(GSprite sprite, MonsterData monster)
    {
        sprite.JingMaiIDs = GetMonsterBufferXiaoGuoType(monster);
        SortList(sprite);
        MonsterInfoManager.Instance.UpdateSkillBuffer(sprite);
    }

    private static long EndTimeOf(MonsterBFMini buff) => buff.StartTime + buff.BufferSecs * 1000L;
}
