using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Curtains of light open and close passages while one plays: a thing in the scenery, and a line of cells that it bars.
public partial class GScene
{
    private const int Shown = 1;

    /// <summary>The bar in the temple of angels, from its first cell on.</summary>
    private const int BarX = 44, BarY = 51, BarLength = 3;

    /// <summary>Shows (1) or hides (0) all of them; below 0 each keeps its own state.</summary>
    public void SetGuangMuStateAll(int show)
    {
        // Some share cells: those that are shown have the last word.
        foreach (var curtain in CurrentMapData?.GuangMuDict.Values.OrderBy(curtain => (show >= 0 ? show : curtain.Show) == Shown).ToList() ?? [])
            SetGuangMuState(curtain, show >= 0 ? show : curtain.Show);
    }

    /// <summary>Shows or hides one. A map of -1 stands for the one the leader is on.</summary>
    public void SetGuangMuState(int id, int show, int mapCode)
    {
        if (mapCode >= 0 && mapCode != MapCode || CurrentMapData?.GuangMuDict.GetValueOrDefault(id) is not { } curtain)
            return;
        SetGuangMuState(curtain, show);
        SetGuangMuStateAll(-1);
    }

    /// <summary>Bars the temple of angels.</summary>
    public void AddTiaShiShenDianZuDang0() => SetBar(0);

    /// <summary>Shows (1) or hides (0) one of this map.</summary>
    public void SetGuangMuState(GGuangMuData curtain, int show)
    {
        SceneObject? thing = null;
        foreach (var part in curtain.Path.Split('/'))
            if ((thing = EngineUtils.FindGameObjectByName(thing, part)) == null)
                return;
        curtain.Show = show;
        thing!.SetActive(show != 0);
        if (curtain.ZuDangs is not [var from, var to, ..] || CurrentMapData?.fixedObstruction is not { } ground)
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
            // Where another one bars the cell, that one knows what it held before.
            var first = ground[x, y];
            foreach (var other in CurrentMapData!.GuangMuDict.Values) first = other.ResetValue(x, y, first);
            ground[x, y] = show == Shown ? curtain.SetValue(x, y, 0, first) : curtain.ResetValue(x, y, ground[x, y]);
        }
    }

    private void SetBar(byte value)
    {
        if (CurrentMapData?.fixedObstruction is not { } ground)
            return;
        for (var i = 0; i < BarLength; i++)
            foreach (var y in (ReadOnlySpan<int>)[BarY + i, BarY + i + 1])
                if (IsInside(BarX + i, y, ground)) ground[BarX + i, y] = value;
    }
}
