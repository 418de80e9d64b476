using ZaVidaRideva.GameEngine.Network.Tools;

namespace Server.Data;

public partial class ShangGuBossInfoData
{
    private const int NotScheduled = 0;
    private const int WaitingForRespawn = 1;
    private const int Alive = 2;

    /// <summary>0 when nobody knows when it returns, 1 when it is expected, 2 when it is up.</summary>
    public int BossState
    {
        get
        {
            if (RefreshTime == DateTime.MinValue || KillTime >= RefreshTime) return NotScheduled;
            return TimeManager.GetCorrectDateTime() < RefreshTime ? WaitingForRespawn : Alive;
        }
    }

    /// <summary>The seconds until it returns; what was counted last stays when it is not expected.</summary>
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
