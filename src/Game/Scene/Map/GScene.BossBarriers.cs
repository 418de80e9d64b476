using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Barriers open and close passages during a fight. Each consists of a scenery object and a line of blocked cells.
public partial class GScene
{
    private const int BarrierShown = 1;

    /// <summary>First cell and length of the barrier in the temple of angels.</summary>
    private const int TempleBarX = 44, TempleBarY = 51, TempleBarLength = 3;

    /// <summary>Shows (1) or hides (0) all barriers. With a negative value each keeps its state.</summary>
    public void SetGuangMuStateAll(int show)
    {
        // Barriers may share cells, so those that are shown come last.
        foreach (var barrier in CurrentMapData?.GuangMuDict.Values.OrderBy(other => (show >= 0 ? show : other.Show) == BarrierShown)
            .ToList() ?? [])
            SetGuangMuState(barrier, show >= 0 ? show : barrier.Show);
    }

    /// <summary>Shows (1) or hides (0) one barrier. The map id -1 means the current map.</summary>
    public void SetGuangMuState(int id, int show, int mapCode)
    {
        if (mapCode >= 0 && mapCode != MapCode || CurrentMapData?.GuangMuDict.GetValueOrDefault(id) is not { } barrier)
            return;
        SetGuangMuState(barrier, show);
        SetGuangMuStateAll(-1);
    }

    /// <summary>Blocks the way in the temple of angels.</summary>
    public void AddTiaShiShenDianZuDang0() => SetTempleBar(0);

    /// <summary>Shows (1) or hides (0) a barrier of the current map.</summary>
    public void SetGuangMuState(GGuangMuData barrier, int show)
    {
        SceneObject? instance = null;
        foreach (var part in barrier.Path.Split('/'))
            if ((instance = EngineUtils.FindGameObjectByName(instance, part)) == null)
                return;
        barrier.Show = show;
        instance!.SetActive(show != 0);
        if (barrier.ZuDangs is not [var from, var to, ..] || CurrentMapData?.fixedObstruction is not { } ground)
            return;
        var steps = (int)Math.Min(Global.GetTwoPointDistance(from, to), ground.GetLength(0) + ground.GetLength(1)) + 1;
        for (var half = 0; half <= steps * 2; half++)
        {
            var place = Vector2.Lerp(new Vector2(from.X, from.Y), new Vector2(to.X, to.Y), half / (steps * 2f));
            var x = (int)place.X;
            var y = (int)place.Y;
            Set(x, y);
            Set(x + 1, y);
            Set(x, y + 1);
        }

        void Set(int x, int y)
        {
            if (!IsInside(x, y, ground))
                return;
            // If another barrier blocks this cell, it knows the original value.
            var original = ground[x, y];
            foreach (var other in CurrentMapData!.GuangMuDict.Values) original = other.ResetValue(x, y, original);
            ground[x, y] = show == BarrierShown ? barrier.SetValue(x, y, 0, original) : barrier.ResetValue(x, y, ground[x, y]);
        }
    }

    private void SetTempleBar(byte value)
    {
        if (CurrentMapData?.fixedObstruction is not { } ground)
            return;
        for (var i = 0; i < TempleBarLength; i++)
            foreach (var y in (ReadOnlySpan<int>)[TempleBarY + i, TempleBarY + i + 1])
                if (IsInside(TempleBarX + i, y, ground)) ground[TempleBarX + i, y] = value;
    }
}
