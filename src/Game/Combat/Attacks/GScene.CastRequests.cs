using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Checks and starts the casts of the leader: from keys, buttons, the auto-fight and the queue.
public partial class GScene
{
    private const int NeedsWeapon = 1;
    private const int ForbiddenHereText = 10002193;
    private const int NoLootLeftText = 1596;
    private const int FreeMovementBuff = 8;
    private const int MaxNoviceLevel = 79;

    /// <summary>Seconds before the end of a cooldown from which a key press is queued.</summary>
    internal const double QueueWindow = 1;

    private const string XinFaRequirement = "3";

    private static int BasicAttackID => Global.GetBaseSkillID(ViceOccUtils.GetRoleOcc());

    internal static MagicInfoVO? BasicAttack => ConfigMagicInfos.GetMaigcInfoVOByCode(BasicAttackID);

    /// <summary>Uses a skill on the selected target, on one that the skill finds, or where it is aimed. Aim: right and up on the screen, 1
    /// is the range of the skill.</summary>
    /// <param name="hint">Whether the player asked for the cast. Then he is told why it fails, and it is queued if it comes too
    /// early.</param>
    public void ExternalSkillAttack(int skillID, bool hint, float selectX = Cast.NotAimed, float selectY = Cast.NotAimed)
    {
        if (Leader == null || ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } skill)
            return;
        var cast = Cast.Create(this, skill, new Vector2(selectX, selectY), hint ? CastTrigger.KeyPress : CastTrigger.AutoFight);
        if (hint) AttackController.StartAttack(cast, hint);
        else TryCast(cast, hint);
    }

    /// <summary>Attacks the selected enemy or one nearby until it dies.</summary>
    public void AttackSelected() => AttackController.StartAttack();

    /// <summary>Uses a cast, walks into range for it, or queues it. Returns false if it is refused.</summary>
    public bool TryCast(Cast cast, bool hint)
    {
        var skill = cast.Skill;
        var target = cast.Target;
        if (Leader is not { VLife: > 0 } leader || !EnableChangMap || OnLeaderPreMove())
            return false;
        var cooldown = CooldownManager.GetSkillCoolDownTimes(skill.ID);
        if (cooldown > (hint ? QueueWindow : 0) || !CanUse(leader, skill, hint))
            return false;
        // The player himself may charge into a telegraph, for example to interrupt the attack.
        if (cast.IsAutomatic && Telegraphs.HasAny && Cast.IsMovementSkill(skill))
            return false;
        if (cooldown > 0 || !CanAttack(leader))
        {
            if (hint) AttackController.Enqueue(cast);
            return hint;
        }
        if (skill.WalkCD > 0 && leader.FindRoadType != AutoFindRoadType.None && !Global.IsBufferExist(FreeMovementBuff))
        {
            AttackController.SetApproach(cast with { Target = null });
            leader.AttackingSprite = null;
            return true;
        }
        if (target != null && skill.TargetType != Cast.ForFriends && AttackRefusal(target) is { } reason)
        {
            AttackController.Cancel();
            Super.HintMainText(reason);
            return false;
        }
        if (target != null && skill.TargetType != Cast.ForFriends) WarnAboutDragonPearl(target);
        if (cast.LacksTarget)
        {
            if (hint) Super.HintMainText(Global.GetLang("范围内没有怪物"));
            return false;
        }
        StartCast(leader, cast);
        return true;
    }

    public static bool HasMagicForSkill(int skillID) =>
        ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is { } skill && Global.Data.roleData?.MagicV >= skill.BaseMagic;

    /// <summary>Whether the last attack and the global cooldown are over, and the leader is neither frozen nor being moved.</summary>
    public static bool CanAttack(GSprite leader)
    {
        if (!leader.canMove || Global.IsDongJieSprite(leader) || CooldownManager.IsInPublicCD())
            return false;
        var isCasting = leader.Action == GActions.Magic && leader.AnimationMgr.OrNull()?.IsContinuePlay(GActions.Magic) == true;
        return !isCasting;
    }

    private static bool HasWeapon() =>
        Global.Data.roleData?.GoodsDataList?.Exists(static item => item.Using > 0 && IsWeapon(item.GoodsID)) == true;

    private static bool IsWeapon(int goodsID) => GoodsRules.IsWeapon(Global.GetCategoriyByGoodsID(goodsID));

    /// <summary>Returns what the leader lacks for a skill, as a message, or null.</summary>
    private static string? MissingRequirement(MagicInfoVO skill)
    {
        if (skill.UseType == NeedsWeapon && !HasWeapon())
            return Global.GetLang("未佩戴武器无法释放该技能！");
        return HasMagicForSkill(skill.ID) ? null : Global.GetLang("当前的魔法值不足");
    }

    private static bool CanUse(GSprite leader, MagicInfoVO skill, bool hint)
    {
        if (MissingRequirement(skill) is { } reason)
        {
            if (hint) Super.HintMainText(reason);
            return false;
        }
        if (Global.CanMapUseMagic(Global.CurrentMapData, skill.ID))
            return true;
        Super.HintMainText(LangVO.GetContent(ForbiddenHereText));
        return false;
    }

    /// <summary>Returns why this target must not be attacked now, or null.</summary>
    private static string? AttackRefusal(GSprite target)
    {
        if (target.SpriteType == GSpriteTypes.Other && InSafeRegion(target))
            return Global.GetLang("目标不可被攻击");
        if (!HasLootLeft(target))
            return LangVO.GetContent(NoLootLeftText);
        if (target.MonsterType == MonsterTypes.CityGuard && Global.Data.roleData is { ChangeLifeCount: 0, Level: <= MaxNoviceLevel })
            return Global.GetLang("角色80级之前不可攻击红名弓箭守卫");
        return null;
    }

    /// <summary>Warns the player if a dragon pearl needs a higher XinFa level, or belongs to his own guild. He may attack it all the
    /// same.</summary>
    private static void WarnAboutDragonPearl(GSprite target)
    {
        if (target.MonsterType != MonsterTypes.ShenLongZhu
            || ConfigMonsters.GetMonsterXmlNodeByID(target.ExtensionID)?.XueMaiLevel.Split(',') is not [XinFaRequirement, var level]
            || Global.Data.roleData is not { } role)
            return;
        if (role.XinFaLevel < ConvertExt.SafeConvertToInt32(level))
            Super.HintMainText(ConfigSystemParam.GetSystemParamByName("AttackTips1") ?? "");
        else if (role.HangHuiID > 0 && target.HangHuiID == role.HangHuiID)
            Super.HintMainText(ConfigSystemParam.GetSystemParamByName("AttackTips2") ?? "");
    }
}
