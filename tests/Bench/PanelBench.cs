using System.Diagnostics;
using Dawnmere.Builder;
using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Widgets;
using UI;
using ZaVidaRideva.GameEngine.Logic;

namespace Dawnmere.Bench;

/// <summary>How long the player waits for a panel: the call that opens it and the pass that lays it out.</summary>
public static class PanelBench
{
    private const int Openings = 60;
    private const double Frame = 16;

    public static void Run(BenchTable table)
    {
        World.Clear(survivorsToo: true);
        var folder = Directory.CreateTempSubdirectory("dawnmere").FullName;
        new PackageBuilder(FindContent(), folder + "/StreamingAssets").Build();
        var data = Device.DataPath;
        Device.DataPath = folder;
        var root = UIRoot.Create();
        Global.UICamera = root.Host.GetComponentInChildren<Camera>();
        UIManager.Instance.Init(root.Host);
        var box = UIManager.Instance.Setting.UIDatas[(int)UIDefine.eMessageBox];
        box.mask = UIData.UI_MASK_CACHE;
        Measure("panels: a kept one opens", table);
        box.mask = 0;
        UIManager.Instance.DestroyAll();
        Measure("panels: a new one opens", table);
        UIManager.Instance.DestroyAll();
        World.Clear(survivorsToo: true);
        Device.DataPath = data;
        Directory.Delete(folder, recursive: true);
    }

    private static void Measure(string name, BenchTable table)
    {
        var times = new double[Openings];
        for (var i = 0; i < Openings; i++)
        {
            var start = Stopwatch.GetTimestamp();
            UIMessageBoxMgr.ShowMessageBox(1, "Leave?", "Your group fights on without you.", null);
            UIPanel.list[0].MManualLateUpdate();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            UIManager.Close(UIDefine.eMessageBox);
            GameLoop.Step(1 / 60.0);
        }
        var middle = times.Order().ElementAt(Openings / 2);
        table.Row(name, $"{middle:0.00} ms", $"less than a frame ({Frame} ms)", middle < Frame);
    }

    private static string FindContent()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            if (Directory.Exists(Path.Combine(at.FullName, "content", "ui")))
                return Path.Combine(at.FullName, "content");
        throw new DirectoryNotFoundException("start the benchmarks from the project");
    }
}
