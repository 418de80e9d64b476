namespace Dawnmere.Game;

/// <summary>Looks for an enemy around the place where the fight began: who is fought already, whom his friends fight, who strikes the leader, whom a quest
/// wants, who is nearest.</summary>
public sealed class SeekEnemyState(GSprite leader) : AutoFightBaseState(leader)
{
    private const int RumourSpan = 5000;

    public override void Update()
    {
        mCurrentScene.AutoFightLegacy();
        var settings = Global.Data.AutoFightData!;
        if (!settings.Fighting || IsGoingBack(settings))
            return;
        if (mCurrentScene.Fight.IsFinished())
        {
            if (settings.Fighting) ExitState();
            return;
        }
        var known = Known() is { } one && GScene.IsInGuaJiRange(one) ? one : null;
        mCurrentScene.IsResting = known == null && mCurrentScene.MustRest && mCurrentScene.Targets is not { IsInFight: true, Attacker.VLife: > 0 };
        if (mCurrentScene.IsResting)
        {
            // With his wounds he runs after nobody whom the player has not sent him to.
            if (mCurrentScene.Attack.Pursued is { IsOwnIdea: true }) mCurrentScene.Attack.LeaveOthers(null);
            mCurrentScene.HealWounds();
            ExitState();
            return;
        }
        if (known != null) Attack(known);
        else if (Find() is { } found) Attack(found);
        else AskForMonsters(settings);
    }

    private void Attack(GSprite enemy)
    {
        if (enemy.Action is GActions.Sleep or GActions.WakeUp or GActions.ChuSheng)
        {
            ExitState();
            return;
        }
        mCurrentScene.Targets.Find(enemy);
        mCurrentScene.SetAutoFightState(AutoFightEnum.AttackEnemy, enemy);
    }

    /// <summary>Whom the player has chosen, or the leader fights already.</summary>
    private GSprite? Known()
    {
        if (mCurrentScene.SelectedSprite is { VLife: > 0, MonsterType: not (MonsterTypes.CityGuard or MonsterTypes.XueLingJiaoZhu_XueQiu) } chosen
            && mCurrentScene.CanAttackTargetByOption(true, chosen, null))
            return chosen;
        return mCurrentScene.AttackingSprite is { VLife: > 0, MonsterType: not MonsterTypes.DSPetMonster } fought && !GScene.InSafeRegion(fought)
            && mCurrentScene.CanAttackTargetByOption(true, fought, null) ? fought : null;
    }

    /// <summary>Friends stay together. Who goes alone strikes back first, unless an elite or a boss is nearer.</summary>
    private GSprite? Find()
    {
        var nearest = mCurrentScene.SeekingMonsterToLock(true, mCurrentScene.AutoFightTargetMonsterID);
        return nearest is { IsGreat: true } ? nearest : mCurrentScene.SeekFriendsMonsterToLock(mCurrentScene.AutoFightTargetMonsterID)
            ?? mCurrentScene.SeekAttackingMeMonsterToLock(mCurrentScene.AutoFightTargetMonsterID)
                ?? mCurrentScene.SeekWantedMonsterToLock(mCurrentScene.AutoFightTargetMonsterID) ?? nearest;
    }

    private bool IsGoingBack(LocalAutoFightData settings)
    {
        if (settings.IsGoingBackOnOutOfRange)
            return settings.IsGoingBackOnOutOfRange = StoryBoard.ContainStoryBoard(mLeader.RoleID);
        if (GScene.IsInGuaJiRange(mLeader))
            return false;
        mCurrentScene.CancelLockObject(false);
        return settings.IsGoingBackOnOutOfRange = mCurrentScene.Dangers.Go(settings.FightPoint);
    }

    /// <summary>None of those whom the fight is for is in sight: the server knows where the next one is. It is asked less and less often while there is none.</summary>
    private void AskForMonsters(LocalAutoFightData settings)
    {
        var now = Global.GetCorrectLocalTime();
        if (now - mCurrentScene.LastFindMonsterCmdTicks >= mCurrentScene.CurrentFintMonsterSlot * RumourSpan && mLeader.Action == GActions.Stand)
        {
            mCurrentScene.LastFindMonsterCmdTicks = now;
            GameInstance.Game.SpriteFindMonsterPosition(settings.FightPoint.X, settings.FightPoint.Y, settings.GetFightRadius(),
                Math.Max(0, mCurrentScene.AutoFightTargetMonsterID), (int)ExtActionTypes.EXTACTION_KILLMONSTER);
        }
        ExitState();
    }
}
