using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;

namespace Dawnmere.Scripts.Net;

// Health, levels and skills.
internal static partial class ServerCommands
{
    /// <summary>Vertical position above the windows.</summary>
    private const int SkillUpHeight = 272;

    private const string SkillUpPrefab = "UIResources/Prefabs/UI/Common/SkillUpHint.prefab";

    private static readonly Color ExperienceColour = new(0.82f, 0.94f, 1);

    private static void Revive(MonsterRealiveData revival)
    {
        Scene.ServerRealive(revival.RoleID, revival.PosX, revival.PosY, revival.Direction, revival.ToMapCode);
        if (revival.RoleID == Role.RoleID) UIManager.Close(UIDefine.Die);
    }

    private static void UpdateStats(EquipPropsDataFromServer message)
    {
        var before = Global.Data.CurrentRolePropFields;
        var stats = message.ToEquipPropsData_New(ExtPropIndexes.Max).PropsArry;
        Global.Data.CurrentRolePropFields = stats;
        if (!WindowDock.AnyOpen && StatChangesPart.DescribeChanges(before, stats, Role.Occupation) is { Length: > 0 } changes)
            UIEventCenter.Instance.Execute(EventType.AttrHint, changes);
        Role.CombatForce = message.CombatForce;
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
        if ((GameLoader.Instance.LoadAssetSync(SkillUpPrefab) as SceneObject)?.GetComponent<SkillUpHintIcon>() is not { } notice)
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
            // The effect is visible to all players nearby.
            if (ObjectsManager.FindSprite(id) is { VLife: > 0 } other && level > other.VLevel) other.AddUpLevelEffect();
            // Also update dead players: they get experience too.
            if (FindRole(id) is { } otherRole) otherRole.Level = level;
            Scene.NotifyOtherLevelUpSprite(id, 0, level);
            return;
        }
        var before = Role.Level;
        Scene.ServerExpChange(id, experience, level, gained, 1, 0, static text =>
        {
            if (GainInfoManager.Instance is { } gains)
                Global.ShowTextForExpOrGold(ExperienceColour, ExperienceColour, text, 0, gains.InitPosition1, 0, 0);
        });
        if (level <= before)
            return;
        ChatLog.AddSystemMessage(() => string.Format(Global.GetLang("升到{0}级！"), level));
        LootNotificationsPart.OfferUnlockedGear(before);
        // Refresh the dialog that is open, because its NPC may have a quest for this level.
        UIEventCenter.Instance.Execute(EventType.TaskBoxMiniRefresh);
        PlatSDKMgr.UserUpLevelCallBack(level, before, Role.ChangeLifeCount, Role.ChangeLifeCount);
    }
}
