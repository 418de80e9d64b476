namespace ZaVidaRideva.GameEngine.Scene;

// Bosses: how they appear, and how their loot is shared.
public partial class GScene
{
    /// <summary>Value of <see cref="MonsterVO.Belong"/>, like <see cref="DamageRankingBoss"/> and <see cref="FatigueBoss"/>.</summary>
    private const int ContestedBoss = 4;

    /// <summary>Updates the panels for bosses near the leader.</summary>
    public void CanQiangBossBelong()
    {
        var isBossNear = false;
        var selected = SelectedSprite;
        (GSprite? Monster, float Distance) ranked = (null, float.MaxValue), dragon = (null, float.MaxValue);
        if (CurrentMapData != null && Leader is { } leader)
        {
            // The selected boss comes before nearer ones.
            if (IsInBossPanelRange(selected, DamageRankingBoss)) ranked = (selected, 0);
            if (IsInBossPanelRange(selected, FatigueBoss)) dragon = (selected, 0);
            foreach (var sprite in ObjectsManager.SpriteList.Values)
            {
                if (sprite.SpriteType != GSpriteTypes.Monster || sprite.VLife <= 0 || sprite.IsDeath)
                    continue;
                isBossNear |= IsInBossPanelRange(sprite, ContestedBoss);
                var distance = (float)Global.GetTwoPointDistance(leader.Coordinate, sprite.Coordinate);
                if (distance < ranked.Distance && IsInBossPanelRange(sprite, DamageRankingBoss)) ranked = (sprite, distance);
                if (distance < dragon.Distance && IsInBossPanelRange(sprite, FatigueBoss)) dragon = (sprite, distance);
            }
        }
        Notify(EventType.ButtonQiangBossBelong, isBossNear || dragon.Monster != null, dragon.Monster);
        Notify(EventType.ShangHaiPaiHangDL, ranked.Monster != null, ranked.Monster);
        Notify(EventType.LongYueBossShangHai, dragon.Monster != null, dragon.Monster);

        static void Notify(EventType eventType, bool isThere, GSprite? monster)
        {
            if (isThere) UIEventCenter.Instance.Execute(eventType, true, monster);
            else UIEventCenter.Instance.Execute(eventType, false);
        }
    }

    /// <summary>Plays the entrance of a boss. The auto-fight pauses meanwhile, and the server is told about the end.</summary>
    public void PlayBossAnimation(int monsterID, int toMapCode, int posX, int posY, int effectX, int effectY, long monsterTime,
        int checkSum)
    {
        if (FindCutscene(monsterID) is not (> 0 and var cutscene))
            return;
        // The leader must not walk on during the cutscene. If he was on his way to this monster, his route ends. Then the auto-fight starts
        // after the cutscene, unless the monster is a boss or elite.
        if (Global.Data.AutoTravel.ArrivalAction is { Action: ExtActionTypes.EXTACTION_KILLMONSTER } arrivalAction
            && arrivalAction.TargetID == monsterID)
        {
            if (arrivalAction.LeadsToBoss) CancelAutoFindRoad(true);
            else StartAutoFight(monsterID, false);
        }
        else if (AutoFight.IsOn && Leader is { Action: not GActions.Magic } leader) StopMoving(leader);
        AutoFight.Pause();
        if (ObjectsManager.GetGSpriteByMinDistance(monsterID) is { VLife: > 0 } monster)
        {
            // The boss is on the map already. Play its entrance again, so that the player sees it.
            if (Global.Data.SystemMonsters.TryGetValue(monster.RoleID, out var record))
                record.RealiveAnimation = Global.GetCorrectLocalTime();
            // Stop the boss, or it would slide and turn while it rises.
            StopMoving(monster);
            monster.Action = GActions.ChuSheng;
            // The camera of the cutscene expects a boss that looks north.
            monster.Direction = 0;
        }
        PlayCG(cutscene, effectX, effectY, () =>
        {
            AutoFight.Resume();
            // A player who leaves the map during the cutscene has not seen it.
            if (EnableChangMap)
                GameInstance.Game.SendEndBossAnimation(monsterID, toMapCode, posX, posY, effectX, effectY, monsterTime, checkSum);
        });
    }

    /// <summary>Returns the id of a monster's cutscene, or 0. The monster table has no column for it, so a parameter names the
    /// monster.</summary>
    private static int FindCutscene(int monster) =>
        ConfigMonsters.GetMonsterXmlNodeByID(monster) is { ComeAnimation: > 0 and var cutscene } ? cutscene
        : ConfigSystemParam.GetSystemParamIntArrayByName("BossFilm") is [var bossKind, var bossCutscene] && bossKind == monster
        ? bossCutscene : 0;

    private bool IsInBossPanelRange(GSprite? monster, int belongs) =>
        monster is { SpriteType: GSpriteTypes.Monster } && ConfigMonsters.GetMonsterXmlNodeByID(monster.ExtensionID)?.Belong == belongs
            && belongs switch
            {
                ContestedBoss => IsInBossRange(monster.cx, monster.cy),
                DamageRankingBoss => ShangHaiPaiHangRange(monster.cx, monster.cy, monster.ExtensionID),
                _ => IsLongYueBossRange(monster.cx, monster.cy, monster.ExtensionID),
            };
}
