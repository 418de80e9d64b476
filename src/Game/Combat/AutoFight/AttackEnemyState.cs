namespace Dawnmere.Game;

/// <summary>Attacks one enemy until it dies or the player selects another one.</summary>
public sealed class AttackEnemyState(GSprite leader) : AutoFightBaseState(leader)
{
    private GSprite? _enemy;

    public override void EnterState(GSprite enemy) => _enemy = enemy;

    public override void Update()
    {
        if (mCurrentScene.SelectedSprite is { VLife: > 0 } selected && selected != _enemy
            && mCurrentScene.CanAttackTargetByOption(true, selected, null))
            _enemy = selected;
        if (_enemy is not { VLife: > 0 } || mLeader.VLife <= 0 || IsGoneOrUnreachable(_enemy) || HasLeftRange(_enemy))
        {
            ExitState();
            return;
        }
        // Wait while the leader walks into range or still attacks, and for a cast of the player.
        if (mCurrentScene.AttackController.ApproachCast != null || mCurrentScene.AttackController.IsQueuedCastReady
            || !GScene.CanAttack(mLeader))
            return;
        if (mCurrentScene.TryReposition(mLeader, _enemy))
            return;
        if (mCurrentScene.CounterattackSprite(mCurrentScene.AutoFightTargetMonsterID) is { } attacker) _enemy = attacker;
        mCurrentScene.Targets.SetAutoFightTarget(_enemy);
        mCurrentScene.ExternalSkillAttack(ChooseSkill(_enemy), false);
        if (_enemy.SpriteType == GSpriteTypes.Other) ExitState();
    }

    private int ChooseSkill(GSprite enemy)
    {
        if (mLeader.CurrentTraState == GSprite.TransformationState.ShenQiTra)
            return GScene.GetBianShenUseSkillID();
        return mCurrentScene.GetAutoUseSkillID(false, mCurrentScene.IsUseRangeMagic(enemy), mCurrentScene.IsOnHuoQiang(enemy.Coordinate));
    }

    private bool IsGoneOrUnreachable(GSprite enemy) =>
        ObjectsManager.FindSprite(enemy.RoleID) != enemy || mCurrentScene.AttackController.IsUnreachable(enemy);

    private bool HasLeftRange(GSprite enemy) => !GScene.IsInGuaJiRange(enemy) || !GScene.IsInGuaJiRange(mLeader);

    public override void ExitState()
    {
        _enemy = null;
        base.ExitState();
    }
}
