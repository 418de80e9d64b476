/*
 * Times the late update of a panel in a scene of 5,000 labels and textures, while all, one in a
 * hundred or none of the widgets change between passes. Run builds the scene, lets Measure time
 * each case and writes rows that compare the cases with each other, so the limits do not depend on
 * the speed of the machine. It clears the shared World before and after.
 */
using System.Diagnostics;
using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Widgets;

namespace Dawnmere.Bench;

/// <summary>Measures the update of all panels with 5,000 widgets. A few changes must be much cheaper than many.</summary>
public static class WidgetBench
{
    private const int Count = 5000, Passes = 300;

    public static void Run(BenchTable table)
    {
        World.Clear(survivorsToo: true);
        var top = UIRoot.Create().Host;
        var widgets = new UIWidget[Count];
        for (var i = 0; i < Count; i++)
        {
            // Half labels and half textures, on ten panels.
            if (i % (Count / 10) == 0)
                top = new SceneObject("Panel", UIRoot.list[0].Host).AddComponent(new UIPanel { depth = i }).Host;
            // Widgets stand in rows of 100, 12 units apart: number 250 lands at x = 50 * 12 - 600
            // = 0 and y = 2 * 12 - 300 = -276.
            widgets[i] = i % 2 == 0
                ? new UILabel { text = "Level 12", depth = 1 }
                : new UITexture { mainTexture = Texture2D.White };
            new SceneObject("Widget", top).AddComponent(widgets[i]);
            widgets[i].Transform.LocalPosition = new Vector3(i % 100 * 12 - 600, i / 100 * 12 - 300, 0);
        }
        var panel = UIPanel.list[0];
        // The result of this first run is dropped, so that the cost of first use does not count.
        Measure(panel, widgets, 1, out _);
        var all = Measure(panel, widgets, 1, out _);
        var few = Measure(panel, widgets, 100, out var garbage);
        var none = Measure(panel, widgets, int.MaxValue, out _);
        table.Row("widgets: 1 in 100 of 5,000 changes", $"{few * 1000:0} us", $"a tenth of all ({all * 1000:0} us)", few <= all / 10);
        table.Row("widgets: nothing changes", $"{none * 1000:0} us", "less than that", none <= few * 1.2);
        table.Row("widgets: garbage of a pass", $"{garbage} B", "0 B", garbage == 0);
        World.Clear(survivorsToo: true);
    }

    /// <summary>Returns the median time in ms if every n-th widget changes its position and colour.</summary>
    private static double Measure(UIPanel panel, UIWidget[] widgets, int every, out long garbage)
    {
        var times = new double[Passes];
        garbage = 0;
        for (var pass = 0; pass < Passes; pass++)
        {
            // The start shifts with the pass: with every = 100, pass 3 changes widgets 3, 103 and
            // so on up to 4903, which are 50. For int.MaxValue the loop starts at its end and
            // changes nothing.
            for (long i = every == int.MaxValue ? Count : pass % every; i < Count; i += every)
            {
                widgets[i].Transform.LocalPosition += new Vector3(pass % 2 == 0 ? 1 : -1, 0, 0);
                widgets[i].color = new Color(pass % 7 / 7f, 1, 1);
            }
            // The counters start after the changes, so only the update itself is measured.
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            panel.MManualLateUpdate();
            times[pass] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            garbage += GC.GetAllocatedBytesForCurrentThread() - before;
        }
        garbage /= Passes;
        return times.Order().ElementAt(Passes / 2);
    }
}
