namespace Dawnmere.Game;

/// <summary>
/// Whom the player means is <see cref="Selected"/>: frame, skills and keys ask for nobody else. His blows may be for another one, who bites
/// him while he stands. Both stand in a ring of light. Nobody else remembers them: whoever falls or leaves is forgotten here.
/// </summary>
public sealed class Targeting(GScene scene)
{
    /// <summary>Milliseconds in which a skill is still meant for whom a click has just let go.</summary>
    private const int DeselectGrace = 349;

    /// <summary>In centimetres: who is so much farther away than a blow reaches has been left. Out of what a great foe strikes one steps farther, and comes back.</summary>
    private const int LeashRange = 600;

    private const int BossLeashRange = 1500;

    private GSprite? _previous;
    private int _deselectedAt;

    /// <summary>When the player himself has chosen the foe whom the frame shows; null when a blow or the automatic fight has found him.</summary>
    private double? _selectedAt;

    /// <summary>The boss or elite whom he fights, and whom the player has chosen instead for now.</summary>
    private int _bossID;

    private int _bossSubstituteID;

    /// <summary>Their role ids, 0 for nobody.</summary>
    public int SelectedID { get; private set; }

    public int AttackedID { get; private set; }

    public GSprite? Selected => ObjectsManager.FindSprite(SelectedID);

    public GSprite? Attacked => ObjectsManager.FindSprite(AttackedID);

    /// <summary>Whom the player's blows are for while nobody is chosen, whoever is nearer or bites: the boss or elite whom he fights, until that one falls or has
    /// been left. Whom he chooses instead comes first, and a step aside by a click does not change that.</summary>
    public GSprite? PreferredTarget => FindNear(_bossID) is { } boss ? FindNear(_bossSubstituteID) ?? boss : null;

    /// <summary>Whom the picture has to show: whom he fights, and a great foe also while he steps aside from it by a click, until it is whole again.</summary>
    public GSprite? Opponent => Attacked ?? (PreferredTarget is { IsWounded: true } preferred ? preferred : null);

    /// <summary>The boss or elite whom he fights, also while his blows are for those who stand by it, or while he steps aside.</summary>
    public GSprite? FoughtBoss =>
        Attacked is { IsGreat: true } attacked ? attacked : FindNear(_bossID) is { IsWounded: true } boss ? boss : null;

    /// <summary>The same, however far it has gone home, until he strikes somebody else there.</summary>
    public GSprite? TrackedBoss => ObjectsManager.FindSprite(_bossID) is { VLife: > 0 } boss ? boss : null;

    /// <summary>Whose moment it is when the player presses a key, whomever he fights: who hunts him or his friends and does what this skill puts out,
    /// else who has struck in vain where he stood and is out of breath. Of several he stays with whom he fights already. Whom the player has chosen
    /// since then comes first. A boss is not left for his neighbours' breath.</summary>
    public GSprite? FindOpportunity(MagicInfoVO skill)
    {
        var hasBoss = FindNear(_bossID) != null;
        return ObjectsManager.SpriteList.Values.Where(enemy => enemy.Sign is { } sign && !WasSelectedSince(sign.Start)
            && IsOpportunity(enemy) && IsNear(enemy))
            .MinBy(enemy => (!CanInterrupt(enemy), !HasRing(enemy),
                Global.GetTwoPointDistance(enemy.Coordinate, scene.Leader!.Coordinate)));

        bool IsOpportunity(GSprite enemy) => CanInterrupt(enemy) || IsExhausted(enemy);

        bool CanInterrupt(GSprite enemy) =>
            skill.BaseMagic > 0 && enemy is { CanBePutOut: true, AttackingSprite: { } victim }
            && (victim == scene.Leader || victim.InSameTeam(victim.RoleID));

        bool IsExhausted(GSprite enemy) => enemy is { IsOutOfBreath: true, Sign.ThreatensLeader: true } && (enemy.IsGreat || !hasBoss);
    }

    /// <summary>By a click or a key that chooses: since then he means this foe and no other.</summary>
    public bool WasSelectedSince(double time) => _selectedAt >= time;

    public bool IsBeyondLeash(GSprite enemy) => !scene.IsInReach(enemy, LeashRange);

    /// <summary>Who has hurt him last.</summary>
    public GSprite? LastAttacker { get; set; }

    /// <summary>He has struck or was struck a moment ago.</summary>
    public bool IsInCombat => scene.Leader is { FightState: > 0 };

    /// <summary>One of the two has hurt the other, and it has not gone home since.</summary>
    public bool IsFighting(GSprite enemy) =>
        IsInCombat && (enemy.IsWounded || enemy == LastAttacker) && !enemy.Glows.Has(MonsterStates.Resting);

    /// <summary>Whom he means who is sent for a kind: whom he fights already, first the one he stays with and then who is wounded; else the nearest.</summary>
    public GSprite? FindOfKind(int kind, double range) => ObjectsManager.SpriteList.Values
        .Where(enemy => enemy.SpriteType is GSpriteTypes.Monster or GSpriteTypes.BOSS && enemy.ExtensionID == kind && enemy.VLife > 0
            && Global.InCircle(enemy.Coordinate, scene.Leader!.Coordinate, range))
        .MinBy(enemy => (!IsFighting(enemy) ? 3 : enemy.RoleID == SelectedID ? 0 : enemy.IsWounded ? 1 : 2,
            Global.GetTwoPointDistance(enemy.Coordinate, scene.Leader!.Coordinate)));

    /// <summary>The name of whom he has looked at last, friend or foe.</summary>
    public string? WatchedName { get; set; }

    /// <summary>To whom a quest has led him, and who waits for the player's blow.</summary>
    public GSprite? QuestTarget { get; set; }

    /// <summary>Whom the hand of the home screen means.</summary>
    public GSprite? InteractionTarget { get; set; }

    public GSprite? JustDeselected => EngineUtils.GetTimer() - _deselectedAt <= DeselectGrace ? _previous : null;

    /// <summary>The player chooses somebody, or with null nobody. The fallen are nobody. If the leader fights another one, he fights him no more.</summary>
    public void Select(GSprite? sprite)
    {
        if (IsDead(sprite)) sprite = null;
        _selectedAt = sprite != null && scene.IsFoe(sprite) ? GameTime.Time : null;
        if (sprite != null && sprite.RoleID == SelectedID)
            return;
        if (Selected is { } previous)
        {
            _previous = previous;
            _deselectedAt = EngineUtils.GetTimer();
        }
        scene.AttackQueue.OnSelectionChanged(sprite);
        SetSelected(sprite);
    }

    /// <summary>The player watches a friend, perhaps to heal him.</summary>
    public bool IsFriendSelected => Selected is { SpriteType: GSpriteTypes.Other or GSpriteTypes.Hero } friend && !scene.IsFoe(friend);

    /// <summary>The automatic fight has found a foe. A friend whom the player has chosen stays chosen.</summary>
    public void SetAutoFightTarget(GSprite enemy)
    {
        if (IsFriendSelected) SetAttacked(enemy);
        else SetTarget(enemy);
    }

    /// <summary>A blow or the automatic fight has found a foe: he is meant, until the player himself chooses. What was asked for before is still for whom it was.</summary>
    public void SetTarget(GSprite enemy)
    {
        if (SelectedID == enemy.RoleID || IsDead(enemy))
            return;
        scene.Notify(enemy);
        scene.AttackQueue.StopApproachExcept(enemy);
        SetSelected(enemy);
        _selectedAt = null;
    }

    /// <summary>The leader's blows are for him from now on.</summary>
    public void SetAttacked(GSprite? sprite) => Set(SelectedID, sprite is { VLife: > 0 } && sprite != scene.Leader ? IdOf(sprite) : 0);

    /// <summary>The leader goes elsewhere: whom he only wanted to speak to, or what he wanted to gather, is not meant any more.</summary>
    public void DeselectInteractable()
    {
        if (Selected is { } npc && ArrivalAction.With(npc) != ArrivalAction.None) Select(null);
    }

    /// <summary>He stands beyond the picture, and not close by either: no key that looks for somebody near finds him.</summary>
    public bool IsOutOfSight(GSprite enemy) =>
        !scene.IsInReach(enemy, enemy.IsGreat ? BossLeashRange : LeashRange) && GScene.ScreenPositionOf(enemy) == null;

    /// <summary>The player has walked away from a foe until he saw him no more: the next blow is for somebody near, and nobody runs back for it.</summary>
    public bool IsLeftBehind(GSprite selected) =>
        scene.IsFoe(selected) && scene.AttackQueue is { ApproachCast: null, QueuedCast: null, AutoAttackMode: AutoAttack.None }
        && !Global.IsAutoFighting() && IsOutOfSight(selected);

    /// <summary>He has fallen, or is out of sight.</summary>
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

    /// <summary>The leader has fallen, or was taken far away. When he is back, his blows still begin with the boss whom he has fought.</summary>
    public void ClearExceptBoss()
    {
        SetSelected(null);
        _previous = null;
        WatchedName = null;
        LastAttacker = null;
        QuestTarget = null;
        InteractionTarget = null;
    }

    /// <summary>Shows or hides the ring of somebody. Whoever gets another body gets it anew.</summary>
    public void UpdateRing(GSprite? sprite) => scene.SetLockDeco(sprite, HasRing(sprite));

    public bool HasRing(GSprite? sprite) => sprite?.RoleID is { } id && (id == SelectedID || id == AttackedID);

    /// <summary>What villagers and plants have for life means nothing.</summary>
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
        if (attacked.IsGreat)
        {
            _bossID = attacked.RoleID;
            _bossSubstituteID = 0;
        }
        // Who has left him for somebody else does not come back to him by the way.
        else if (FindNear(_bossID) == null) _bossID = 0;
        else if (attacked == Selected) _bossSubstituteID = attacked.RoleID;
    }

    private GSprite? FindNear(int id) => ObjectsManager.FindSprite(id) is { } enemy && IsNear(enemy) ? enemy : null;

    private bool IsNear(GSprite enemy) => enemy.VLife > 0 && !IsBeyondLeash(enemy) && !scene.AttackQueue.IsUnreachable(enemy);
}
