namespace ZaVidaRideva.GameEngine.Scene;

// Status effects of sprites, and how they are shown: frost, stun, poison, invisibility, changed speed. Times are server times in ms,
// durations are in seconds.
public partial class GScene
{
    // Effects that are visible on the body.
    private const int StunEffect = 3, RootEffect = 8, PoisonEffect = 43, InvisibilityEffect = 54000;
    internal const int FrostEffect = 10;

    // Skills with a lasting effect.
    private const int SlowSkill = 4, SpeedSkill = 11, WeakSkill = 120, ClumsySkill = 204, ExposedSkill = 305;

    /// <summary>A buff whose value is the id of another effect.</summary>
    private const int IndirectBuff = 77;

    /// <summary>Seconds until a frozen leader tries to continue the auto-fight.</summary>
    private const double FightResumeDelay = 0.3;

    /// <summary>Freezes a character, which stops. If it is the leader, the server is told where.</summary>
    public void AddDongJieStatus(GSprite? sprite, RoleData? roleData)
    {
        if (sprite == null || roleData is not { DongJieStart: > 0, DongJieSeconds: > 0 })
            return;
        sprite.StatusEffects.Show(sprite.FreezeEffect, End(roleData.DongJieStart, roleData.DongJieSeconds));
        if (sprite == Leader) AutoFight.Pause(FightResumeDelay);
        if (!StoryBoard.ContainStoryBoard(sprite.RoleID))
            return;
        if (StoryBoard.StopStoryBoard(sprite.RoleID, 0) is >= 0 and var index && sprite == Leader) GameInstance.Game.SpriteStopMove(index);
        StoryBoard.RemoveStoryBoard(sprite.RoleID);
    }

    public void IsMabiOver(RoleData roleData) => AutoFight.Resume();

    /// <summary>Stuns a sprite. It stops and loses its path.</summary>
    public void AddHunMiDec(GSprite? sprite, long startTicks, int seconds)
    {
        if (sprite == null || seconds == 0)
            return;
        sprite.Action = GActions.Stand;
        if (sprite == Leader)
        {
            CancelAutoFindRoad(false);
            StoryBoard.RemoveStoryBoard(sprite.RoleID);
            GameInstance.Game.SpriteMoveEnd(sprite.Coordinate, sprite.Direction);
        }
        else
            StoryBoard.RemoveStoryBoard(sprite.RoleID);
        sprite.StatusEffects.Show(StunEffect, End(startTicks, seconds));
    }

    /// <summary>Shows the buffs that a character already has.</summary>
    public void AddMingZhongDec(GSprite? sprite, RoleData? roleData)
    {
        if (sprite == null || roleData?.BufferDataList is not { Count: > 0 } buffs)
            return;
        if (Global.BuffMagicDict.TryGetValue(Global.CalcOriginalOccupationID(sprite.Occupation), out var pairs))
        {
            if (pairs is [.., -1])
                return;
            foreach (var buff in buffs)
                for (var i = 0; i + 1 < pairs.Length; i += 2)
                    if ((pairs[i + 1] == buff.BufferID ? ConfigMagicsLevel.GetMagicsIdListByType(pairs[i])
                        : Global.GetBuffSkillId((BufferItemTypes)buff.BufferID)) is >= 0 and var skill)
                        AddPoolingDelayDeco(sprite, skill, buff.StartTime, buff.BufferSecs);
        }
        foreach (var buff in buffs)
            if (buff.BufferID == IndirectBuff) sprite.StatusEffects.Show((int)buff.BufferVal, End(buff.StartTime, buff.BufferSecs));
    }

    public void AddDongJieMonsterStatus(GSprite? sprite, MonsterData? monsterData)
    {
        if (sprite != null && monsterData is { FaintStart: > 0, FaintSeconds: > 0 })
            sprite.StatusEffects.Show(sprite.FreezeEffect, End(monsterData.FaintStart, monsterData.FaintSeconds));
    }

    public void AddZhongDuStatus(GSprite? sprite, RoleData? roleData)
    {
        if (sprite != null && roleData is { ZhongDuStart: > 0 })
            sprite.StatusEffects.Show(PoisonEffect, End(roleData.ZhongDuStart, roleData.ZhongDuSeconds));
    }

    public void AddZhongDuStatusToMonster(GSprite? sprite, MonsterData? monsterData)
    {
        if (sprite != null && monsterData is { ZhongDuStart: > 0, ZhongDuSeconds: > 0 })
            sprite.StatusEffects.Show(PoisonEffect, End(monsterData.ZhongDuStart, monsterData.ZhongDuSeconds));
    }

    /// <summary>Makes a body half transparent.</summary>
    public void AddHideBody(GSprite? sprite, long startTicks, int seconds)
    {
        if (sprite != null) sprite.StatusEffects.Show(InvisibilityEffect, End(startTicks, Math.Max(0, seconds)));
    }

    /// <summary>Roots a sprite.</summary>
    public void AddDingShenDec(GSprite? sprite, long startTicks, int seconds)
    {
        if (sprite == null)
            return;
        sprite.DingShenEndTime = End(startTicks, seconds);
        sprite.StatusEffects.Show(RootEffect, sprite.DingShenEndTime);
    }

    /// <summary>Shows that the attacks of a sprite are weaker.</summary>
    public void AddAttackDownDec(GSprite? sprite, long startTicks, int seconds) => ShowSkill(sprite, WeakSkill, startTicks, seconds);

    public void AddDefenseDownDec(GSprite? sprite, long startTicks, int seconds) => ShowSkill(sprite, ExposedSkill, startTicks, seconds);

    public void AddHitDownDec(GSprite? sprite, long startTicks, int seconds) => ShowSkill(sprite, ClumsySkill, startTicks, seconds);

    public void AddSlowDec(GSprite? sprite, long startTicks, int seconds) =>
        ShowSpeedChange(sprite, SlowSkill, SpeedSkill, startTicks, seconds);

    public void AddSpeedUpDec(GSprite? sprite, long startTicks, int seconds) =>
        ShowSpeedChange(sprite, SpeedSkill, SlowSkill, startTicks, seconds);

    public void AddShengbeiSlowDown(GSprite? sprite, long startTicks, int seconds, int BufferID)
    {
        if (sprite != null) AddPoolingDeco(sprite, Global.GetBufferDecID(BufferID), startTicks, seconds, false);
    }

    /// <summary>Shows only one of a character's tower buffs: the one that lasts longest.</summary>
    public void PlayHuYueTaBufferEffect(int roleID, GSprite monster, bool isSelf)
    {
        var found = (RoleDataOf(roleID)?.BufferDataList ?? []).Where(static buff => buff.BufferID is >= FirstTowerBuff and <= LastTowerBuff)
            .OrderByDescending(static buff => End(buff.StartTime, buff.BufferSecs)).ToList();
        foreach (var buff in found)
        {
            if (ConfigBuffer.Instance.GetBufferVODataById(buff.BufferID) is not { DecorationsCode: > 0 } row)
                continue;
            if (buff == found[0]) monster.StatusEffects.Show(row.DecorationsCode, End(buff.StartTime, buff.BufferSecs));
            else monster.StatusEffects.End(row.DecorationsCode);
        }
    }

    private void ShowSpeedChange(GSprite? sprite, int skill, int opposite, long startTicks, int seconds)
    {
        sprite?.StatusEffects.End(EffectOf(opposite));
        ShowSkill(sprite, skill, startTicks, seconds);
    }

    private void ShowSkill(GSprite? sprite, int skill, long startTicks, int seconds)
    {
        if (seconds <= 0) sprite?.StatusEffects.End(EffectOf(skill));
        else if (sprite != null) AddPoolingDelayDeco(sprite, skill, startTicks, seconds);
    }

    /// <summary>Returns the effect that a skill leaves on others.</summary>
    private static int EffectOf(int skill) => ConfigMagicInfos.GetMaigcInfoVOByCode(skill)?.DelayDecoration ?? skill;

    private static long End(long startTicks, int seconds) => startTicks + seconds * 1000L;
}
