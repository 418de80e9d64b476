using Dawnmere.Scripts.Home;

namespace Hotfix.Net;

// Life, levels and skills.
public static partial class PlayZone_Network
{
    private static readonly Color Experience = new(0.66f, 0.87f, 1);

    private static void HearOfGrowth()
    {
        On<MonsterRealiveData>(TCPGameServerCmds.CMD_SPR_REALIVE, static life =>
        {
            Scene.ServerRealive(life.RoleID, life.PosX, life.PosY, life.Direction, life.ToMapCode);
            if (life.RoleID == Role.RoleID) UIManager.Close(UIDefine.Die);
        });
        On<SpriteLifeManaChangeData>(TCPGameServerCmds.CMD_SPR_UPDATE_ROLEDATA, static life =>
        {
            if (life.roleID == Role.RoleID) (Role.MaxLifeV, Role.MaxMagicV, Role.LifeV, Role.MagicV) = (life.lifeV, life.magicV, life.currentLifeV, life.currentMagicV);
            if (ObjectsManager.FindSprite(life.roleID) is { } sprite) (sprite.VLifeMax, sprite.VLife) = (life.lifeV, life.currentLifeV);
        });
        On(TCPGameServerCmds.CMD_SPR_EXPCHANGE, static e =>
        {
            if (e.SVFields is { Length: >= 4 } fields) ChangeLevel(Array.ConvertAll(fields, static field => Global.SafeConvertToInt32(field)));
        });
        On<EquipPropsDataFromServer>(TCPGameServerCmds.CMD_SPR_GETATTRIB2, static sheet =>
        {
            Global.Data.CurrentRolePropFields = sheet.ToEquipPropsData_New(ExtPropIndexes.Max).PropsArry;
            Role.CombatForce = sheet.CombatForce;
            UIEventCenter.Instance.Execute(EventType.RefreshRoleAttributeUIData);
        });
        On<SCSkillLevelUp>(TCPGameServerCmds.CMD_SPR_UPSKILLLEVEL, static skill =>
        {
            if (skill.State != 0) Refuse(skill.State);
            else if (ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID) is { } row)
            {
                SkillDataMgr.UpdateSkillData(skill);
                Super.HintMainText(string.Format(Global.GetLang("学会了{0}"), Global.GetLang(row.Name)));
            }
        });
        On<NotityInfo>(TCPGameServerCmds.CMD_SPR_NOTIFYMSGNEW, static notice => Refuse(notice.InfoCode));
    }

    private static RoleData Role => Global.Data.roleData!;

    private static void ChangeLevel(int[] news)
    {
        var (id, level) = (news[0], news[2]);
        var sprite = ObjectsManager.FindSprite(id);
        var isHigher = sprite != null && level > sprite.VLevel;
        if (sprite != null) sprite.VLevel = level;
        if (isHigher) sprite!.DoMagicDecoration(LevelUp);
        if (id != Role.RoleID)
            return;
        (Role.Experience, Role.Level) = (news[1], level);
        if (news[3] > 0 && GainInfoManager.Instance is { } gains)
            Global.ShowTextForExpOrGold(Experience, Experience, $"{Global.GetLang("经验")} +{news[3]}", 0, gains.InitPosition1, 0, 0);
        if (!isHigher)
            return;
        var text = string.Format(Global.GetLang("升到{0}级！"), level);
        Super.HintMainText(text);
        ChatBox.Add($"[FFCD6B]{text}[-]");
    }

    private const int LevelUp = 72;

    /// <summary>Says why the server did not do it; a number above 0 is a message of its own.</summary>
    private static void Refuse(int reason)
    {
        Super.HideNetWaiting();
        if (reason > 0) Super.HintMainText(reason);
        else Super.HintMainText(StdErrorCode.GetErrMsg(reason, false));
    }
}
