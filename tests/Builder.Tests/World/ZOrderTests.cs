/*
 * Checks that the window drawn on top is also the one that gets clicks and keys. The first test
 * opens panels in ordered pairs, compares pointer hits with the drawn widgets on a grid of screen
 * points, and then presses Escape. The second pins a tooltip of an older window and checks that it
 * comes before a newer one. Both work on the one shared UI manager, so the pair loop closes its
 * panels before the next pair opens.
 */
using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>The element that is drawn on top gets clicks and keys.</summary>
public sealed class ZOrderTests(GamePackage package) : TownTestBase(package)
{
    /// <summary>
    /// Sample points lie GridSize pixels apart, starting at half of it: 20, 60, 100 and so on.
    /// </summary>
    private const int Rowan = 201, Cave = 1, GridSize = 40;

    /// <summary>
    /// Args go to OpenUI as they stand, so their order and types must fit the panel. The 12 entries
    /// give 12 * 11 = 132 ordered pairs; one more entry would add 24.
    /// </summary>
    private static readonly (UIDefine Panel, object?[] Args)[] Panels =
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
        var errors = new List<string>();
        foreach (var below in Panels)
            foreach (var above in Panels)
            {
                if (below == above) continue;
                foreach (var (panel, args) in new[] { below, above })
                {
                    Manager.RunForPlayer(() => Manager.OpenUI(panel, args));
                    Step(30);
                }
                var name = $"{below.Panel} below {above.Panel}: ";
                // Many grid points can give the same message, so Distinct keeps one for each pair
                // of windows.
                errors.AddRange(FindWrongClicks().Distinct().Select(error => name + error));
                // Sorted by what is really drawn, not by the order of opening. A panel that did
                // not open or is inactive drops out, and the key check below needs exactly two.
                var open = new[] { below, above }.Select(static kind => Manager.GetIPanelByUIDefine(kind.Panel) as BasePanel)
                    .Where(static panel => panel?.Host.ActiveInHierarchy == true).OrderBy(static panel => GetDrawOrder(panel!)).ToList();
                if (open is [{ } lower, { } upper] && (upper.HandlesEscape || upper.IsBlurBak()))
                {
                    Press(Key.Escape);
                    Step(20);
                    // Only the lower window is checked: it must survive Escape, whether or not the
                    // upper one closes.
                    if (!Manager.AllPanels.Contains(lower)) errors.Add(name + "the key goes below");
                }
                // A panel left open would cover the windows of the next pair and distort its
                // result.
                foreach (var (panel, _) in new[] { below, above }) Manager.CloseUIById(panel);
                Step(3);
            }
        Assert.True(errors.Count == 0, string.Join('\n', errors));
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
        // The tooltip belongs to the bag, which is older than the task window, so it has to win
        // against a newer window.
        var tooltip = bag.Host.GetComponentInChildren<GoodsTooltip>()!;
        var slot = bag.Host.GetComponentsInChildren<GoodsSlot>().First(static slot => slot.Actions.Count > 0);
        foreach (var key in new[] { Key.Enter, Key.Escape })
        {
            tooltip.Pin(slot);
            Step(2);
            // Each active button must be hit at its own position, and the title's position must
            // hit the background, so clicks beside the buttons do not fall through either.
            Assert.All(tooltip.Buttons.Where(static button => button.IsActiveAndEnabled),
                static button => Assert.Same(button.Host, ObjectAt(button.Transform.Position)));
            Assert.Same(tooltip.Background.Host, ObjectAt(tooltip.Title.Transform.Position));
            Press(key);
            Step(20);
            Assert.Null(GoodsTooltip.Pinned);
            Assert.True(Manager.UIIsOpen(UIDefine.eBackPack) && Manager.UIIsOpen(UIDefine.eTaskPart), $"{key} goes to a window");
        }
        // A window that the player opens afterwards closes the tooltip.
        tooltip.Pin(slot);
        Manager.RunForPlayer(static () => Manager.OpenUI(UIDefine.eNPCDoingTaskPart, Rowan));
        Step(20);
        Assert.Null(GoodsTooltip.Pinned);

        static SceneObject? ObjectAt(Vector3 point) => UIPointer.ObjectAt(Global.UICamera!.WorldToScreen(point).AsVector2());
    }

    /// <summary>Returns the points where a click goes to another window than the one that is drawn on top.</summary>
    private static IEnumerable<string> FindWrongClicks()
    {
        // The buffer is reused for each point. Take cuts off stale entries, and ToHashSet reads
        // the hits before the next ray overwrites them.
        var hits = new RayHit[64];
        var visibleWidgets = UIPanel.list.SelectMany(static panel => panel.widgets)
            .Where(static widget => widget.drawCall != null && widget.finalAlpha > 0.01f).ToList();
        for (var x = GridSize / 2; x < Screen.WindowWidth; x += GridSize)
            for (var y = GridSize / 2; y < Screen.WindowHeight; y += GridSize)
            {
                var ray = Global.UICamera!.ScreenRay(new(x, y));
                var windows = hits.Take(Physics.RaycastAll(ray, float.MaxValue, Global.UICamera.CullingMask, hits))
                    .Where(static hit => hit.Object.GetComponentInParent<UIPanel>()?.IsVisible(hit.Point) != false)
                        .Select(static hit => FindWindow(hit.Object)).ToHashSet();
                // Only windows with a hit at this point compete, so a widget that is merely drawn
                // there is no error. MaxBy returns null if none is left.
                var topWidget = visibleWidgets.Where(widget => windows.Contains(FindWindow(widget.Host)) && Covers(widget, ray.Origin))
                    .MaxBy(static widget => widget.drawCall!.renderQueue);
                if (topWidget != null && UIPointer.ObjectAt(new(x, y)) is { } target && FindWindow(target) != FindWindow(topWidget.Host))
                    yield return $"{FindWindow(target)?.Name} has the click on {FindWindow(topWidget.Host)?.Name}";
            }
    }

    /// <summary>
    /// The highest render queue of the widgets counts. Widgets without a draw call count as 0, and
    /// so does a panel without widgets.
    /// </summary>
    private static int GetDrawOrder(BasePanel panel) =>
        panel.Host.GetComponentsInChildren<UIWidget>().Select(static widget => widget.drawCall?.renderQueue ?? 0).DefaultIfEmpty().Max();

    /// <summary>Returns the top-level object of the interface that contains this one.</summary>
    private static SceneObject? FindWindow(SceneObject element)
    {
        // Climbs until the parent holds the UIRoot: for root > bag > slot it returns the bag.
        // Without a UIRoot above, it ends at the topmost ancestor.
        var at = element.Transform;
        while (at.Parent is { } above && above.Host.GetComponent<UIRoot>() == null) at = above;
        return at.Host;
    }

    private static bool Covers(UIWidget widget, Vector3 point)
    {
        // Compares in the widget's own space, where X and Y are the lower bounds and Z and W the
        // upper ones, edges included. Depth is ignored.
        var at = widget.Transform.InverseTransformPoint(point);
        var rectangle = widget.drawingDimensions;
        return at.X >= rectangle.X && at.X <= rectangle.Z && at.Y >= rectangle.Y && at.Y <= rectangle.W
            && widget.panel?.IsVisible(point) != false;
    }
}
