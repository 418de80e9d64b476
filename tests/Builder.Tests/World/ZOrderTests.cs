using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The element that is drawn on top gets clicks and keys.</summary>
public sealed class ZOrderTests(GamePackage package) : TownTestBase(package)
{
    private const int Rowan = 201, Cave = 1, Between = 40;

    private static readonly (UIDefine Panel, object?[] Args)[] Kinds =
    [
        (UIDefine.eBackPack, []), (UIDefine.eCharactor, []), (UIDefine.eChatBox, []), (UIDefine.eWorldNavigationPart, []),
            (UIDefine.eNPCDoingTaskPart, [Rowan]),
        (UIDefine.eSystemSettingPart, []), (UIDefine.eMessageBox, [0, "title", "words", null]),
            (UIDefine.eMyMessageBoxExPart, ["title", "words", "", 0L, false, null, null, Array.Empty<string>()]),
        (UIDefine.Die, []), (UIDefine.CommonFuBenBattleResult, [Cave, true]), (UIDefine.SVOtherShiQuSetting, []),
            (UIDefine.eAutoFindRoadHint, []),
    ];

    private static UIManager Manager => UIManager.Instance;

    [Fact]
    public void Topmost_window_gets_clicks_and_keys()
    {
        LogIn("anna");
        var faults = new List<string>();
        foreach (var below in Kinds)
            foreach (var above in Kinds)
            {
                if (below == above) continue;
                foreach (var (panel, args) in new[] { below, above })
                {
                    Manager.RunForPlayer(() => Manager.OpenUI(panel, args));
                    Step(30);
                }
                var name = $"{below.Panel} below {above.Panel}: ";
                faults.AddRange(Clicks().Distinct().Select(fault => name + fault));
                var open = new[] { below, above }.Select(static kind => Manager.GetIPanelByUIDefine(kind.Panel) as BasePanel)
                    .Where(static panel => panel?.Host.ActiveInHierarchy == true).OrderBy(static panel => OrderOf(panel!)).ToList();
                if (open is [{ } other, { } top] && (top.HandlesEscape || top.IsBlurBak()))
                {
                    Press(Key.Escape);
                    Step(20);
                    if (!Manager.AllPanels.Contains(other)) faults.Add(name + "the key goes below");
                }
                foreach (var (panel, _) in new[] { below, above }) Manager.CloseUIById(panel);
                Step(3);
            }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void Pinned_tooltip_gets_clicks_and_keys_before_a_newer_window()
    {
        LogIn("anna");
        Manager.OpenUI(UIDefine.eBackPack);
        var bag = Wait<BagPart>();
        // Panels that the player opens accept keys at once.
        Manager.RunForPlayer(static () => Manager.OpenUI(UIDefine.eTaskPart));
        Step(30);
        Input.FeedPointer(new(240, 300));
        Step(2);
        var tip = bag.Host.GetComponentInChildren<GoodsTooltip>()!;
        var slot = bag.Host.GetComponentsInChildren<GoodsSlot>().First(static slot => slot.Actions.Count > 0);
        foreach (var key in new[] { Key.Enter, Key.Escape })
        {
            tip.Pin(slot);
            Step(2);
            Assert.All(tip.Buttons.Where(static button => button.IsActiveAndEnabled),
                static button => Assert.Same(button.Host, At(button.Transform.Position)));
            Assert.Same(tip.Background.Host, At(tip.Title.Transform.Position));
            Press(key);
            Step(20);
            Assert.Null(GoodsTooltip.Pinned);
            Assert.True(Manager.UIIsOpen(UIDefine.eBackPack) && Manager.UIIsOpen(UIDefine.eTaskPart), $"{key} goes to a window");
        }
        // A window that he opens afterwards closes the tooltip.
        tip.Pin(slot);
        Manager.RunForPlayer(static () => Manager.OpenUI(UIDefine.eNPCDoingTaskPart, Rowan));
        Step(20);
        Assert.Null(GoodsTooltip.Pinned);

        static SceneObject? At(Vector3 place) => UIPointer.ObjectAt(Global.UICamera!.WorldToScreen(place).AsVector2());
    }

    /// <summary>Returns the points where a click goes to another window than the one that is drawn on top.</summary>
    private static IEnumerable<string> Clicks()
    {
        var hits = new RayHit[64];
        var drawn = UIPanel.list.SelectMany(static panel => panel.widgets)
            .Where(static widget => widget.drawCall != null && widget.finalAlpha > 0.01f).ToList();
        for (var x = Between / 2; x < Screen.WindowWidth; x += Between)
            for (var y = Between / 2; y < Screen.WindowHeight; y += Between)
            {
                var ray = Global.UICamera!.ScreenRay(new(x, y));
                var windows = hits.Take(Physics.RaycastAll(ray, float.MaxValue, Global.UICamera.CullingMask, hits))
                    .Where(static hit => hit.Object.GetComponentInParent<UIPanel>()?.IsVisible(hit.Point) != false)
                        .Select(static hit => WindowOf(hit.Object)).ToHashSet();
                var seen = drawn.Where(widget => windows.Contains(WindowOf(widget.Host)) && Covers(widget, ray.Origin))
                    .MaxBy(static widget => widget.drawCall!.renderQueue);
                if (seen != null && UIPointer.ObjectAt(new(x, y)) is { } under && WindowOf(under) != WindowOf(seen.Host))
                    yield return $"{WindowOf(under)?.Name} has the click on {WindowOf(seen.Host)?.Name}";
            }
    }

    private static int OrderOf(BasePanel panel) =>
        panel.Host.GetComponentsInChildren<UIWidget>().Select(static widget => widget.drawCall?.renderQueue ?? 0).DefaultIfEmpty().Max();

    /// <summary>Returns the top-level object of the interface that contains this one.</summary>
    private static SceneObject? WindowOf(SceneObject thing)
    {
        var at = thing.Transform;
        while (at.Parent is { } above && above.Host.GetComponent<UIRoot>() == null) at = above;
        return at.Host;
    }

    private static bool Covers(UIWidget widget, Vector3 place)
    {
        var at = widget.Transform.InverseTransformPoint(place);
        var edges = widget.drawingDimensions;
        return at.X >= edges.X && at.X <= edges.Z && at.Y >= edges.Y && at.Y <= edges.W && widget.panel?.IsVisible(place) != false;
    }
}
