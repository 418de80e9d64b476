using ZaVidaRideva.GameEngine.Network.Tools;

namespace Server.Data;

public partial class ShangGuBossInfoData
{
    private const int NotScheduled = 0;
    private const int WaitingForRespawn = 1;
    private const int Alive = 2;

    /// <summary>0 if no respawn is scheduled, 1 while the respawn time is in the future, 2 while the boss is alive.</summary>
    public int BossState
    {
        get
        {
            if (RefreshTime == DateTime.MinValue || KillTime >= RefreshTime) return NotScheduled;
            return TimeManager.GetCorrectDateTime() < RefreshTime ? WaitingForRespawn : Alive;
        }
    }

    /// <summary>Seconds until the boss respawns. Keeps the last value in the other states.</summary>
    public int LeftTime
    {
        get
        {
            if (BossState == WaitingForRespawn) leftTime = (int)(Seconds(RefreshTime) - Seconds(TimeManager.GetCorrectDateTime()));
            return leftTime;
        }
    }

    private static long Seconds(DateTime time) => time.Ticks / TimeSpan.TicksPerSecond;
}
