namespace Dawnmere.Scripts.Net;

// Buffs and debuffs.
internal static partial class ServerCommands
{
    /// <summary>Buffs that change the model of a player.</summary>
    private const int ArtifactTransformation = 27, GoodsTransformation = 28;

    private static void UpdateOwnBuff(BufferData buff)
    {
        if (!CanStore(Role.BufferDataList, other => other.BufferID == buff.BufferID))
            return;
        Role.UpdateBufferData(buff, true);
        if (Scene.Leader is { } leader) ShowBuffs(leader, Role, buff);
    }

    private static void UpdateOtherBuff(OtherBufferData data)
    {
        if (ObjectsManager.FindSprite(data.RoleID) is not { } sprite)
            return;
        if (Global.Data.SystemMonsters.TryGetValue(data.RoleID, out var monster))
        {
            if (CanStore(monster.MBuff, buff => buff.BufferID == data.BufferID))
                ConfigJingYuanXiaoGuoIcon.Instance.UpdateMonsterBufferXiaoGuoType(sprite, monster,
                    new MonsterBFMini { BufferID = data.BufferID, StartTime = data.StartTime, BufferSecs = data.BufferSecs });
        }
        else if (Global.FindRoleDataByID(data.RoleID) is { } role
            && CanStore(role.BufferDataList, buff => buff.BufferID == data.BufferID))
        {
            Scene.SeverChangeOtherBuffState(data.RoleID, data.StartTime, data.BufferSecs, data.BufferID);
            if (Global.GetBufferDataByID(data.BufferID, role) is not { } buff)
                return;
            buff.BufferVal = data.BufferVal;
            ShowBuffs(sprite, role, buff);
        }
    }

    /// <summary>Whether a list of buffs has room for a new one, or already contains it.</summary>
    private static bool CanStore<T>(List<T>? buffs, Predicate<T> isSame) =>
        buffs is not { Count: >= GData.MaxObjectsOfOneKind } || buffs.Exists(isSame);

    private static void ShowBuffs(GSprite sprite, RoleData role, BufferData data)
    {
        sprite.JingMaiIDs = ConfigJingYuanXiaoGuoIcon.Instance.GetBufferXiaoGuoType(role);
        Scene.AddMingZhongDec(sprite, role);
        sprite.AddDefenseEffectBuffForUpdateSprite(data);
        if (data.BufferID is ArtifactTransformation or GoodsTransformation) GScene.ChangeBodyCode(sprite);
    }
}
