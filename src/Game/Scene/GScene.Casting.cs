using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// The leader uses skills: it goes near enough, turns, and strikes; a chosen enemy is struck until it falls.
public partial class GScene
{
    /// <summary>Above this on both axes a cast is not aimed by hand.</summary>
    private const float NotAimed = 2;

    /// <summary>Seconds from one look at a running enemy to the next.</summary>
    private const double LookSpan = 0.2;

    /// <summary>A blow is begun a little nearer than it reaches, since the enemy moves.</summary>
    private const int Closer = 40;

    private double _nextLook;

    /// <summary>The skill that the leader walks for, 0 for none.</summary>
    public int SkillAttackWaitingID { get; set; }

    /// <summary>The player's command to use a skill, aimed by hand or at whom he has chosen. Sounds natural when nothing can come of it.</summary>
    public void ExternalSkillAttack(int skillID, bool hint, float selectX, float selectY)
    {
        if (Leader is not { VLife: > 0 } leader || !EnableChangMap || Global.IsDongJieSprite(leader) || ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } skill
            || CooldownManager.SkillCoolDown(skillID) || CooldownManager.IsInPublicCD() || Global.GetSkillDataByID(skillID) == null || leader.Action is GActions.Magic)
            return;
        if (skill.BaseMagic > Global.Data.roleData!.MagicV)
        {
            if (hint) Super.HintMainText(Global.GetLang("当前的魔法值不足"));
            return;
        }
        var isAimed = MathF.Abs(selectX) <= NotAimed && MathF.Abs(selectY) <= NotAimed;
        var target = isAimed || skill.TargetPos == 1 ? null : FindTarget(skill);
        (AttackingSprite, leader.AttackingSprite) = (target, target);
        if (target != null)
        {
            if (SelectedSprite != target) Select(target);
            if (!CanSpellCasting(target, skill.AttackDistance))
            {
                (SkillAttackWaitingID, _nextLook) = (skillID, 0);
                return;
            }
            leader.EnemyTarget = target.Coordinate;
        }
        else
        {
            var way = isAimed ? new Vector3(selectX, 0, selectY) * 100 : Vector3.Transform(Vector3.UnitZ, leader.Rotation) * Math.Max(100, skill.AttackDistance * 2 / 3);
            leader.EnemyTarget = new Point(leader.cx + (int)way.X, leader.cy + (int)way.Z);
        }
        MagicAttack(leader, skill, target);
    }

    private GSprite? FindTarget(MagicInfoVO skill)
    {
        if (SelectedSprite is { VLife: > 0 } chosen && IsFoe(chosen))
            return chosen;
        return AttackingSprite is { VLife: > 0 } fought && IsFoe(fought) ? fought : SeekSpriteToLock(false, Math.Max(skill.AutoLockDistance, skill.AttackDistance));
    }

    private bool CanSpellCasting(GSprite target, int range) => Leader is { } leader && Global.GetTwoPointDistance(leader.Coordinate, target.Coordinate) <= range;

    private void MagicAttack(GSprite leader, MagicInfoVO skill, GSprite? enemy)
    {
        (SkillAttackWaitingID, leader.CurrentMagic) = (0, skill.ID);
        StopHere(leader);
        CooldownManager.SetPublicCD(skill.ID);
        if (leader.EnemyTarget != leader.Coordinate)
        {
            leader.Direction = CalcDirection(leader.Coordinate, leader.EnemyTarget);
            leader.Rotation = Global.FromToRotation(leader.Coordinate, leader.EnemyTarget, leader.Rotation);
        }
        UIEventCenter.Instance.Execute(EventType.LeaderMagic, [skill.ID]);
        GameInstance.Game.SpriteAction(leader.Direction, GActions.Magic, leader.Coordinate, leader.EnemyTarget, leader.YAngle, skill.ID, enemy?.RoleID ?? -1, 1,
            enemy?.cx ?? -1, enemy?.cy ?? -1);
        leader.Action = GActions.Magic;
        // A plain blow at somebody goes on by itself.
        if (skill.ID == BaseSkill && enemy != null) LeaderAutoAttack = AutoAttack.HandAttack;
    }

    private static int BaseSkill => Global.GetBaseSkillID(Global.Data.roleData?.Occupation ?? 0);

    /// <summary>Strikes whom the player has chosen.</summary>
    public void AttackChosen() => ExternalSkillAttack(BaseSkill, true, 3, 3);

    /// <summary>Goes on with what was begun: to the enemy, and at him.</summary>
    private void GoOnAttacking()
    {
        if (Leader is not { VLife: > 0 } leader || GameTime.Time < _nextLook)
            return;
        _nextLook = GameTime.Time + LookSpan;
        if (SkillAttackWaitingID > 0)
        {
            if (AttackingSprite is not { VLife: > 0 } target || ConfigMagicInfos.GetMaigcInfoVOByCode(SkillAttackWaitingID) is not { } skill)
                SkillAttackWaitingID = 0;
            else if (CanSpellCasting(target, skill.AttackDistance))
                ExternalSkillAttack(skill.ID, true, 3, 3);
            else if (!StoryBoard.ContainStoryBoard(leader.RoleID) || Global.GetTwoPointDistance(leader.Destination, target.Coordinate) > skill.AttackDistance)
                LinearMove(leader, Global.GetExtensionPoint(target.Coordinate, leader.Coordinate, Math.Max(0, skill.AttackDistance - Closer)), GActions.Run, noMouseHint: true);
        }
        else if (LeaderAutoAttack == AutoAttack.HandAttack && leader.Action == GActions.Stand)
        {
            if (AttackingSprite is { VLife: > 0 }) AttackChosen();
            else LeaderAutoAttack = AutoAttack.None;
        }
    }

    /// <summary>Whatever the player does next, the attack ends.</summary>
    private void EndAttack() => (SkillAttackWaitingID, LeaderAutoAttack) = (0, AutoAttack.None);
}
