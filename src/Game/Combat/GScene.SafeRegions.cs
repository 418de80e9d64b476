namespace ZaVidaRideva.GameEngine.Scene;

// Where nobody is fought, and how near one must be to take part.
public partial class GScene
{
    /// <summary>Cells that are safe for good, and those that a villager keeps safe.</summary>
    private const byte SafeCell = 255, NpcSafeCell = 254;

    /// <summary>From how far one gathers, in centimetres.</summary>
    public int CaiJiGridNum = 400;

    private const int NpcRange = 370;
    private const int DefaultBossRange = 500;
    private const int GatheringDisabledParam = 67;

    /// <summary>The next look tells, whether anything has changed or not.</summary>
    public bool FirstJugeSafeRegion = true, FirstJugeSafeRegionWithoutNPC = true;

    /// <summary>The leader stands where it is safe.</summary>
    public bool IsInSafeRegion { get; private set; } = true;

    /// <summary>He has been where it is safe for good, and has not left since.</summary>
    public bool IsInSafeRegionWithoutNPC { get; private set; } = true;

    public bool InSafeRegion() => InSafeRegion(Leader);

    public static bool InSafeRegion(GSprite? sprite) => TerrainUnder(sprite) is SafeCell or NpcSafeCell;

    public bool InSafeRegionWithoutNPC() => TerrainUnder(Leader) == SafeCell;

    /// <summary>Looks whether the leader has come into safety or left it; true when he has.</summary>
    public bool JugeSafeRegion()
    {
        var isSafe = InSafeRegion();
        // The strip around a villager counts as neither in nor out.
        if (InSafeRegionWithoutNPC() || !isSafe)
        {
            var isFree = isSafe;
            if (IsInSafeRegionWithoutNPC != isFree || FirstJugeSafeRegionWithoutNPC)
            {
                IsInSafeRegionWithoutNPC = isFree;
                FirstJugeSafeRegionWithoutNPC = false;
                Global.IsInSafeRegionWithoutNPC = isFree;
                SafeRegionWithoutNPCNotify?.Invoke(isFree);
            }
        }
        if (IsInSafeRegion == isSafe && !FirstJugeSafeRegion)
            return false;
        IsInSafeRegion = isSafe;
        FirstJugeSafeRegion = false;
        Global.IsInSafeRegion = isSafe;
        Leader?.ChangeWeaponsPosition(isSafe);
        SafeRegionNotfiy?.Invoke(isSafe);
        return true;
    }

    public bool IsCaiJiRange(int posx, int posy) => IsInReach(posx, posy, CaiJiGridNum);

    public bool IsInNpcRange(int posx, int posy) => IsInReach(posx, posy, NpcRange);

    public bool IsInBossRange(int posx, int posy) => IsInReach(posx, posy, ConfigSystemParam.GetSystemParamIntByName("QDBoss") * 100);

    public bool ShangHaiPaiHangRange(int posx, int posy, int monsterID) =>
        IsInReach(posx, posy, ConfigPMDiaoLuoCiShu.Instance.GetPMDiaoLuoCiShuVODataByMonsterID(monsterID)?.BanJing * 100
        ?? DefaultBossRange);

    public bool IsLongYueBossRange(int posx, int posy, int monsterID) =>
        IsInReach(posx, posy, ConfigActivityFatigue.Instance.GetActivityFatigueVOByMonsterID(monsterID)?.BanJing * 100 ?? DefaultBossRange);

    public static bool IsCanShowCaiJiHand() => Global.GetRoleCommonUseParamsValue(GatheringDisabledParam) <= 0;

    private bool IsInReach(int x, int y, long radius) =>
        Leader is { } leader && Global.InCircle(new Point(x, y), leader.Coordinate, radius);

    /// <summary>0 where there is no map.</summary>
    private static byte TerrainUnder(GSprite? sprite)
    {
        if (sprite == null || Global.CurrentMapData is not { TerrainWithTeleports: { } terrain } map)
            return 0;
        var isOnMap = sprite.cx >= 0 && sprite.cy >= 0 && sprite.cx < map.MapWidth && sprite.cy < map.MapHeight;
        return isOnMap ? terrain[sprite.cx / map.GridSizeX, sprite.cy / map.GridSizeY] : (byte)0;
    }
}
