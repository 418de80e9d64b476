namespace ZaVidaRideva.GameEngine.Scene;

// The leader fights by himself: who strikes him first, then whoever is near, with what fits.
public partial class GScene
{
    private const int FightBegins = 1, FightEnds = 3, ManyFoes = 2, OneFoe = 1, AnyMonster = -1;

    /// <summary>Seconds from one decision to the next.</summary>
    private const double ThinkSpan = 0.25;

    /// <summary>Within so many centimetres foes count as a crowd.</summary>
    private const int Crowd = 400;

    private int _prey = AnyMonster;
    private double _nextThought;

    /// <summary>Begins the automatic fight, against one kind of monster or with -1 against all. It runs once the server agrees.</summary>
    public void StartAutoFight(int targetMonsterID, bool isForce)
    {
        if (Leader is not { VLife: > 0 } leader || OnLeaderPreMove() || Global.IsDongJieSprite(leader, isForce))
            return;
        CancelAutoFindRoad(true);
        _prey = targetMonsterID;
        if (Global.IsAutoFighting())
            return;
        var settings = Global.Data.AutoFightData!;
        (settings.FightPoint, settings.FightStartTicks) = (leader.Coordinate, Global.GetCorrectLocalTime());
        GameInstance.Game.SpriteAutoFight(FightBegins, Global.GetAutoGetThingsFlag(settings));
    }

    /// <summary>Ends the automatic fight and tells the server why.</summary>
    public void CancelAutoFight(int endType, bool stand)
    {
        if (!Global.IsAutoFighting())
            return;
        Global.Data.AutoFightData!.Fighting = false;
        GameInstance.Game.SpriteAutoFight(FightEnds, endType);
        EndAttack();
        if (stand && Leader is { } leader) StopHere(leader);
    }

    private void FightByItself()
    {
        if (GameTime.Time < _nextThought || Leader is not { VLife: > 0 } leader || !Global.IsAutoFighting())
            return;
        _nextThought = GameTime.Time + ThinkSpan;
        PlayZone.SVProcessLifeMagicCheckToYaoShui_Proxy();
        if (SkillAttackWaitingID > 0 || leader.Action == GActions.Magic || CooldownManager.IsInPublicCD())
            return;
        if (FindPrey(leader) is not { } prey)
            return;
        if (prey != SelectedSprite) Select(prey);
        ExternalSkillAttack(ChooseSkill(prey), false, 3, 3);
    }

    private GSprite? FindPrey(GSprite leader)
    {
        if (AttackingSprite is { VLife: > 0 } fought && IsFoe(fought))
            return fought;
        if (ObjectsManager.FindSprite(AttackingMeMonsterID) is { VLife: > 0 } attacker && IsFoe(attacker))
            return attacker;
        return ObjectsManager.SpriteList.Values.Where(sprite => sprite.SpriteType == GSpriteTypes.Monster && (_prey == AnyMonster || sprite.ExtensionID == _prey) && IsFoe(sprite))
            .MinBy(sprite => Global.GetTwoPointDistance(sprite.Coordinate, leader.Coordinate));
    }

    /// <summary>What hits many when many stand together, else what hits one, else the plain blow.</summary>
    private static int ChooseSkill(GSprite prey)
    {
        var isCrowd = ObjectsManager.SpriteList.Values.Count(sprite => sprite is { SpriteType: GSpriteTypes.Monster, VLife: > 0 }
            && Global.GetTwoPointDistance(sprite.Coordinate, prey.Coordinate) <= Crowd) > 1;
        var ready = (Global.Data.roleData!.SkillDataListNew ?? []).Where(static skill => skill.AutoUse == 1).Select(static skill => ConfigMagicInfos.GetMaigcInfoVOByCode(skill.SkillID))
            .OfType<MagicInfoVO>().Where(static skill => skill.BaseMagic <= Global.Data.roleData.MagicV && !CooldownManager.SkillCoolDown(skill.ID)).ToList();
        return (isCrowd ? ready.Find(static skill => skill.AutouUseType == ManyFoes) : null)?.ID ?? ready.Find(static skill => skill.AutouUseType == OneFoe)?.ID ?? BaseSkill;
    }
}
