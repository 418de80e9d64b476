using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Effects behind, between and in front of widgets, and clipped at the edge of a list.</summary>
public sealed class PanelEffectScene : WidgetScene
{
    private const float RowHeight = 150;

    private UIPanel _list = null!;

    public override string Name => "panel effects";

    /// <summary>Scrolls the list up and down.</summary>
    public override void Update()
    {
        var scroll = MathF.Sin((float)GameTime.Time * 0.6f) * 70;
        _list.Transform.LocalPosition = _list.Transform.LocalPosition with { Y = -320 + scroll };
        _list.clipOffset = new Vector2(0, -scroll);
    }

    protected override void BuildContent()
    {
        AddTitle("Effects in panels  面板特效");
        var window = AddSprite("window", Root, 40, 76, 400, 600, -1).Host;
        AddText("A list  列表", window, 20, 12, 18, Amber);
        AddSprite("inset", window, 20, 60, 360, 520, 0);
        _list = new SceneObject("List", window).AddComponent(new UIPanel
        {
            depth = 5,
            clipping = UIClipping.SoftEdges,
            baseClipRegion = new Vector4(0, 0, 350, 510),
            clipSoftness = new Vector2(4, 24)
        });
        _list.Transform.LocalPosition = new Vector3(200, -320, 0);
        for (var i = 0; i < 5; i++)
            AddEffect(_list.Host, KyUIRendererQueue.BehindWidget, new Vector3(0, (2 - i) * RowHeight, 0));

        (KyUIRendererQueue Queue, string Title, int X)[] cards =
        [
            (KyUIRendererQueue.BehindWidget, "Behind  后面", 480),
            (KyUIRendererQueue.InFrontOfWidget, "In front  前面", 740),
            (KyUIRendererQueue.Overlay, "Over all  最上", 1000)
        ];
        foreach (var (queue, title, x) in cards)
        {
            var card = AddSprite("panel", Root, x, 76, 240, 260, -1).Host;
            AddText(title, card, 20, 12, 16, Amber);
            // Each effect has a panel of its own, so that it shows only its own place in the drawing order.
            AddEffect(new SceneObject("panel", card).AddComponent(new UIPanel { depth = 2 }).Host, queue, new Vector3(120, -140, 0));
        }
        var light = AddSprite("panel", Root, 480, 366, 760, 310, -1).Host;
        AddText("Light from the left  左侧光", light, 20, 12, 16, Amber);
        var middle = new SceneObject("middle", light);
        middle.Transform.LocalPosition = new Vector3(380, -155, 0);
        middle.AddComponent<UILightEffect>();
    }

    private void AddEffect(SceneObject parent, KyUIRendererQueue queue, Vector3 at)
    {
        var place = new SceneObject("Prize", parent);
        place.Transform.LocalPosition = at;
        var slot = AddSprite("slot", place, -36, -36, 72, 72, 10);
        AddSprite("coin", place, -20, -20, 40, 40, 11, UISpriteType.Simple);
        new SceneObject("Effect", place).AddComponent(new ShowNetEffect
        {
            m_Type = ShowNetEffect.Type.Bundle,
            m_LoadPath = "Decoration/xingguang_ui.awb",
            m_AutoKyWidget = true,
            m_Target = slot,
            m_Queue = queue,
        });
    }
}
