using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;

namespace Dawnmere.Scripts.Net;

// Life, levels and skills.
internal static partial class Commands
{
    /// <summary>Above the windows.</summary>
    private const int SkillUpHeight = 272;

    private static readonly Color ExperienceColour = new(0.82f, 0.94f, 1);

    private static void Revive(MonsterRealiveData life)
    {
        Scene.ServerRealive(life.RoleID, life.PosX, life.PosY, life.Direction, life.ToMapCode);
        if (life.RoleID == Role.RoleID) UIManager.Close(UIDefine.Die);
    }

    private static void UpdateStats(EquipPropsDataFromServer sheet)
    {
        var before = Global.Data.CurrentRolePropFields;
        var now = sheet.ToEquipPropsData_New(ExtPropIndexes.Max).PropsArry;
        Global.Data.CurrentRolePropFields = now;
        if (!WindowDock.AnyOpen && StatChangesPart.DescribeChanges(before, now, Role.Occupation) is { Length: > 0 } changes) UIEventCenter.Instance.Execute(EventType.AttrHint, changes);
        Role.CombatForce = sheet.CombatForce;
        UIEventCenter.Instance.Execute(EventType.RefreshRoleAttributeUIData);
    }

    private static void OnSkillLearned(SCSkillLevelUp skill)
    {
        if (skill.State != 0) ShowError(skill.State);
        else if (ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID) is { } row)
        {
            SkillDataMgr.UpdateSkillData(skill);
            PreLoadManage.LoadSkills();
            KyAudioManager.Instance.PlaySound(KyAudioConst.TeXiao_LevelUp);
            UIEventCenter.Instance.Execute(EventType.PlayerSkillInfoChanged);
            if (skill.SkillLevel > 1) ShowSkillUpgrade(row, skill.SkillLevel);
            else Super.HintMainText(string.Format(Global.GetLang("学会了{0}"), Global.GetLang(row.Name)));
        }
    }

    private static void ShowSkillUpgrade(MagicInfoVO skill, int level)
    {
        if ((GameLoader.Instance.LoadAssetSync("UIResources/Prefabs/UI/Common/SkillUpHint.prefab") as SceneObject)?.GetComponent<SkillUpHintIcon>() is not { } notice)
            return;
        Toasts.MakeRoomFor(notice.Host);
        EngineUtils.AddChild(UIRoot.list[0].Host, notice.Host, takeOldTransform: false);
        notice.Transform.LocalPosition = new(0, SkillUpHeight, 0);
        notice.InitInfo(skill, level, 0.5f, 2.5f);
    }

    private static void UpdateExperience(int id, long experience, int level, long gained)
    {
        if (id != Role.RoleID)
        {
            // Everybody sees it.
            if (ObjectsManager.FindSprite(id) is { VLife: > 0 } other && level > other.VLevel) other.AddUpLevelEffect();
            // Who lies there has his share of the victory, and wakes with it.
            if (FindRole(id) is { } role) role.Level = level;
            Scene.NotifyOtherLevelUpSprite(id, 0, level);
            return;
        }
        var before = Role.Level;
        Scene.ServerExpChange(id, experience, level, gained, 1, 0, static text =>
        {
            if (GainInfoManager.Instance is { } gains) Global.ShowTextForExpOrGold(ExperienceColour, ExperienceColour, text, 0, gains.InitPosition1, 0, 0);
        });
        if (level <= before)
            return;
        ChatLog.AddSystemMessage(() => string.Format(Global.GetLang("升到{0}级！"), level));
        LootNotificationsPart.OfferUnlockedGear(before);
        // Whoever he speaks with may have waited for this level.
        UIEventCenter.Instance.Execute(EventType.TaskBoxMiniRefresh);
        PlatSDKMgr.UserUpLevelCallBack(level, before, Role.ChangeLifeCount, Role.ChangeLifeCount);
    }
}
