namespace Dawnmere.Game;

/// <summary>Looks for the next enemy around the starting point, or asks the server for one. A leader with little life and too few potions
/// rests first.</summary>
public sealed class SeekEnemyState(GSprite leader) : AutoFightBaseState(leader)
{
    private const int FindMonsterInterval = 5000;

    public override void Update()
    {
        mCurrentScene.AutoFightLegacy();
        var settings = Global.Data.AutoFightData!;
        if (!settings.Fighting || ReturnIfOutOfRange(settings))
            return;
        mCurrentScene.AutoFight.StopIfAllLootDropped();
        if (!mCurrentScene.AutoFight.IsSeekingEnemies)
        {
            if (settings.Fighting) ExitState();
            return;
        }
        var current = CurrentTarget() is { } target && GScene.IsInGuaJiRange(target) ? target : null;
        mCurrentScene.IsRecovering = current == null && mCurrentScene.MustRecover
            && mCurrentScene.Targets is not { IsInCombat: true, LastAttacker.VLife: > 0 };
        if (mCurrentScene.IsRecovering)
        {
            // While he recovers, the leader only pursues enemies that the player has chosen.
            if (mCurrentScene.AttackController.ApproachCast is { IsAutomatic: true })
                mCurrentScene.AttackController.StopApproachExcept(null);
            mCurrentScene.HealBetweenFights();
            ExitState();
            return;
        }
        if (current != null) Attack(current);
        else if (FindTarget() is { } found) Attack(found);
        else RequestMonsterPosition(settings);
    }

    private void Attack(GSprite enemy)
    {
        if (enemy.Action is GActions.Sleep or GActions.WakeUp or GActions.ChuSheng)
        {
            ExitState();
            return;
        }
        mCurrentScene.Targets.SetAutoFightTarget(enemy);
        mCurrentScene.SetAutoFightState(AutoFightEnum.AttackEnemy, enemy);
    }

    /// <summary>Returns the selected or attacked enemy, or null.</summary>
    private GSprite? CurrentTarget()
    {
        if (mCurrentScene.SelectedSprite is { VLife: > 0 } selected
            && selected.MonsterType is not (MonsterTypes.CityGuard or MonsterTypes.XueLingJiaoZhu_XueQiu)
            && mCurrentScene.CanAttackTargetByOption(true, selected, null))
            return selected;
        if (mCurrentScene.AttackingSprite is { VLife: > 0, MonsterType: not MonsterTypes.DSPetMonster } attacked
            && !GScene.InSafeRegion(attacked) && mCurrentScene.CanAttackTargetByOption(true, attacked, null))
            return attacked;
        return null;
    }

    /// <summary>Returns the enemy to attack: the nearest one if it is an elite or boss; else the enemy of a teammate, an attacker, a quest
    /// monster, or the nearest one.</summary>
    private GSprite? FindTarget()
    {
        var kind = mCurrentScene.AutoFightTargetMonsterID;
        var nearest = mCurrentScene.SeekingMonsterToLock(true, kind);
        if (nearest is { IsEliteOrBoss: true })
            return nearest;
        return mCurrentScene.SeekFriendsMonsterToLock(kind)
            ?? mCurrentScene.SeekAttackingMeMonsterToLock(kind)
            ?? mCurrentScene.SeekWantedMonsterToLock(kind)
            ?? nearest;
    }

    /// <summary>Sends a leader who has left the range of the fight back to its starting point. Returns true until he arrives.</summary>
    private bool ReturnIfOutOfRange(LocalAutoFightData settings)
    {
        if (settings.IsGoingBackOnOutOfRange) settings.IsGoingBackOnOutOfRange = StoryBoard.ContainStoryBoard(mLeader.RoleID);
        else if (!GScene.IsInGuaJiRange(mLeader))
        {
            mCurrentScene.CancelLockObject(false);
            settings.IsGoingBackOnOutOfRange = mCurrentScene.Telegraphs.MoveTo(settings.FightPoint);
        }
        return settings.IsGoingBackOnOutOfRange;
    }

    /// <summary>Asks the server for the position of the next monster, less and less often while there is none.</summary>
    private void RequestMonsterPosition(LocalAutoFightData settings)
    {
        var now = Global.GetCorrectLocalTime();
        if (now - mCurrentScene.LastFindMonsterCmdTicks >= mCurrentScene.CurrentFintMonsterSlot * FindMonsterInterval
            && mLeader.Action == GActions.Stand)
        {
            mCurrentScene.LastFindMonsterCmdTicks = now;
            GameInstance.Game.SpriteFindMonsterPosition(settings.FightPoint.X, settings.FightPoint.Y, settings.GetFightRadius(),
                Math.Max(0, mCurrentScene.AutoFightTargetMonsterID), (int)ExtActionTypes.EXTACTION_KILLMONSTER);
        }
        ExitState();
    }
}
