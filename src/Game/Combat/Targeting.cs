namespace Dawnmere.Game;

/// <summary>The leader's targets. <see cref="Selected"/> is for the target frame, skills and keys. <see cref="Attacked"/> may be another
/// enemy, for example while the leader retaliates. Both have a ring on the ground.</summary>
public sealed class Targeting(GScene scene)
{
    /// <summary>Milliseconds after a change of the selection in which some skills still target the previous sprite.</summary>
    private const int DeselectGrace = 349;

    /// <summary>In cm beyond the attack range: enemies farther away count as left behind.</summary>
    private const int LeashRange = 600;

    /// <summary><see cref="LeashRange"/> of bosses and elites that are off-screen, in cm. It is longer, because players walk out of their
    /// attacks and come back.</summary>
    private const int BossLeashRange = 1500;

    private GSprite? _previous;
    private int _deselectedAt;

    /// <summary>Game time at which the player himself selected the enemy; null if an attack or the auto-fight did.</summary>
    private double? _selectedAt;

    /// <summary>Role id of the boss or elite in the current fight, 0 if none.</summary>
    private int _bossID;

    /// <summary>Role id of the enemy that the player attacks instead of the boss for now, 0 if none.</summary>
    private int _bossSubstituteID;

    /// <summary>Role id, 0 if none.</summary>
    public int SelectedID { get; private set; }

    public int AttackedID { get; private set; }

    public GSprite? Selected => ObjectsManager.FindSprite(SelectedID);

    public GSprite? Attacked => ObjectsManager.FindSprite(AttackedID);

    /// <summary>
    /// Target of the player's attacks while nothing is selected: the boss or elite in the current fight, until it dies or is left behind.
    /// An enemy that the player selected during this fight comes first.
    /// </summary>
    public GSprite? PreferredTarget => FindNear(_bossID) is { } boss ? FindNear(_bossSubstituteID) ?? boss : null;

    /// <summary>The enemy to keep visible on the screen: the attacked one, else <see cref="PreferredTarget"/> if it is wounded, for example
    /// while the player steps aside.</summary>
    public GSprite? Opponent => Attacked ?? (PreferredTarget is { IsWounded: true } preferred ? preferred : null);

    /// <summary>The boss or elite in the current fight, also while the leader attacks its helpers or steps aside.</summary>
    public GSprite? FoughtBoss
    {
        get
        {
            if (Attacked is { IsEliteOrBoss: true } attacked)
                return attacked;
            return FindNear(_bossID) is { IsWounded: true } boss ? boss : null;
        }
    }

    /// <summary>Returns the best target for an attack key, even if another enemy is selected: an enemy that attacks the group and can be
    /// interrupted by this skill, else one that is stunned after an attack on the leader. Returns null if there is none. Attacks that
    /// began before the player selected his target do not count. Near a boss, stunned common monsters do not count either.</summary>
    public GSprite? FindOpportunity(MagicInfoVO skill)
    {
        var hasBoss = FindNear(_bossID) != null;
        return ObjectsManager.SpriteList.Values
            .Where(enemy => enemy.AnnouncedAttack is { } attack && !WasSelectedSince(attack.Start) && IsOpportunity(enemy) && IsNear(enemy))
            .MinBy(enemy => (!CanInterrupt(enemy), !HasRing(enemy), DistanceToLeader(enemy)));

        bool IsOpportunity(GSprite enemy) => CanInterrupt(enemy) || IsStunned(enemy);

        bool CanInterrupt(GSprite enemy) =>
            skill.BaseMagic > 0 && enemy is { IsInterruptible: true, AttackingSprite: { } victim }
            && (victim == scene.Leader || victim.IsTeammate);

        bool IsStunned(GSprite enemy) =>
            enemy is { IsStunned: true, AnnouncedAttack.ThreatensLeader: true } && (enemy.IsEliteOrBoss || !hasBoss);
    }

    /// <summary>Whether the player himself has selected the current target since this game time.</summary>
    public bool WasSelectedSince(double time) => _selectedAt >= time;

    public bool IsBeyondLeash(GSprite enemy) => !scene.IsInReach(enemy, LeashRange);

    /// <summary>The latest attacker of the leader.</summary>
    public GSprite? LastAttacker { get; set; }

    public bool IsInCombat => scene.Leader is { FightState: > 0 };

    /// <summary>Whether the leader is in combat and this enemy takes part: it is wounded, or it was the last to attack the
    /// leader. An enemy that resets does not.</summary>
    public bool IsFighting(GSprite enemy) =>
        IsInCombat && (enemy.IsWounded || enemy == LastAttacker) && !enemy.StatusEffects.Has(MonsterBuffs.Resting);

    /// <summary>Returns the monster of this kind to attack: the selected one if it is in the fight, else a wounded one, else another
    /// attacker, else the nearest.</summary>
    public GSprite? FindOfKind(int kind, double range)
    {
        return ObjectsManager.SpriteList.Values.Where(IsCandidate)
            .MinBy(enemy => (Order(enemy), DistanceToLeader(enemy)));

        bool IsCandidate(GSprite enemy) =>
            enemy.SpriteType is GSpriteTypes.Monster or GSpriteTypes.BOSS && enemy.ExtensionID == kind && enemy.VLife > 0
            && Global.InCircle(enemy.Coordinate, scene.Leader!.Coordinate, range);

        int Order(GSprite enemy)
        {
            if (!IsFighting(enemy))
                return 3;
            if (enemy.RoleID == SelectedID)
                return 0;
            return enemy.IsWounded ? 1 : 2;
        }
    }

    /// <summary>Name of the sprite that was last clicked, or at which the leader last used a skill. Clicks on other players do not
    /// count.</summary>
    public string? WatchedName { get; set; }

    /// <summary>The enemy in front of which a quest has stopped the leader, so that the player makes the first attack himself.</summary>
    public GSprite? QuestTarget { get; set; }

    /// <summary>The sprite of the interaction prompt on the home screen.</summary>
    public GSprite? InteractionTarget { get; set; }

    public GSprite? JustDeselected => EngineUtils.GetTimer() - _deselectedAt <= DeselectGrace ? _previous : null;

    /// <summary>Selects a sprite for the player; null or a dead sprite clears the selection.</summary>
    public void Select(GSprite? sprite)
    {
        if (IsDead(sprite)) sprite = null;
        _selectedAt = sprite != null && scene.IsEnemy(sprite) ? GameTime.Time : null;
        if (sprite != null && sprite.RoleID == SelectedID)
            return;
        if (Selected is { } previous)
        {
            _previous = previous;
            _deselectedAt = EngineUtils.GetTimer();
        }
        scene.AttackController.OnSelectionChanged(sprite);
        SetSelected(sprite);
    }

    /// <summary>Whether the player has selected a friend, perhaps to heal him.</summary>
    public bool IsFriendSelected => Selected is { SpriteType: GSpriteTypes.Other or GSpriteTypes.Hero } friend && !scene.IsEnemy(friend);

    /// <summary>Targets an enemy that the auto-fight has found. A selected friend stays selected.</summary>
    public void SetAutoFightTarget(GSprite enemy)
    {
        if (IsFriendSelected) SetAttacked(enemy);
        else SetTarget(enemy);
    }

    /// <summary>Selects an enemy for an attack or the auto-fight, until the player selects another one. The queued cast keeps its
    /// target.</summary>
    public void SetTarget(GSprite enemy)
    {
        if (SelectedID == enemy.RoleID || IsDead(enemy))
            return;
        scene.NotifyClicked(enemy);
        scene.AttackController.StopApproachExcept(enemy);
        SetSelected(enemy);
        _selectedAt = null;
    }

    /// <summary>Sets the enemy to attack, without selecting it. The leader himself changes nothing.</summary>
    public void SetAttacked(GSprite? sprite)
    {
        if (sprite == null || sprite != scene.Leader) Set(SelectedID, sprite is { VLife: > 0 } ? IdOf(sprite) : 0);
    }

    /// <summary>Deselects an NPC or a plant when the leader walks away from it.</summary>
    public void DeselectInteractable()
    {
        if (Selected is { } npc && ArrivalAction.For(npc) != ArrivalAction.None) Select(null);
    }

    /// <summary>Whether an enemy is off-screen and far away, so that no key for nearby enemies finds it.</summary>
    public bool IsOutOfSight(GSprite enemy) =>
        !scene.IsInReach(enemy, enemy.IsEliteOrBoss ? BossLeashRange : LeashRange) && GScene.ScreenPositionOf(enemy) == null;

    /// <summary>Whether the selected enemy is off-screen, far away and no longer attacked. Then it is deselected, so that the next attack
    /// picks a nearby enemy.</summary>
    public bool IsLeftBehind(GSprite selected) =>
        scene.IsEnemy(selected) && scene.AttackController is { ApproachCast: null, QueuedCast: null, AutoAttack: AutoAttack.None }
        && !Global.IsAutoFighting() && IsOutOfSight(selected);

    /// <summary>Called when a sprite dies or disappears.</summary>
    public void Forget(GSprite sprite)
    {
        if (sprite.Name == WatchedName) WatchedName = null;
        if (sprite.RoleID == SelectedID) Select(null);
        if (sprite.RoleID == AttackedID) SetAttacked(null);
        if (sprite.RoleID == _bossID) _bossID = 0;
        if (sprite.RoleID == _bossSubstituteID) _bossSubstituteID = 0;
        if (sprite == _previous) _previous = null;
        if (sprite == LastAttacker) LastAttacker = null;
        if (sprite == QuestTarget) QuestTarget = null;
        if (sprite == InteractionTarget) InteractionTarget = null;
    }

    public void Clear()
    {
        ClearExceptBoss();
        _bossID = 0;
        _bossSubstituteID = 0;
    }

    /// <summary>Clears all targets but the boss, when the leader dies or is moved far away. Back in the fight, his attacks prefer this boss
    /// again.</summary>
    public void ClearExceptBoss()
    {
        SetSelected(null);
        _previous = null;
        WatchedName = null;
        LastAttacker = null;
        QuestTarget = null;
        InteractionTarget = null;
    }

    /// <summary>Shows or hides the ring below a sprite. Call it again for a sprite that was created anew.</summary>
    public void UpdateRing(GSprite? sprite) => scene.SetLockDeco(sprite, HasRing(sprite));

    public bool HasRing(GSprite? sprite) => sprite?.RoleID is { } id && (id == SelectedID || id == AttackedID);

    /// <summary>Whether a monster or player is dead. NPCs never count as dead, because their life has no meaning.</summary>
    internal static bool IsDead(GSprite? sprite) =>
        sprite is { SpriteType: GSpriteTypes.Monster or GSpriteTypes.BOSS or GSpriteTypes.Other, VLife: <= 0 };

    private void SetSelected(GSprite? sprite)
    {
        var id = IdOf(sprite);
        scene.RestartCycle(sprite);
        Set(id, id == AttackedID ? id : 0);
        if (id != 0) scene.ShowDamageRanking(sprite!);
    }

    private static int IdOf(GSprite? sprite) => sprite != null && ObjectsManager.FindSprite(sprite.RoleID) != null ? sprite.RoleID : 0;

    private void Set(int selected, int attacked)
    {
        GSprite?[] affected = [Selected, Attacked, ObjectsManager.FindSprite(selected), ObjectsManager.FindSprite(attacked)];
        SelectedID = selected;
        AttackedID = attacked;
        if (selected == 0) _selectedAt = null;
        if (attacked != 0) RememberBoss(Attacked!);
        Array.ForEach(affected, UpdateRing);
    }

    private void RememberBoss(GSprite attacked)
    {
        if (attacked.IsEliteOrBoss)
        {
            _bossID = attacked.RoleID;
            _bossSubstituteID = 0;
        }
        // The boss was left behind for another enemy: attacks no longer return to it.
        else if (FindNear(_bossID) == null) _bossID = 0;
        else if (attacked == Selected) _bossSubstituteID = attacked.RoleID;
    }

    private double DistanceToLeader(GSprite enemy) => Global.GetTwoPointDistance(enemy.Coordinate, scene.Leader!.Coordinate);

    private GSprite? FindNear(int id) => ObjectsManager.FindSprite(id) is { } enemy && IsNear(enemy) ? enemy : null;

    private bool IsNear(GSprite enemy) => enemy.VLife > 0 && !IsBeyondLeash(enemy) && !scene.AttackController.IsUnreachable(enemy);
}
