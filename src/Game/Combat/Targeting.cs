namespace Dawnmere.Game;

/// <summary>
/// Whom the player means is <see cref="Chosen"/>: frame, skills and keys ask for nobody else. His blows may be for another one, who bites
/// him while he stands. Both stand in a ring of light. Nobody else remembers them: whoever falls or leaves is forgotten here.
/// </summary>
public sealed class Targeting(GScene scene)
{
    /// <summary>Milliseconds in which a skill is still meant for whom a click has just let go.</summary>
    private const int Fresh = 349;

    /// <summary>In centimetres: who is so much farther away than a blow reaches has been left. Out of what a great foe strikes one steps farther, and comes back.</summary>
    private const int Left = 600, LeftAlone = 1500;

    private GSprite? _before;
    private int _letGo;

    /// <summary>When the player himself has chosen the foe whom the frame shows; null when a blow or the automatic fight has found him.</summary>
    private double? _since;

    /// <summary>The boss or elite whom he fights, and whom the player has chosen instead for now.</summary>
    private int _great, _instead;

    /// <summary>Their role ids, 0 for nobody.</summary>
    public int ChosenID { get; private set; }

    public int FoughtID { get; private set; }

    public GSprite? Chosen => ObjectsManager.FindSprite(ChosenID);

    public GSprite? Fought => ObjectsManager.FindSprite(FoughtID);

    /// <summary>Whom the player's blows are for while nobody is chosen, whoever is nearer or bites: the boss or elite whom he fights, until that one falls or has
    /// been left. Whom he chooses instead comes first, and a step aside by a click does not change that.</summary>
    public GSprite? Kept => Near(_great) is { } great ? Near(_instead) ?? great : null;

    /// <summary>Whom the picture has to show: whom he fights, and a great foe also while he steps aside from it by a click, until it is whole again.</summary>
    public GSprite? Opponent => Fought ?? (Kept is { IsWounded: true } kept ? kept : null);

    /// <summary>The boss or elite whom he fights, also while his blows are for those who stand by it, or while he steps aside.</summary>
    public GSprite? Great => Fought is { IsGreat: true } fought ? fought : Near(_great) is { IsWounded: true } great ? great : null;

    /// <summary>The same, however far it has gone home, until he strikes somebody else there.</summary>
    public GSprite? Sought => ObjectsManager.FindSprite(_great) is { VLife: > 0 } great ? great : null;

    /// <summary>Whose moment it is when the player presses a key, whomever he fights: who hunts him or his friends and does what this skill puts out,
    /// else who has struck in vain where he stood and is out of breath. Of several he stays with whom he fights already. Whom the player has chosen
    /// since then comes first. A boss is not left for his neighbours' breath.</summary>
    public GSprite? Ripe(MagicInfoVO skill)
    {
        var isBound = Near(_great) != null;
        return ObjectsManager.SpriteList.Values.Where(foe => foe.Sign is { } sign && !HasChosenSince(sign.Since) && IsRipe(foe) && IsNear(foe))
            .MinBy(foe => (!Howls(foe), !IsMarked(foe), Global.GetTwoPointDistance(foe.Coordinate, scene.Leader!.Coordinate)));

        bool IsRipe(GSprite foe) => Howls(foe) || Gasps(foe);

        bool Howls(GSprite foe) => skill.BaseMagic > 0 && foe is { CanBePutOut: true, AttackingSprite: { } prey } && (prey == scene.Leader || prey.InSameTeam(prey.RoleID));

        bool Gasps(GSprite foe) => foe is { IsOutOfBreath: true, Sign.IsForLeader: true } && (foe.IsGreat || !isBound);
    }

    /// <summary>By a click or a key that chooses: since then he means this foe and no other.</summary>
    public bool HasChosenSince(double time) => _since >= time;

    public bool HasLeft(GSprite foe) => !scene.IsInReach(foe, Left);

    /// <summary>Who has hurt him last.</summary>
    public GSprite? Attacker { get; set; }

    /// <summary>He has struck or was struck a moment ago.</summary>
    public bool IsInFight => scene.Leader is { FightState: > 0 };

    /// <summary>One of the two has hurt the other, and it has not gone home since.</summary>
    public bool IsFighting(GSprite foe) => IsInFight && (foe.IsWounded || foe == Attacker) && !foe.Glows.Has(MonsterStates.Resting);

    /// <summary>Whom he means who is sent for a kind: whom he fights already, first the one he stays with and then who is wounded; else the nearest.</summary>
    public GSprite? Of(int kind, double reach) => ObjectsManager.SpriteList.Values
        .Where(foe => foe.SpriteType is GSpriteTypes.Monster or GSpriteTypes.BOSS && foe.ExtensionID == kind && foe.VLife > 0
            && Global.InCircle(foe.Coordinate, scene.Leader!.Coordinate, reach))
        .MinBy(foe => (!IsFighting(foe) ? 3 : foe.RoleID == ChosenID ? 0 : foe.IsWounded ? 1 : 2, Global.GetTwoPointDistance(foe.Coordinate, scene.Leader!.Coordinate)));

    /// <summary>The name of whom he has looked at last, friend or foe.</summary>
    public string? Watched { get; set; }

    /// <summary>To whom a quest has led him, and who waits for the player's blow.</summary>
    public GSprite? Quarry { get; set; }

    /// <summary>Whom the hand of the home screen means.</summary>
    public GSprite? Beside { get; set; }

    public GSprite? JustLetGo => EngineUtils.GetTimer() - _letGo <= Fresh ? _before : null;

    /// <summary>The player chooses somebody, or with null nobody. The fallen are nobody. If the leader fights another one, he fights him no more.</summary>
    public void Choose(GSprite? sprite)
    {
        if (HasFallen(sprite)) sprite = null;
        _since = sprite != null && scene.IsFoe(sprite) ? GameTime.Time : null;
        if (sprite != null && sprite.RoleID == ChosenID)
            return;
        if (Chosen is { } before) (_before, _letGo) = (before, EngineUtils.GetTimer());
        scene.Attack.Turn(sprite);
        Frame(sprite);
    }

    /// <summary>The player watches a friend, perhaps to heal him.</summary>
    public bool IsFriendChosen => Chosen is { SpriteType: GSpriteTypes.Other or GSpriteTypes.Hero } friend && !scene.IsFoe(friend);

    /// <summary>The automatic fight has found a foe. A friend whom the player has chosen stays chosen.</summary>
    public void Find(GSprite foe)
    {
        if (IsFriendChosen) Fight(foe);
        else Take(foe);
    }

    /// <summary>A blow or the automatic fight has found a foe: he is meant, until the player himself chooses. What was asked for before is still for whom it was.</summary>
    public void Take(GSprite foe)
    {
        if (ChosenID == foe.RoleID || HasFallen(foe))
            return;
        scene.Notify(foe);
        scene.Attack.LeaveOthers(foe);
        Frame(foe);
        _since = null;
    }

    /// <summary>The leader's blows are for him from now on.</summary>
    public void Fight(GSprite? sprite) => Set(ChosenID, sprite is { VLife: > 0 } && sprite != scene.Leader ? IdOf(sprite) : 0);

    /// <summary>The leader goes elsewhere: whom he only wanted to speak to, or what he wanted to gather, is not meant any more.</summary>
    public void TurnAway()
    {
        if (Chosen is { } left && ArrivalAction.With(left) != ArrivalAction.None) Choose(null);
    }

    /// <summary>He stands beyond the picture, and not close by either: no key that looks for somebody near finds him.</summary>
    public bool IsOutOfSight(GSprite foe) => !scene.IsInReach(foe, foe.IsGreat ? LeftAlone : Left) && GScene.PlaceInPicture(foe) == null;

    /// <summary>The player has walked away from a foe until he saw him no more: the next blow is for somebody near, and nobody runs back for it.</summary>
    public bool IsLeftBehind(GSprite chosen) =>
        scene.IsFoe(chosen) && scene.Attack is { Pursued: null, Wish: null, Then: AutoAttack.None } && !Global.IsAutoFighting() && IsOutOfSight(chosen);

    /// <summary>He has fallen, or is out of sight.</summary>
    public void Forget(GSprite sprite)
    {
        if (sprite.Name == Watched) Watched = null;
        if (sprite.RoleID == ChosenID) Choose(null);
        if (sprite.RoleID == FoughtID) Fight(null);
        if (sprite.RoleID == _great) _great = 0;
        if (sprite.RoleID == _instead) _instead = 0;
        if (sprite == _before) _before = null;
        if (sprite == Attacker) Attacker = null;
        if (sprite == Quarry) Quarry = null;
        if (sprite == Beside) Beside = null;
    }

    public void Clear()
    {
        Fall();
        _great = 0;
        _instead = 0;
    }

    /// <summary>The leader has fallen, or was taken far away. When he is back, his blows still begin with the boss whom he has fought.</summary>
    public void Fall()
    {
        Frame(null);
        _before = null;
        Watched = null;
        Attacker = null;
        Quarry = null;
        Beside = null;
    }

    /// <summary>Shows or hides the ring of somebody. Whoever gets another body gets it anew.</summary>
    public void Mark(GSprite? sprite) => scene.SetLockDeco(sprite, IsMarked(sprite));

    public bool IsMarked(GSprite? sprite) => sprite?.RoleID is { } id && (id == ChosenID || id == FoughtID);

    /// <summary>What villagers and plants have for life means nothing.</summary>
    internal static bool HasFallen(GSprite? sprite) => sprite is { SpriteType: GSpriteTypes.Monster or GSpriteTypes.BOSS or GSpriteTypes.Other, VLife: <= 0 };

    private void Frame(GSprite? sprite)
    {
        var id = IdOf(sprite);
        scene.BeginRound(sprite);
        Set(id, id == FoughtID ? id : 0);
        if (id != 0) scene.ShowShares(sprite!);
    }

    private static int IdOf(GSprite? sprite) => sprite != null && ObjectsManager.FindSprite(sprite.RoleID) != null ? sprite.RoleID : 0;

    private void Set(int chosen, int fought)
    {
        GSprite?[] touched = [Chosen, Fought, ObjectsManager.FindSprite(chosen), ObjectsManager.FindSprite(fought)];
        ChosenID = chosen;
        FoughtID = fought;
        if (chosen == 0) _since = null;
        if (fought != 0) Keep(Fought!);
        Array.ForEach(touched, Mark);
    }

    private void Keep(GSprite fought)
    {
        if (fought.IsGreat) (_great, _instead) = (fought.RoleID, 0);
        // Who has left him for somebody else does not come back to him by the way.
        else if (Near(_great) == null) _great = 0;
        else if (fought == Chosen) _instead = fought.RoleID;
    }

    private GSprite? Near(int id) => ObjectsManager.FindSprite(id) is { } foe && IsNear(foe) ? foe : null;

    private bool IsNear(GSprite foe) => foe.VLife > 0 && !HasLeft(foe) && !scene.Attack.IsOutOfReach(foe);
}
