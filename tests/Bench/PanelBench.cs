using System.Diagnostics;
using Dawnmere.Engine;
using Dawnmere.Widgets;
using UI;

namespace Dawnmere.Bench;

/// <summary>Measures how long the player waits for a panel: opening it and its first layout.</summary>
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
        using var game = new PackedGame();
        foreach (var panel in Panels)
        {
            var data = UIManager.Instance.Setting.UIDatas[(int)panel];
            data.mask &= ~UIData.UI_MASK_BlurBak;
            Measure(panel, data.panelType.Name, table);
        }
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
}
