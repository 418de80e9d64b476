namespace Hotfix.Net;

// What works on somebody for a time, and whom he is ready to fight.
public static partial class PlayZone_Network
{
    /// <summary>Buffs that turn a role into somebody else.</summary>
    private const int ByArtifact = 27, ByGoods = 28;

    private static void HearOfStates()
    {
        On<BufferData>(TCPGameServerCmds.CMD_SPR_BUFFERDATA, static buff =>
        {
            Role.UpdateBufferData(buff, true);
            if (Scene.Leader is { } leader) ShowBuffs(leader, Role, buff);
        });
        On<OtherBufferData>(TCPGameServerCmds.CMD_SPR_NOTIFYOTHERBUFFERDATA, static news =>
        {
            if (ObjectsManager.FindSprite(news.RoleID) is not { } sprite)
                return;
            if (Global.Data.SystemMonsters.TryGetValue(news.RoleID, out var monster))
                ConfigJingYuanXiaoGuoIcon.Instance.UpdateMonsterBufferXiaoGuoType(sprite, monster, new MonsterBFMini { BufferID = news.BufferID, StartTime = news.StartTime, BufferSecs = news.BufferSecs });
            else if (Global.FindRoleDataByID(news.RoleID) is { } role)
            {
                Scene.SeverChangeOtherBuffState(news.RoleID, news.StartTime, news.BufferSecs, news.BufferID);
                if (Global.GetBufferDataByID(news.BufferID, role) is not { } buff)
                    return;
                buff.BufferVal = news.BufferVal;
                ShowBuffs(sprite, role, buff);
            }
        });
        On(TCPGameServerCmds.CMD_SPR_CHGPKMODE, static e =>
        {
            if (e.SVFields is [var role, var mode, ..]) Scene.ServerChangePKMode(ConvertExt.SafeConvertToInt32(role), ConvertExt.SafeConvertToInt32(mode));
        });
    }

    private static void ShowBuffs(GSprite sprite, RoleData role, BufferData news)
    {
        sprite.JingMaiIDs = ConfigJingYuanXiaoGuoIcon.Instance.GetBufferXiaoGuoType(role);
        Scene.AddMingZhongDec(sprite, role);
        sprite.AddDefenseEffectBuffForUpdateSprite(news);
        if (news.BufferID is ByArtifact or ByGoods) GScene.ChangeBodyCode(sprite);
    }
}
