using static Server.Data.RoleStatusIDs;

namespace ZaVidaRideva.GameEngine.Scene;

// Buffs and other effects with a duration, as the server reports them.
public partial class GScene
{
    /// <summary>Called when a status effect begins, changes or ends.</summary>
    /// <param name="startTicks">Server time in ms.</param>
    /// <param name="slotSeconds">Duration in seconds; 0 ends most effects.</param>
    /// <param name="tag">Strength or kind of the effect.</param>
    public void ServerRoleStatusChanged(int roleID, int statusID, long startTicks, int slotSeconds, double tag) => RunIfMapLoaded(() =>
    {
        if (ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        var role = RoleDataOf(roleID);
        var monster = role == null ? Global.Data.SystemMonsters.GetValueOrDefault(roleID) : null;
        if (role == null && Global.Data.Heros.ContainsKey(roleID)) role = new RoleData { RoleID = roleID };
        switch ((RoleStatusIDs)statusID)
        {
            case MageShield:
                if (role == null) break;
                role.FSHuDunStart = startTicks;
                role.FSHuDunSeconds = slotSeconds;
                AddFSHuDunDec(sprite, role);
                break;
            case Poisoned:
                PoisonSprite(sprite, role, monster, startTicks, slotSeconds);
                break;
            case Frozen:
                if (slotSeconds > 0) FreezeSprite(sprite, role, monster, startTicks, slotSeconds, (int)tag);
                break;
            case Stunned:
                StunSprite(sprite, role, startTicks, slotSeconds);
                break;
            case Slowed or SpedUp:
                if (slotSeconds > 0) SetSpeed(sprite, tag, slotSeconds);
                if (statusID == (int)Slowed) AddSlowDec(sprite, startTicks, slotSeconds);
                else AddSpeedUpDec(sprite, startTicks, slotSeconds);
                break;
            case Clumsy:
                AddHitDownDec(sprite, startTicks, slotSeconds);
                break;
            case Weak:
                AddAttackDownDec(sprite, startTicks, slotSeconds);
                break;
            case Exposed:
                AddDefenseDownDec(sprite, startTicks, slotSeconds);
                break;
            case Drunk:
                AddZuiJiuEffect(sprite, startTicks, slotSeconds);
                break;
            case Rooted:
                if (slotSeconds < 0) break;
                SetSpeed(sprite, tag, slotSeconds);
                AddDingShenDec(sprite, startTicks, slotSeconds);
                break;
            case GrailSlowed:
                AddShengbeiSlowDown(sprite, startTicks, slotSeconds, (int)tag);
                break;
            case BeastForm:
                if (monster != null) ReplaceBeast(sprite, monster, slotSeconds);
                break;
            case Veiled:
                AddHideBody(sprite, startTicks, slotSeconds);
                break;
            case >= FirstEssence and <= LastEssence:
                AddJingYuanJiNengEffect(sprite, startTicks, slotSeconds, (int)tag);
                break;
            default:
                UIEventCenter.Instance.Execute(EventType.AddRoleStatusDataChanged, roleID, statusID, startTicks, slotSeconds, tag, sprite);
                break;
        }
    });

    private void PoisonSprite(GSprite sprite, RoleData? role, MonsterData? monster, long startTicks, int seconds)
    {
        if (role != null)
        {
            role.ZhongDuStart = startTicks;
            role.ZhongDuSeconds = seconds;
            AddZhongDuStatus(sprite, role);
        }
        else if (monster != null)
        {
            monster.ZhongDuStart = startTicks;
            monster.ZhongDuSeconds = seconds;
            AddZhongDuStatusToMonster(sprite, monster);
        }
    }

    private void StunSprite(GSprite sprite, RoleData? role, long startTicks, int seconds)
    {
        if (role != null)
        {
            role.DongJieStart = startTicks;
            role.DongJieSeconds = seconds;
            role.DongJieMills = seconds * 1000;
            sprite.DingShenEndTime = startTicks + seconds * 1000;
        }
        if (seconds > 0) AddHunMiDec(sprite, startTicks, seconds);
        else ReleaseSprite(sprite);
    }

    private static void SetSpeed(GSprite sprite, double speed, int seconds)
    {
        sprite.MovingSpeedMills = seconds * 1000;
        sprite.MoveSpeed = speed;
    }

    /// <summary>Loads a summoned beast again, because it stands up or sits down.</summary>
    private void ReplaceBeast(GSprite sprite, MonsterData monster, int status)
    {
        monster.ShenShouStatus = status;
        monster.IsShowShenShouAni = true;
        monster.MoveData = "";
        monster.PosX = sprite.cx;
        monster.PosY = sprite.cy;
        monster.RoleDirection = sprite.Direction;
        RemoveMonster(monster.RoleID);
        ToLoadMonster(monster, monster.PosX, monster.PosY, monster.RoleDirection);
    }

    /// <summary>Called when a buff of another player begins or is renewed.</summary>
    public void SeverChangeOtherBuffState(int roleID, long startTicks, int slotSeconds, double tag)
    {
        if (roleID == Global.Data.RoleID || Global.FindRoleDataByID(roleID) is not { } role || ObjectsManager.FindSprite(roleID) == null)
            return;
        var id = (int)tag;
        var buff = Global.GetBufferDataByID(id, role);
        if (buff == null) (role.BufferDataList ??= []).Add(buff = new BufferData { BufferID = id });
        buff.StartTime = startTicks;
        buff.BufferSecs = slotSeconds;
    }

    public void ServerNewDeco(DecorationData decoData) => RunIfMapLoaded(() =>
    {
        if (Leader != null && !Telegraphs.Add(decoData)) AddNewMapDeco(decoData);
    });

    public void ServerNewDecoEx(DecorationExData decoExData) => RunIfMapLoaded(() =>
    {
        if (Leader != null) AddNewDecorationToMap(decoExData);
    });

    public void ServerDelDeco(int decoAutoID) => RunIfMapLoaded(() =>
    {
        Telegraphs.Remove(decoAutoID);
        if (Leader != null) DelMapDeco(decoAutoID);
    });

    /// <summary>Freezes a sprite and shows why: frost, or what a skill leaves on it, such as a web. The new effect replaces the previous
    /// one.</summary>
    private void FreezeSprite(GSprite sprite, RoleData? role, MonsterData? monster, long startTicks, int seconds, int skill)
    {
        var effect = ConfigMagicInfos.GetMaigcInfoVOByCode(skill) is { DelayDecoration: > 0 and var look } ? look : FrostEffect;
        if (effect != sprite.FreezeEffect) sprite.StatusEffects.End(sprite.FreezeEffect);
        sprite.FreezeEffect = effect;
        if (role != null)
        {
            role.DongJieStart = startTicks;
            role.DongJieSeconds = seconds;
            role.DongJieMills = seconds * 1000;
        }
        else if (monster != null)
        {
            monster.FaintStart = startTicks;
            monster.FaintSeconds = seconds;
        }
        if (sprite == Leader) InterruptMovement(sprite, sprite.Coordinate);
        StopMoving(sprite);
        sprite.DingShenEndTime = startTicks + seconds * 1000L;
        if (role != null) AddDongJieStatus(sprite, role);
        else AddDongJieMonsterStatus(sprite, monster);
    }

    /// <summary>Ends freezing, rooting and stunning early, whatever has caused them.</summary>
    private static void ReleaseSprite(GSprite sprite)
    {
        sprite.DingShenEndTime = 0;
        foreach (var effect in (ReadOnlySpan<int>)[sprite.FreezeEffect, StunEffect, RootEffect]) sprite.StatusEffects.End(effect);
    }
}
