using System.Diagnostics;
using Dawnmere.Builder;
using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Widgets;
using UI;

namespace Dawnmere.Bench;

/// <summary>How long the player waits for a panel: the call that opens it and the pass that lays it out.</summary>
public static class PanelBench
{
    private const int Openings = 60;
    private const double Frame = 16;

    private static readonly UIDefine[] Panels =
    [
        UIDefine.UserLogin, UIDefine.eSystemSettingPart, UIDefine.eMessageBox, UIDefine.InviteActivityMessageBoxPart, UIDefine.AgeTip,
    ];

    public static void Run(BenchTable table)
    {
        World.Clear(survivorsToo: true);
        var folder = Directory.CreateTempSubdirectory("dawnmere").FullName;
        new PackageBuilder(FindContent(), folder + "/StreamingAssets").Build();
        var before = Device.DataPath;
        Device.DataPath = folder;
        GameHost.Start("en");
        foreach (var panel in Panels)
        {
            var data = UIManager.Instance.Setting.UIDatas[(int)panel];
            data.mask &= ~UIData.UI_MASK_BlurBak;
            Measure(panel, data.panelType.Name, table);
        }
        UIManager.Instance.DestroyAll();
        World.Clear(survivorsToo: true);
        Device.DataPath = before;
        Directory.Delete(folder, recursive: true);
    }

    private static void Measure(UIDefine panel, string name, BenchTable table)
    {
        var times = new double[Openings];
        for (var i = 0; i < Openings; i++)
        {
            var start = Stopwatch.GetTimestamp();
            UIManager.Instance.OpenUI(panel);
            UIPanel.list[0].MManualLateUpdate();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            UIManager.Close(panel);
            GameLoop.Step(1 / 60.0);
        }
        var middle = times.Order().ElementAt(Openings / 2);
        table.Row($"panels: {name} opens", $"{middle:0.00} ms", $"less than a frame ({Frame} ms)", middle < Frame);
    }

    private static string FindContent()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            if (Directory.Exists(Path.Combine(at.FullName, "content", "ui")))
                return Path.Combine(at.FullName, "content");
        throw new DirectoryNotFoundException("start the benchmarks from the project");
    }
}
