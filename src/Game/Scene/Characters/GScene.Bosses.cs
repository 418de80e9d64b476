namespace ZaVidaRideva.GameEngine.Scene;

// Great monsters: how they enter, and for whom they fall.
public partial class GScene
{
    // To whom a row of the table says that a monster belongs.
    private const int ToWhoeverHoldsIt = 4, ByRank = 5, ByRankOfDragon = 6;

    /// <summary>Tells the panels which great monsters are near, and how they are fought for.</summary>
    public void CanQiangBossBelong()
    {
        var isBossNear = false;
        var selected = SelectedSprite;
        (GSprite? Monster, float Far) ranked = (null, float.MaxValue), dragon = (null, float.MaxValue);
        if (CurrentMapData != null && Leader is { } leader)
        {
            // Whom the player has chosen goes before those who are nearer.
            if (IsNear(selected, ByRank)) ranked = (selected, 0);
            if (IsNear(selected, ByRankOfDragon)) dragon = (selected, 0);
            foreach (var sprite in ObjectsManager.SpriteList.Values)
            {
                if (sprite.SpriteType != GSpriteTypes.Monster || sprite.VLife <= 0 || sprite.IsDeath)
                    continue;
                isBossNear |= IsNear(sprite, ToWhoeverHoldsIt);
                var far = (float)Global.GetTwoPointDistance(leader.Coordinate, sprite.Coordinate);
                if (far < ranked.Far && IsNear(sprite, ByRank)) ranked = (sprite, far);
                if (far < dragon.Far && IsNear(sprite, ByRankOfDragon)) dragon = (sprite, far);
            }
        }
        Tell(EventType.ButtonQiangBossBelong, isBossNear || dragon.Monster != null, dragon.Monster);
        Tell(EventType.ShangHaiPaiHangDL, ranked.Monster != null, ranked.Monster);
        Tell(EventType.LongYueBossShangHai, dragon.Monster != null, dragon.Monster);

        static void Tell(EventType news, bool isThere, GSprite? monster)
        {
            if (isThere) UIEventCenter.Instance.Execute(news, true, monster);
            else UIEventCenter.Instance.Execute(news, false);
        }
    }

    /// <summary>Plays how a great monster enters; the leader's fight rests meanwhile, and the server hears of the end.</summary>
    public void PlayBossAnimation(int monsterID, int toMapCode, int posX, int posY, int effectX, int effectY, long monsterTime, int checkSum)
    {
        if (FilmOf(monsterID) is not (> 0 and var film))
            return;
        // He would run up to it, and into the picture. Who was sent to it has found it.
        if (Global.Data.AutoTravel.ArrivalAction is { Action: ExtActionTypes.EXTACTION_KILLMONSTER, TargetID: var sought } && sought == monsterID) StartAutoFight(monsterID, false);
        else if (AutoFight.IsOn && Leader is { Action: not GActions.Magic } leader) StopMoving(leader);
        AutoFight.Pause();
        if (ObjectsManager.GetGSpriteByMinDistance(monsterID) is { VLife: > 0 } monster)
        {
            // It was there before anybody came: now it is seen to come.
            if (Global.Data.SystemMonsters.TryGetValue(monster.RoleID, out var record)) record.RealiveAnimation = Global.GetCorrectLocalTime();
            // On its way it would slide and turn on while it rises.
            StopMoving(monster);
            monster.Action = GActions.ChuSheng;
            // A film sees it from the north, wherever it looked before.
            monster.Direction = 0;
        }
        PlayCG(film, effectX, effectY, () =>
        {
            AutoFight.Resume();
            // Whoever leaves in its middle has not seen it.
            if (EnableChangMap) GameInstance.Game.SendEndBossAnimation(monsterID, toMapCode, posX, posY, effectX, effectY, monsterTime, checkSum);
        });
    }

    /// <summary>0 for none. The records of monsters have no room for it: the table of parameters names the one that has a film.</summary>
    private static int FilmOf(int monster) => ConfigMonsters.GetMonsterXmlNodeByID(monster) is { ComeAnimation: > 0 and var film } ? film
        : ConfigSystemParam.GetSystemParamIntArrayByName("BossFilm") is [var star, var own] && star == monster ? own : 0;

    private bool IsNear(GSprite? monster, int belongs) =>
        monster is { SpriteType: GSpriteTypes.Monster } && ConfigMonsters.GetMonsterXmlNodeByID(monster.ExtensionID)?.Belong == belongs && belongs switch
        {
            ToWhoeverHoldsIt => IsInBossRange(monster.cx, monster.cy),
            ByRank => ShangHaiPaiHangRange(monster.cx, monster.cy, monster.ExtensionID),
            _ => IsLongYueBossRange(monster.cx, monster.cy, monster.ExtensionID),
        };
}
