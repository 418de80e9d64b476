namespace Dawnmere.Game;

/// <summary>Shape of the area that a skill hits.</summary>
public enum ScanType
{
    SCAN_SQUARE = 0,
    SCAN_BEMOVE_SQUARE = 1,
    FRONT_SECTOR = 2,
    ROUNDSCAN = 3,
    ROUND_BEMOVE_SCAN = 4,
    SV_SCAN_EIGHT_X = 5,
    SV_SCAN_AROUND_X = 6,
    SV_SCAN_SIGNLE_X = 7,
    SV_SCAN_SIGNLE_X2 = 8,
    SV_SCAN_RECT_X = 9,
    SV_SCAN_SQUARE = 10,
    Error = 11,
}
