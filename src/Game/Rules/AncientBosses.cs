namespace Dawnmere.Game;

/// <summary>Tells from the clock whether an ancient boss is up.</summary>
public static class AncientBosses
{
    private const int Gone = 0;
    private const int Expected = 1;
    private const int Up = 2;

    extension(ShangGuBossInfoData boss)
    {
        /// <summary>0 when nobody knows when it returns, 1 when it is expected, 2 when it is up.</summary>
        public int BossState
        {
            get
            {
                if (boss.RefreshTime == DateTime.MinValue || boss.KillTime >= boss.RefreshTime) return Gone;
                return TimeManager.GetCorrectDateTime() < boss.RefreshTime ? Expected : Up;
            }
        }

        /// <summary>The seconds until it returns; what was counted last stays when it is not expected.</summary>
        public int LeftTime
        {
            get
            {
                if (boss.BossState == Expected)
                    boss.leftTime = (int)(Seconds(boss.RefreshTime) - Seconds(TimeManager.GetCorrectDateTime()));
                return boss.leftTime;
            }
        }
    }

    private static long Seconds(DateTime time) => time.Ticks / TimeSpan.TicksPerSecond;
}
