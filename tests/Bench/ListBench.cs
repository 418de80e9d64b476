/*
 * Measures two costs of the user interface and adds a table row for each. Scroll times single
 * frames of a long list and counts the memory they allocate; LayOut times the compilation of a
 * long marked-up text. Both judge by the median, so a few slow runs do not decide the result. Run
 * creates the root object that Scroll builds under, and clears the world before and after.
 */
using System.Diagnostics;
using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Widgets;

namespace Dawnmere.Bench;

/// <summary>Measures scrolling in a list with 10,000 rows, and the layout of a long chat.</summary>
public static class ListBench
{
    /// <summary>
    /// The scroll covers 2000 x 37 = 74,000 units of a list 10,000 x 40 = 400,000 long, so it does
    /// not reach the end.
    /// </summary>
    private const int Rows = 10_000, Frames = 2000, Lines = 200, Times = 40;

    public static void Run(BenchTable table)
    {
        World.Clear(survivorsToo: true);
        var top = UIRoot.Create().Host;
        Scroll(table, top);
        LayOut(table, top);
        World.Clear(survivorsToo: true);
    }

    private static void Scroll(BenchTable table, SceneObject top)
    {
        var view = new SceneObject("View", top);
        view.AddComponent(new UIPanel { clipping = UIClipping.SoftEdges, baseClipRegion = new Vector4(0, 0, 400, 480), depth = 1 });
        var scroll = view.AddComponent(new UIScrollView { movement = UIScrollMovement.Vertical });
        var cell = new SceneObject("Cell", view);
        new SceneObject("Text", cell).AddComponent(new UILabel { overflowMethod = UIOverflow.ResizeFreely });
        var list = new SceneObject("List", view)
            .AddComponent(new XWrapContent
            {
                cellHeight = 40,
                movement = XWrapContent.Movement.VerticalUp,
                itemTemp = cell.AddComponent<TextCell>()
            });
        cell.SetActive(false);
        // The texts are created here in advance, so they do not count as garbage of the scrolling.
        list.InitItemData(Enumerable.Range(0, Rows).Select(static row => $"Row {row}").ToList());
        GameLoop.Step(1 / 60.0);

        var times = new double[Frames];
        var garbage = 0L;
        // Negative steps are the unmeasured way there. A step of 37 with rows of 40 passes a row
        // edge in 37 of 40 frames, so the median frame includes a row change.
        for (var i = -Frames; i < Frames; i++)
        {
            // Scroll there and back. The first way only creates the rows.
            scroll.MoveRelative(new Vector3(0, i < 0 ? 37 : -37, 0));
            // Read after the move, so the figures cover GameLoop.Step alone, and only what this
            // thread allocates.
            var before = GC.GetAllocatedBytesForCurrentThread();
            var start = Stopwatch.GetTimestamp();
            GameLoop.Step(1 / 60.0);
            if (i < 0)
                continue;
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            garbage += GC.GetAllocatedBytesForCurrentThread() - before;
        }
        var middle = times.Order().ElementAt(Frames / 2);
        // The integer division rounds down: fewer than 2000 bytes over all measured frames count
        // as 0 B.
        table.Row("lists: 10,000 rows scroll", $"{middle:0.000} ms, {garbage / Frames} B", "less than 1 ms, 0 B",
            middle < 1 && garbage / Frames == 0);
        UITools.Destroy(view);
    }

    private static void LayOut(BenchTable table, SceneObject top)
    {
        var line = "<font color=#FFCD6B>[World]</font> <a href='Role_7'><font color=#7FDB78>Aurelia</font></a>: who goes to the old mill?";
        var layout = new MarkupLayout();
        RichTextRenderer.Current ??= new RichTextDevice();
        // There is no break after the last line, so the check for 200 lines below also fails if a
        // line wraps at the width of 900.
        var text = string.Join("<br>", Enumerable.Repeat(line, Lines));
        var times = new double[Times];
        for (var i = 0; i < Times; i++)
        {
            var start = Stopwatch.GetTimestamp();
            layout.Compile(text, 900, false, RichTextRenderer.Current);
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        var middle = times.Order().ElementAt(Times / 2);
        table.Row($"lists: {layout.LineCount} lines of rich text are laid out", $"{middle:0.00} ms", "less than 5 ms",
            middle < 5 && layout.LineCount == Lines);
    }

    private sealed class TextCell : XBaseCell
    {
        private UILabel? _label;

        /// <summary>
        /// The label is looked up once and then kept. The search includes inactive objects because
        /// the template is switched off. Data that is not a string clears the text, so a reused
        /// cell does not show its previous row.
        /// </summary>
        public override void OnRefreshItemData(object? data) =>
            (_label ??= GetComponentInChildren<UILabel>(includeInactive: true))!.text = data as string ?? "";
    }
}
