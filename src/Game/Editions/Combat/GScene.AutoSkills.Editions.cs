namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    public int GetWaitingSkillID { get => ExternalQueueSkillID; set => ExternalQueueSkillID = value; }

    /// <summary>The skill that the leader casts at the end of his walk into range; 0 if none.</summary>
    public int SkillAttackWaitingID
    {
        get => AttackController.ApproachCast?.Skill.ID ?? 0;
        set
        {
            var skill = Leader != null ? ConfigMagicInfos.GetMaigcInfoVOByCode(value) : null;
            AttackController.SetApproach(skill != null ? Cast.Create(this, skill, CastTrigger.Continuation) : null);
        }
    }

    public int GetSkillAttackWaitingID { get => SkillAttackWaitingID; set => SkillAttackWaitingID = value; }

    /// <summary>Returns a skill for an automatic attack.</summary>
    public int AttckReleaseSkills()
    {
        if (Global.CurrentSceneUIClass == SceneUIClasses.LianGongFang)
            return BasicAttackID;
        if (IfUsable(GetTempWaitingSkillID()) is > 0 and var waiting)
            return waiting;
        if (HomeUIFacade.AutoLieHuoSkill?.Invoke() is { } scripts and not NoSkill)
            return scripts;
        if (AutoZengYiSkills() is var blessing and not NoSkill)
            return blessing;
        var kinds = SkillDataMgr.GetSkillDataList()
            .Where(skill => skill.AutoUse == 1 && ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID) is { } row && CanAutoUse(row))
            .Select(static skill => ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID)!.SkillType).ToList();
        return ReleaseSkills(kinds) is > 0 and var best ? best : BasicAttackID;
    }

    /// <summary>Sets the skill that auto-fight prefers.</summary>
    public static void SetDefaultSkillID(int skillID)
    {
        if (Global.Data.roleData is not { } role || role.DefaultSkillID == skillID)
            return;
        role.DefaultSkillID = skillID;
        GameInstance.Game.SpriteModDefSkillID(skillID);
    }
}
