namespace ZaVidaRideva.GameEngine.Scene;

// Safe zones, and the ranges for gathering, NPCs and boss panels.
public partial class GScene
{
    /// <summary>Terrain values of a safe cell, and of a cell that is safe because of an NPC.</summary>
    private const byte SafeCell = 255, NpcSafeCell = 254;

    /// <summary>Range for gathering, in cm.</summary>
    public int CaiJiGridNum = 400;

    private const int NpcRange = 370;
    private const int DefaultBossRange = 500;
    private const int GatheringDisabledParam = 67;

    /// <summary>Set to make the next check notify the scripts, even if nothing has changed.</summary>
    public bool FirstJugeSafeRegion = true, FirstJugeSafeRegionWithoutNPC = true;

    /// <summary>Result of the last check.</summary>
    public bool IsInSafeRegion { get; private set; }

    /// <summary>Result of the last check that ignored the safe cells around NPCs.</summary>
    public bool IsInSafeRegionWithoutNPC { get; private set; }

    public bool InSafeRegion() => InSafeRegion(Leader);

    public static bool InSafeRegion(GSprite? sprite) => TerrainUnder(sprite) is SafeCell or NpcSafeCell;

    public bool InSafeRegionWithoutNPC() => TerrainUnder(Leader) == SafeCell;

    /// <summary>Updates both safe-zone states and notifies the scripts of changes. Returns whether <see cref="SafeRegionNotfiy"/> was
    /// raised.</summary>
    public bool JugeSafeRegion()
    {
        var isSafe = InSafeRegion();
        // IsInSafeRegionWithoutNPC does not change on a safe cell around an NPC.
        if (InSafeRegionWithoutNPC() || !isSafe)
        {
            if (IsInSafeRegionWithoutNPC != isSafe || FirstJugeSafeRegionWithoutNPC)
            {
                IsInSafeRegionWithoutNPC = isSafe;
                FirstJugeSafeRegionWithoutNPC = false;
                Global.IsInSafeRegionWithoutNPC = isSafe;
                SafeRegionWithoutNPCNotify?.Invoke(isSafe);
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

    public bool IsCaiJiRange(int posx, int posy) => IsWithin(posx, posy, CaiJiGridNum);

    public bool IsInNpcRange(int posx, int posy) => IsWithin(posx, posy, NpcRange);

    public bool IsInBossRange(int posx, int posy) => IsWithin(posx, posy, ConfigSystemParam.GetSystemParamIntByName("QDBoss") * 100);

    public bool ShangHaiPaiHangRange(int posx, int posy, int monsterID)
    {
        var row = ConfigPMDiaoLuoCiShu.Instance.GetPMDiaoLuoCiShuVODataByMonsterID(monsterID);
        return IsWithin(posx, posy, row?.BanJing * 100 ?? DefaultBossRange);
    }

    public bool IsLongYueBossRange(int posx, int posy, int monsterID)
    {
        var row = ConfigActivityFatigue.Instance.GetActivityFatigueVOByMonsterID(monsterID);
        return IsWithin(posx, posy, row?.BanJing * 100 ?? DefaultBossRange);
    }

    public static bool IsCanShowCaiJiHand() => Global.GetRoleCommonUseParamsValue(GatheringDisabledParam) <= 0;

    private bool IsWithin(int x, int y, long radius) =>
        Leader is { } leader && Global.InCircle(new Point(x, y), leader.Coordinate, radius);

    /// <summary>Returns the terrain value of the sprite's cell; 0 without a map.</summary>
    private static byte TerrainUnder(GSprite? sprite)
    {
        if (sprite == null || Global.CurrentMapData is not { TerrainWithTeleports: { } terrain } map)
            return 0;
        var isOnMap = sprite.cx >= 0 && sprite.cy >= 0 && sprite.cx < map.MapWidth && sprite.cy < map.MapHeight;
        return isOnMap ? terrain[sprite.cx / map.GridSizeX, sprite.cy / map.GridSizeY] : (byte)0;
    }
}
