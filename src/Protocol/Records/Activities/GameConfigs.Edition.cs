namespace Dawnmere.Protocol;

public partial class GameConfigs
{
    public enum Types
    {
        Normal,
        BanShu,
        HanGuo,
    }

    /// <summary>The latest configuration from the server; null if none was received.</summary>
    public static GameConfigs? Context;

    /// <summary>Returns the edition of the game, one of <see cref="Types"/>.</summary>
    public static int IsVersionDepartment() => Context?.SongShenControl switch
    {
        1 => (int)Types.BanShu,
        2 => (int)Types.HanGuo,
        _ => (int)Types.Normal,
    };
}
