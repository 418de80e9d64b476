using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// The one command with which the leader uses a skill, whoever gives it: keys, buttons, the automatic fight, or a wish that had to wait.
public partial class GScene
{
    /// <summary>Above this on both axes a cast is not aimed by hand; and the least that counts as an aim.</summary>
    private const float NotAimed = 2, LeastAim = 0.5f;

    private const int NeedsWeapon = 1, ForFriends = 2, ForFoes = 3, ForWatched = 4, Healing = 309, FirstWeapon = 11, LastWeapon = 21;
    private const int NotHere = 10002193, NoShareLeft = 1596, FreeToWalk = 8, ExperiencedLevel = 79;

    private const string ByHeart = "3";

    /// <summary>The skill that the leader walks for, and the one that waits until he can strike again; 0 for none.</summary>
    public int SkillAttackWaitingID { get; set; }

    public int GetWaitingSkillID { get; set; }

    /// <summary>How the last wish was aimed; what waits keeps it.</summary>
    public float WaitingJoystickSelectX { get; set; } = NotAimed + 1;

    public float WaitingJoystickSelectY { get; set; } = NotAimed + 1;

    public int AutoSelectSkillID { get; private set; }

    private static int BaseSkill => Global.GetBaseSkillID(ViceOccUtils.GetRoleOcc());

    /// <summary>Uses a skill at whom the player has chosen, at whom it finds, or where it is aimed: right and up on the screen, 1 as far as it reaches.</summary>
    /// <param name="hint">The player wants it: he is told why not, and what comes too early waits for its moment.</param>
    public void ExternalSkillAttack(int skillID, bool hint, float selectX, float selectY)
    {
        (WaitingJoystickSelectX, WaitingJoystickSelectY) = (selectX, selectY);
        if (Leader is not { VLife: > 0 } leader || !EnableChangMap || OnLeaderPreMove() || Global.IsDongJieSprite(leader) || CooldownManager.SkillCoolDown(skillID)
            || ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } skill || !MayUse(leader, skill, hint))
            return;
        if (!CanStrike(leader))
        {
            if (hint) GetWaitingSkillID = skillID;
            return;
        }
        if (skill.WalkCD > 0 && leader.FindRoadType != AutoFindRoadType.None && !Global.IsBufferExist(FreeToWalk))
        {
            (SkillAttackWaitingID, leader.AttackingSprite) = (skillID, null);
            return;
        }
        var isAimed = selectX <= NotAimed || selectY <= NotAimed;
        var candidate = SelectedSprite is { } chosen && CanAttackTargetByOption(Global.IsAutoFighting(), chosen, null) ? chosen : Fought(skill);
        if (candidate != null && skill.TargetType != ForFriends && !MayStrike(candidate))
            return;
        (AutoSelectSkillID, leader.TargetType, leader.isUseJoystickForMagic) = (skillID, skill.TargetType, isAimed);
        var target = isAimed ? null : FindTarget(skill, candidate);
        if (target == null) CastAhead(leader, skill, selectX, selectY, isAimed);
        else if (target.VLife > 0) CastAt(leader, skill, target);
    }

    /// <summary>Strikes whom the player has chosen, or who is near, and goes on until he falls.</summary>
    public void AttackChosen()
    {
        ExternalSkillAttack(BaseSkill, true, 3, 3);
        if (LeaderAutoAttack != AutoAttack.None || AttackingSprite is not { VLife: > 0 })
            return;
        LeaderAutoAttack = AutoAttack.HandAttack;
        SetAutoAttackLeaderSelfPoint();
    }

    public static bool HasMagicForSkill(int skillID) => ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is { } skill && Global.Data.roleData?.MagicV >= skill.BaseMagic;

    /// <summary>The last blow is over, and the moment after it.</summary>
    public static bool CanStrike(GSprite leader) => leader.canMove && !CooldownManager.IsInPublicCD()
        && !(leader.Action == GActions.Magic && leader.AnimationMgr.OrNull()?.IsContinuePlay(GActions.Magic) == true);

    private static bool HasWeapon() => Global.Data.roleData?.GoodsDataList?.Exists(static item => item.Using > 0 && Global.GetCategoriyByGoodsID(item.GoodsID) is >= FirstWeapon and <= LastWeapon) == true;

    private static bool MayUse(GSprite leader, MagicInfoVO skill, bool hint)
    {
        var reason = skill.UseType == NeedsWeapon && !HasWeapon() ? Global.GetLang("未佩戴武器无法释放该技能！") : !HasMagicForSkill(skill.ID) ? Global.GetLang("当前的魔法值不足") : null;
        if (reason != null)
        {
            if (hint) Super.HintMainText(reason);
            return false;
        }
        if (Global.CanMapUseMagic(Global.CurrentMapData, skill.ID))
            return true;
        Super.HintMainText(LangVO.GetContent(NotHere));
        return false;
    }

    /// <summary>Says why somebody is not to be fought here and now.</summary>
    private bool MayStrike(GSprite target)
    {
        string? reason = null;
        if (target.SpriteType == GSpriteTypes.Other && InSafeRegion(target)) reason = Global.GetLang("目标不可被攻击");
        else if (!HasShare(target)) reason = LangVO.GetContent(NoShareLeft);
        else if (target.MonsterType == MonsterTypes.CityGuard && Global.Data.roleData is { ChangeLifeCount: 0, Level: <= ExperiencedLevel }) reason = Global.GetLang("角色80级之前不可攻击红名弓箭守卫");
        else WarnOfPearl(target);
        if (reason == null)
            return true;
        LeaderAutoAttack = AutoAttack.None;
        Super.HintMainText(reason);
        return false;
    }

    /// <summary>Some dragon pearls ask for a heart that is strong enough, or belong to the own guild. One may strike them all the same.</summary>
    private static void WarnOfPearl(GSprite target)
    {
        if (target.MonsterType != MonsterTypes.ShenLongZhu || ConfigMonsters.GetMonsterXmlNodeByID(target.ExtensionID)?.XueMaiLevel.Split(',') is not [ByHeart, var level] || Global.Data.roleData is not { } role)
            return;
        if (role.XinFaLevel < ConvertExt.SafeConvertToInt32(level)) Super.HintMainText(ConfigSystemParam.GetSystemParamByName("AttackTips1") ?? "");
        else if (role.HangHuiID > 0 && target.HangHuiID == role.HangHuiID) Super.HintMainText(ConfigSystemParam.GetSystemParamByName("AttackTips2") ?? "");
    }

    private GSprite? FindTarget(MagicInfoVO skill, GSprite? candidate)
    {
        if (candidate is { MonsterType: MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime }) candidate = null;
        switch (skill.TargetType)
        {
            case ForFriends:
                var friend = candidate is { SpriteType: GSpriteTypes.Other or GSpriteTypes.Hero } && !IsFoe(candidate) ? candidate : null;
                return friend ?? (skill.SkillType == Healing ? UIGlobal.GetLeastBloodSpriteFromAround(skill.ID) : null);
            case ForFoes:
                return candidate is { VLife: > 0 } && IsFoe(candidate) ? candidate
                    : Fought(skill) is { } fought && IsFoe(fought) ? fought : SeekSpriteToLock(false, LockRange(skill));
            case ForWatched:
                return FindSprite(Global.WatchSprite ?? "") is { SpriteType: not GSpriteTypes.NPC } watched && IsFoe(watched) ? watched : null;
            default:
                return candidate is { VLife: > 0 } && IsFoe(candidate) ? candidate : null;
        }
    }

    /// <summary>Whom the leader fights already. Nobody runs back to one he has left far behind.</summary>
    private GSprite? Fought(MagicInfoVO skill) => AttackingSprite is { VLife: > 0 } fought && IsTargetInRange(fought, LockRange(skill)) ? fought : null;

    private static int LockRange(MagicInfoVO skill) => Math.Max(skill.AutoLockDistance, skill.AttackDistance);

    private void CastAt(GSprite leader, MagicInfoVO skill, GSprite target)
    {
        if (skill.TargetType != ForFriends)
        {
            AttackingTargetID = target.RoleID;
            if (SelectedSprite != target) SelectSprite(target);
        }
        (Global.WatchSprite, leader.LockObject) = (target.Name, target.Name);
        OB_Attack(leader.YAngle, target.Coordinate, skill.ID, forceAttack: false, hint: false);
    }

    private void CastAhead(GSprite leader, MagicInfoVO skill, float selectX, float selectY, bool isAimed)
    {
        (AttackingTargetID, leader.LockObject) = (0, null);
        var place = GetAttackPointByDir(leader.Coordinate, skill.AttackDistance / 100, leader.Direction);
        if (isAimed)
        {
            var aim = SkillJoystickManager.instance.GetCameraOffsetPositionForSkill(new Vector2(selectX, selectY), skill);
            if (MathF.Abs(aim.X) < LeastAim && MathF.Abs(aim.Y) < LeastAim) aim += new Vector2(MathF.CopySign(LeastAim, aim.X), MathF.CopySign(LeastAim, aim.Y));
            place = new Point(leader.cx + (int)MathF.Round(aim.X) * 100, leader.cy + (int)MathF.Round(aim.Y) * 100);
            Face(leader, place);
        }
        OB_Attack(leader.YAngle, place, skill.ID, forceAttack: false, hint: true);
    }
}
