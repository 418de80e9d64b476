namespace Dawnmere.Protocol;

public partial class GameConfigs
{
    public enum Types
    {
        Normal,
        BanShu,
        HanGuo,
    }

    /// <summary>What the server has said last.</summary>
    public static GameConfigs? Context;

    /// <summary>The edition of the game, one of <see cref="Types"/>.</summary>
    public static int IsVersionDepartment() => Context?.SongShenControl switch
    {
        1 => (int)Types.BanShu,
        2 => (int)Types.HanGuo,
        _ => (int)Types.Normal,
    };
}
