using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// The one command with which the leader uses a skill, whoever gives it: keys, buttons, the automatic fight, or a wish that had to wait.
public partial class GScene
{
    private const int NeedsWeapon = 1;
    private const int NotHere = 10002193, NoShareLeft = 1596, FreeToWalk = 8, ExperiencedLevel = 79;

    /// <summary>Seconds before a skill has rested in which the player may ask for it already.</summary>
    internal const double Early = 1;

    private const string ByHeart = "3";

    private static int BaseSkill => Global.GetBaseSkillID(ViceOccUtils.GetRoleOcc());

    internal static MagicInfoVO? PlainBlow => ConfigMagicInfos.GetMaigcInfoVOByCode(BaseSkill);

    /// <summary>Uses a skill at whom the player has chosen, at whom it finds, or where it is aimed: right and up on the screen, 1 as far as it reaches.</summary>
    /// <param name="hint">The player wants it: he is told why not, and what comes too early waits for its moment.</param>
    public void ExternalSkillAttack(int skillID, bool hint, float selectX = Cast.NotAimed, float selectY = Cast.NotAimed)
    {
        if (Leader == null || ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } skill)
            return;
        var cast = Cast.Choose(this, skill, new Vector2(selectX, selectY), hint ? CastTrigger.Now : CastTrigger.ByHimself);
        if (hint) Attack.Strike(cast, hint);
        else Use(cast, hint);
    }

    /// <summary>Strikes whom the player has chosen, or who is near, and goes on until he falls.</summary>
    public void AttackChosen() => Attack.Strike();

    /// <summary>Does what was chosen, if it can be done now; a wish may wait a moment. False when nothing comes of it.</summary>
    public bool Use(Cast cast, bool hint)
    {
        var skill = cast.Skill;
        var target = cast.At;
        if (Leader is not { VLife: > 0 } leader || !EnableChangMap || OnLeaderPreMove())
            return false;
        var rest = CooldownManager.GetSkillCoolDownTimes(skill.ID);
        if (rest > (hint ? Early : 0) || !MayUse(leader, skill, hint))
            return false;
        // The player may charge into what glows, and so put it out.
        if (cast.IsOwnIdea && Dangers.AreThere && Cast.Moves(skill))
            return false;
        if (rest > 0 || !CanStrike(leader))
        {
            if (hint) Attack.Ask(cast);
            return hint;
        }
        if (skill.WalkCD > 0 && leader.FindRoadType != AutoFindRoadType.None && !Global.IsBufferExist(FreeToWalk))
        {
            Attack.Pursue(cast with { At = null });
            leader.AttackingSprite = null;
            return true;
        }
        if (target != null && skill.TargetType != Cast.ForFriends && WhyNot(target) is { } reason)
        {
            Attack.End();
            Super.HintMainText(reason);
            return false;
        }
        if (cast.IsInVain)
        {
            if (hint) Super.HintMainText(Global.GetLang("范围内没有怪物"));
            return false;
        }
        Begin(leader, cast);
        return true;
    }

    public static bool HasMagicForSkill(int skillID) => ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is { } skill && Global.Data.roleData?.MagicV >= skill.BaseMagic;

    /// <summary>The last blow is over, and the moment after it, and no frost or web holds him.</summary>
    public static bool CanStrike(GSprite leader) => leader.canMove && !Global.IsDongJieSprite(leader) && !CooldownManager.IsInPublicCD()
        && !(leader.Action == GActions.Magic && leader.AnimationMgr.OrNull()?.IsContinuePlay(GActions.Magic) == true);

    private static bool HasWeapon() => Global.Data.roleData?.GoodsDataList?.Exists(static item => item.Using > 0
        && GoodsRules.IsHeld(Global.GetCategoriyByGoodsID(item.GoodsID))) == true;

    /// <summary>What the leader needs for a skill and does not have.</summary>
    private static string? Lack(MagicInfoVO skill) =>
        skill.UseType == NeedsWeapon && !HasWeapon() ? Global.GetLang("未佩戴武器无法释放该技能！") : !HasMagicForSkill(skill.ID) ? Global.GetLang("当前的魔法值不足") : null;

    private static bool MayUse(GSprite leader, MagicInfoVO skill, bool hint)
    {
        if (Lack(skill) is { } reason)
        {
            if (hint) Super.HintMainText(reason);
            return false;
        }
        if (Global.CanMapUseMagic(Global.CurrentMapData, skill.ID))
            return true;
        Super.HintMainText(LangVO.GetContent(NotHere));
        return false;
    }

    /// <summary>Why somebody is not to be fought here and now.</summary>
    private static string? WhyNot(GSprite target)
    {
        if (target.SpriteType == GSpriteTypes.Other && InSafeRegion(target))
            return Global.GetLang("目标不可被攻击");
        if (!HasShare(target))
            return LangVO.GetContent(NoShareLeft);
        if (target.MonsterType == MonsterTypes.CityGuard && Global.Data.roleData is { ChangeLifeCount: 0, Level: <= ExperiencedLevel })
            return Global.GetLang("角色80级之前不可攻击红名弓箭守卫");
        WarnOfPearl(target);
        return null;
    }

    /// <summary>Some dragon pearls ask for a heart that is strong enough, or belong to the own guild. One may strike them all the same.</summary>
    private static void WarnOfPearl(GSprite target)
    {
        if (target.MonsterType != MonsterTypes.ShenLongZhu
            || ConfigMonsters.GetMonsterXmlNodeByID(target.ExtensionID)?.XueMaiLevel.Split(',') is not [ByHeart, var level] || Global.Data.roleData is not { } role)
            return;
        if (role.XinFaLevel < ConvertExt.SafeConvertToInt32(level)) Super.HintMainText(ConfigSystemParam.GetSystemParamByName("AttackTips1") ?? "");
        else if (role.HangHuiID > 0 && target.HangHuiID == role.HangHuiID) Super.HintMainText(ConfigSystemParam.GetSystemParamByName("AttackTips2") ?? "");
    }
}
