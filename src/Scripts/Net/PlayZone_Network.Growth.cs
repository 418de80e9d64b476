using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.News;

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
            Scene.ServerUpdateRoleData(life.roleID, life.lifeV, life.magicV, life.currentLifeV, life.currentMagicV));
        On(TCPGameServerCmds.CMD_SPR_EXPCHANGE, static e =>
        {
            if (e.SVFields is { Length: >= 4 } fields) ChangeLevel(Array.ConvertAll(fields, static field => Global.SafeConvertToInt32(field)));
        });
        On<EquipPropsDataFromServer>(TCPGameServerCmds.CMD_SPR_GETATTRIB2, static sheet =>
        {
            var (before, now) = (Global.Data.CurrentRolePropFields, sheet.ToEquipPropsData_New(ExtPropIndexes.Max).PropsArry);
            Global.Data.CurrentRolePropFields = now;
            if (!WorkWindows.AnyOpen && ValuesPart.Compare(before, now, Role.Occupation) is { Length: > 0 } changes) UIEventCenter.Instance.Execute(EventType.AttrHint, changes);
            Role.CombatForce = sheet.CombatForce;
            UIEventCenter.Instance.Execute(EventType.RefreshRoleAttributeUIData);
        });
        On<SCSkillLevelUp>(TCPGameServerCmds.CMD_SPR_UPSKILLLEVEL, static skill =>
        {
            if (skill.State != 0) Refuse(skill.State);
            else if (ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID) is { } row)
            {
                SkillDataMgr.UpdateSkillData(skill);
                UIEventCenter.Instance.Execute(EventType.PlayerSkillInfoChanged);
                Super.HintMainText(string.Format(Global.GetLang("学会了{0}"), Global.GetLang(row.Name)));
            }
        });
        On<NotityInfo>(TCPGameServerCmds.CMD_SPR_NOTIFYMSGNEW, static notice => Refuse(notice.InfoCode));
    }

    private static RoleData Role => Global.Data.roleData!;

    private static void ChangeLevel(int[] news)
    {
        var (id, level) = (news[0], news[2]);
        if (id != Role.RoleID)
        {
            // Everybody sees it.
            if (ObjectsManager.FindSprite(id) is { VLife: > 0 } other && level > other.VLevel) other.AddUpLevelEffect();
            Scene.NotifyOtherLevelUpSprite(id, 0, level);
            return;
        }
        var before = Role.Level;
        Scene.ServerExpChange(id, news[1], level, news[3], 1, 0, static text =>
        {
            if (GainInfoManager.Instance is { } gains) Global.ShowTextForExpOrGold(Experience, Experience, text, 0, gains.InitPosition1, 0, 0);
        });
        if (level <= before)
            return;
        ChatLog.Tell(string.Format(Global.GetLang("升到{0}级！"), level));
        PlatSDKMgr.UserUpLevelCallBack(level, before, Role.ChangeLifeCount, Role.ChangeLifeCount);
    }

    /// <summary>Says why the server did not do it; a number above 0 is a message of its own.</summary>
    private static void Refuse(int reason)
    {
        Super.HideNetWaiting();
        if (reason > 0) Super.HintMainText(reason);
        else Super.HintMainText(StdErrorCode.GetErrMsg(reason, false));
    }
}
