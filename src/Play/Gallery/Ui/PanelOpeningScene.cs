using System.Numerics;
using Timing = Dawnmere.Game.AutomaticResetTweenToBeginning;

namespace Dawnmere.Play.Gallery;

/// <summary>The opening animation of a panel, again and again: bars fly in and the page fades in. A click restarts it.</summary>
public sealed class PanelOpeningScene : WidgetScene
{
    private static readonly string[] Categories = ["All 全部", "Gear 装备", "Potions 药", "Ores 矿石"];
    private static readonly string[] GoodsIcons =
        ["sword_2", "shield_1", "helmet_1", "boots_1", "ring_1", "potion_life_2", "potion_magic_2", "potion_energy", "antidote"];

    private SceneObject _panel = null!;
    private double _nextOpening;

    public override string Name => "panel opening";

    public override void Update()
    {
        if (GameTime.Time > _nextOpening)
            Open();
    }

    protected override void BuildContent()
    {
        _panel = new SceneObject("Panel", Root);
        _panel.AddComponent(new UIPanel { depth = 10 });
        _panel.SetActive(false);
        var page = AddSprite("panel", _panel, -350, -190, 850, 460, 0);
        AddText("The page  页面", page.Host, 30, 26, 22, Amber);
        var icons = UIAtlas.FromFolder(ContentPath("pictures", "icons"))!;
        for (var i = 0; i < 24; i++)
        {
            AddSprite(i == 0 ? "slot_on" : "slot", page.Host, 30 + i % 8 * 100, 80 + i / 8 * 100, 84, 84, 2);
            if (i < GoodsIcons.Length)
                AddSprite(GoodsIcons[i], page.Host, 42 + i % 8 * 100, 92 + i / 8 * 100, 60, 60, 3, UISpriteType.Simple).atlas = icons;
        }
        var top = AddBar("TopPanel", 0, 254);
        AddSprite("header", top, -500, -30, 1000, 60, 5);
        AddText("Bag  背包", top, -50, -16, 26, Amber);
        AddSprite("close_normal", top, 450, -16, 6);
        var left = AddBar("LeftPanel", -430, 0);
        for (var i = 0; i < Categories.Length; i++)
        {
            AddSprite(i == 0 ? "button_main_normal" : "button_plain_normal", left, -64, -186 + i * 58, 130, 48, 5);
            AddText(Categories[i], left, -44, -173 + i * 58, 18, i == 0 ? ParseColor("3A1C06") : null);
        }

        AddTween(top, new TweenPosition { from = Timing.TOP_P_FROM, duration = Timing.TOP_P_DURATION });
        AddTween(top, new TweenRotation { from = Timing.TOP_R_FROM, duration = Timing.TOP_R_DURATION });
        AddTween(top, new TweenScale { from = Timing.TOP_S_FROM, duration = Timing.TOP_S_DURATION });
        AddTween(left, new TweenPosition { from = Timing.LEFT_P_FROM, duration = Timing.LEFT_P_DURATION });
        AddTween(left, new TweenRotation { from = Timing.LEFT_R_FROM, duration = Timing.LEFT_R_DURATION });
        foreach (var bar in new[] { top, left })
            AddTween(bar, new TweenAlpha { from = Timing.TOP_A_FROM, duration = Timing.TOP_A_DURATION });
        var fade = AddTween(page.Host, new TweenAlpha { from = 0, duration = 0.3f });
        _panel.AddComponent(new AutomaticResetTweenToBeginning { closeTweenAlpha = [new CloseTweenAlpha { tween = fade }] });
        UITools.FitCollider(page.Host);
        UIEventListener.Get(page.Host).onClick = _ => Open();
    }

    private void Open()
    {
        _nextOpening = GameTime.Time + 2.5;
        _panel.SetActive(false);
        _panel.SetActive(true);
    }

    /// <summary>Adds a bar and returns its child object, which the tweens move.</summary>
    private SceneObject AddBar(string name, float x, float y)
    {
        var bar = new SceneObject(name, _panel);
        bar.Transform.LocalPosition = new Vector3(x, y, 0);
        var moving = new SceneObject("Bar", bar);
        moving.AddComponent(new UIWidget { color = Color.White });
        return moving;
    }

    /// <summary>Adds a disabled tween. The panel starts it when it opens.</summary>
    private static T AddTween<T>(SceneObject target, T tween) where T : UITween
    {
        tween.animationCurve = Curve.EaseInOut;
        target.AddComponent(tween).Enabled = false;
        return tween;
    }
}
