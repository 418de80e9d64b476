using static Server.Data.RoleStatusIDs;

namespace ZaVidaRideva.GameEngine.Scene;

// The server tells what works on somebody for a time.
public partial class GScene
{
    /// <summary>A state begins, changes or ends.</summary>
    /// <param name="startTicks">Milliseconds of the server's clock.</param>
    /// <param name="slotSeconds">How long it lasts; 0 ends it.</param>
    /// <param name="tag">How strong it is, or which one of its kind.</param>
    public void ServerRoleStatusChanged(int roleID, int statusID, long startTicks, int slotSeconds, double tag) => RunIfMapLoaded(() =>
    {
        if (ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        var role = RoleDataOf(roleID);
        var monster = role == null ? Global.Data.SystemMonsters.GetValueOrDefault(roleID) : null;
        if (role == null && Global.Data.Heros.ContainsKey(roleID)) role = new RoleData { RoleID = roleID };
        var mills = slotSeconds * 1000;
        switch ((RoleStatusIDs)statusID)
        {
            case MageShield:
                if (role == null) break;
                role.FSHuDunStart = startTicks;
                role.FSHuDunSeconds = slotSeconds;
                AddFSHuDunDec(sprite, role);
                break;
            case Poisoned when role != null:
                role.ZhongDuStart = startTicks;
                role.ZhongDuSeconds = slotSeconds;
                AddZhongDuStatus(sprite, role);
                break;
            case Poisoned:
                if (monster == null) break;
                monster.ZhongDuStart = startTicks;
                monster.ZhongDuSeconds = slotSeconds;
                AddZhongDuStatusToMonster(sprite, monster);
                break;
            case Frozen:
                if (slotSeconds > 0) Freeze(sprite, role, monster, startTicks, slotSeconds, (int)tag);
                break;
            case Stunned:
                if (role != null) (role.DongJieStart, role.DongJieSeconds, role.DongJieMills, sprite.DingShenEndTime) = (startTicks, slotSeconds, mills, startTicks + mills);
                if (slotSeconds > 0) AddHunMiDec(sprite, startTicks, slotSeconds);
                else Free(sprite);
                break;
            case Slowed or SpedUp:
                if (slotSeconds > 0) (sprite.MovingSpeedMills, sprite.MoveSpeed) = (mills, tag);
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
                sprite.MovingSpeedMills = mills;
                sprite.MoveSpeed = tag;
                AddDingShenDec(sprite, startTicks, slotSeconds);
                break;
            case GrailSlowed:
                AddShengbeiSlowDown(sprite, startTicks, slotSeconds, (int)tag);
                break;
            case BeastForm:
                if (monster == null) break;
                monster.ShenShouStatus = slotSeconds;
                monster.IsShowShenShouAni = true;
                monster.MoveData = "";
                (monster.PosX, monster.PosY, monster.RoleDirection) = (sprite.cx, sprite.cy, sprite.Direction);
                RemoveMonster(roleID);
                ToLoadMonster(monster, monster.PosX, monster.PosY, monster.RoleDirection);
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

    /// <summary>A buff of another role begins or is renewed.</summary>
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

    /// <summary>Frost holds whom it meets; so does what a skill leaves on him, a web or a claw. What holds him longer takes the place of the other.</summary>
    private void Freeze(GSprite sprite, RoleData? role, MonsterData? monster, long startTicks, int seconds, int skill)
    {
        var hold = ConfigMagicInfos.GetMaigcInfoVOByCode(skill) is { DelayDecoration: > 0 and var look } ? look : Frost;
        if (hold != sprite.HeldBy) sprite.StatusEffects.End(sprite.HeldBy);
        sprite.HeldBy = hold;
        if (role != null) (role.DongJieStart, role.DongJieSeconds, role.DongJieMills) = (startTicks, seconds, seconds * 1000);
        else if (monster != null) (monster.FaintStart, monster.FaintSeconds) = (startTicks, seconds);
        if (sprite == Leader) Interrupt(sprite, sprite.Coordinate);
        StopMoving(sprite);
        sprite.DingShenEndTime = startTicks + seconds * 1000L;
        if (role != null) AddDongJieStatus(sprite, role);
        else AddDongJieMonsterStatus(sprite, monster);
    }

    /// <summary>He can go again before his time, whatever has held him.</summary>
    private static void Free(GSprite sprite)
    {
        sprite.DingShenEndTime = 0;
        foreach (var hold in (ReadOnlySpan<int>)[sprite.HeldBy, Stun, HeldFast]) sprite.StatusEffects.End(hold);
    }
}
