using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An effect that shows as an icon over whom it has befallen.</summary>
[ProtoContract, Table("JingMai/JingYuanXiaoGuoIcon", "Icon", Key = "XiaoGuoType")]
public sealed class JingYuanXiaoGuoIconVO : XmlRow
{
    [ProtoMember(1), ForeignKey("Buffer")] public int XiaoGuoType;
    [ProtoMember(2), ForeignKey("Goods")] public string JingYuanGoodsID = ""; // essences that bring it, joined by commas
    [ProtoMember(3)] public string Icon = "";
    [ProtoMember(4)] public string TipBiaoTi = "";
    [ProtoMember(5)] public string TipNeiRong = "";
    [ProtoMember(6)] public string HotExtended = "";

    public HashSet<int> JingYuanGoodsIDs => field ??= EssenceCells.Goods(JingYuanGoodsID);
}

/// <summary>The list file of <see cref="JingYuanXiaoGuoIconVO"/>.</summary>
public sealed class ListJingYuanXiaoGuoIconVO : ProtBufList<JingYuanXiaoGuoIconVO>;

/// <summary>The icons of effects, and which of them float over a role or a monster.</summary>
public sealed class ConfigJingYuanXiaoGuoIcon : ListTable<ConfigJingYuanXiaoGuoIcon, JingYuanXiaoGuoIconVO>
{
    public List<JingYuanXiaoGuoIconVO>? ListJingYuanXiaoGuoIconVOCfg => Rows;

    public Dictionary<int, JingYuanXiaoGuoIconVO> DictJingYuanXiaoGuoIconVOCfg => RowsById;

    public JingYuanXiaoGuoIconVO? GetJingYuanXiaoGuoIconVODataById(int id) => Find(id);

    /// <summary>The icons of a role.</summary>
    public List<string> GetBufferXiaoGuoType(RoleData roleData) =>
        [.. (Rows ?? []).Where(row => Global.IsBufferExist(row.XiaoGuoType, roleData)).Select(static row => row.Icon)];

    /// <summary>The icons of a monster.</summary>
    public List<string> GetMonsterBufferXiaoGuoType(MonsterData monsterData) => monsterData.MBuff is { Count: > 0 }
        ? [.. (Rows ?? []).Where(row => !MonsterDataBuffIsOver(row.XiaoGuoType, monsterData)).Select(static row => row.Icon)]
        : [];

    public bool MonsterDataBuffIsOver(int type, MonsterData monsterData) =>
        monsterData.MBuff is { Count: > 0 } buffs && (buffs.Find(buff => buff.BufferID == type) is not { } found || Global.GetCorrectLocalTime() >= EndOf(found));

    /// <summary>Takes the place of the same buff; false when the monster did not have it.</summary>
    public bool MonsterDataBufferExist(MonsterBFMini monsterBuff, MonsterData monster)
    {
        var place = monster.MBuff?.FindIndex(buff => buff.BufferID == monsterBuff.BufferID) ?? -1;
        if (place >= 0)
            monster.MBuff![place] = monsterBuff;
        return place >= 0;
    }

    public void RemoveMonsterDataBuffer(int bufferID, MonsterData monster) => monster.MBuff?.RemoveAll(buff => buff.BufferID == bufferID);

    /// <summary>The server tells that a buff begins or goes on.</summary>
    public void UpdateMonsterBufferXiaoGuoType(GSprite monster, MonsterData monsterData, MonsterBFMini bufferData)
    {
        monsterData.MBuff ??= [];
        if (!MonsterDataBufferExist(bufferData, monsterData))
            monsterData.MBuff.Add(bufferData);
        if (Global.GetCorrectLocalTime() >= EndOf(bufferData))
        {
            RemoveMonsterDataBuffer(bufferData.BufferID, monsterData);
            monster.StatusEffects.End(bufferData.BufferID);
        }
        else
            monster.AddBuff(bufferData.BufferID, EndOf(bufferData));
        ShowIcons(monster, monsterData);
    }

    /// <summary>A buff of a monster has run out.</summary>
    public void RemoveMonsterBufferXiaoGuoType(GSprite otherRole, int buffCode)
    {
        if (otherRole.JingMaiIDs.Count == 0 || !Global.Data.SystemMonsters.TryGetValue(otherRole.RoleID, out var monster))
            return;
        if (RowsById.ContainsKey(buffCode))
            RemoveMonsterDataBuffer(buffCode, monster);
        ShowIcons(otherRole, monster);
    }

    /// <summary>Each icon once, in the order of the effects.</summary>
    public void SortList(GSprite sprite) => sprite.JingMaiIDs =
        [.. sprite.JingMaiIDs.Distinct().OrderBy(icon => (Rows ?? []).Where(row => row.Icon == icon).Select(static row => row.XiaoGuoType).DefaultIfEmpty(int.MaxValue).Min())];

    public JingYuanXiaoGuoIconVO? GetByGoodsID(int goodsID) => goodsID < 1 ? null : Rows?.Find(row => row.JingYuanGoodsIDs.Contains(goodsID));

    /// <summary>The icon of what a skill's essence brings, "" for none.</summary>
    public string GetIcon(int skillID) => GetByGoodsID(ConfigMagicsLevel.GetMagicsLevelVOBySkillId(skillID)?.SSGoods ?? 0)?.Icon ?? "";

    public bool IsShowBorder(int skillID) => ConfigMagicsLevel.GetMagicsLevelVOBySkillId(skillID)?.SSGoods > 0;

    /// <summary>An icon stays as long as any of the effects that share it.</summary>
    private void ShowIcons(GSprite sprite, MonsterData monster)
    {
        sprite.JingMaiIDs = GetMonsterBufferXiaoGuoType(monster);
        SortList(sprite);
        MonsterInfoManager.Instance.UpdateSkillBuffer(sprite);
    }

    private static long EndOf(MonsterBFMini buff) => buff.StartTime + buff.BufferSecs * 1000L;
}
