namespace Dawnmere.Scripts.Net;

// What works on somebody for a time.
internal static partial class Commands
{
    /// <summary>Buffs that turn a role into somebody else.</summary>
    private const int ArtifactTransformation = 27, GoodsTransformation = 28;

    private static void UpdateOwnBuff(BufferData buff)
    {
        Role.UpdateBufferData(buff, true);
        if (Scene.Leader is { } leader) ShowBuffs(leader, Role, buff);
    }

    private static void UpdateOtherBuff(OtherBufferData news)
    {
        if (ObjectsManager.FindSprite(news.RoleID) is not { } sprite)
            return;
        if (Global.Data.SystemMonsters.TryGetValue(news.RoleID, out var monster))
            ConfigJingYuanXiaoGuoIcon.Instance.UpdateMonsterBufferXiaoGuoType(sprite, monster,
                new MonsterBFMini { BufferID = news.BufferID, StartTime = news.StartTime, BufferSecs = news.BufferSecs });
        else if (Global.FindRoleDataByID(news.RoleID) is { } role)
        {
            Scene.SeverChangeOtherBuffState(news.RoleID, news.StartTime, news.BufferSecs, news.BufferID);
            if (Global.GetBufferDataByID(news.BufferID, role) is not { } buff)
                return;
            buff.BufferVal = news.BufferVal;
            ShowBuffs(sprite, role, buff);
        }
    }

    private static void ShowBuffs(GSprite sprite, RoleData role, BufferData news)
    {
        sprite.JingMaiIDs = ConfigJingYuanXiaoGuoIcon.Instance.GetBufferXiaoGuoType(role);
        Scene.AddMingZhongDec(sprite, role);
        sprite.AddDefenseEffectBuffForUpdateSprite(news);
        if (news.BufferID is ArtifactTransformation or GoodsTransformation) GScene.ChangeBodyCode(sprite);
    }
}
