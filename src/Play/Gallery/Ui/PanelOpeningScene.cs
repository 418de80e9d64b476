using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>How a panel opens: its bars fly in, its page fades in. It does so again and again; a click does it at once.</summary>
public sealed class PanelOpeningScene : WidgetScene
{
    private static readonly string[] Shelves = ["All 全部", "Gear 装备", "Potions 药", "Ores 矿石"];
    private static readonly string[] Goods = ["sword_2", "shield_1", "helmet_1", "boots_1", "ring_1", "potion_life_2", "potion_magic_2", "potion_energy", "antidote"];

    private SceneObject _panel = null!;
    private double _next;

    public override string Name => "panel opening";

    public override void Update()
    {
        if (GameTime.Time > _next)
            Open();
    }

    protected override void BuildContent()
    {
        _panel = new SceneObject("Panel", Root);
        _panel.AddComponent(new UIPanel { depth = 10 });
        _panel.SetActive(false);
        var page = Sprite("panel", _panel, -350, -190, 850, 460, 0);
        Text("The page  页面", page.Host, 30, 26, 22, Amber);
        var icons = UIAtlas.FromFolder(ContentPath("pictures", "icons"))!;
        for (var i = 0; i < 24; i++)
        {
            Sprite(i == 0 ? "slot_on" : "slot", page.Host, 30 + i % 8 * 100, 80 + i / 8 * 100, 84, 84, 2);
            if (i < Goods.Length)
                Sprite(Goods[i], page.Host, 42 + i % 8 * 100, 92 + i / 8 * 100, 60, 60, 3, UISpriteType.Simple).atlas = icons;
        }
        var top = Bar("TopPanel", 0, 254);
        Sprite("header", top, -500, -30, 1000, 60, 5);
        Text("Bag  背包", top, -50, -16, 26, Amber);
        Sprite("close_normal", top, 450, -16, 6);
        var left = Bar("LeftPanel", -430, 0);
        for (var i = 0; i < Shelves.Length; i++)
        {
            Sprite(i == 0 ? "button_main_normal" : "button_plain_normal", left, -64, -186 + i * 58, 130, 48, 5);
            Text(Shelves[i], left, -44, -173 + i * 58, 18, i == 0 ? ParseColor("3A1C06") : null);
        }

        Move(top, new TweenPosition { from = AutomaticResetTweenToBeginning.TOP_P_FROM, duration = AutomaticResetTweenToBeginning.TOP_P_DURATION });
        Move(top, new TweenRotation { from = AutomaticResetTweenToBeginning.TOP_R_FROM, duration = AutomaticResetTweenToBeginning.TOP_R_DURATION });
        Move(top, new TweenScale { from = AutomaticResetTweenToBeginning.TOP_S_FROM, duration = AutomaticResetTweenToBeginning.TOP_S_DURATION });
        Move(left, new TweenPosition { from = AutomaticResetTweenToBeginning.LEFT_P_FROM, duration = AutomaticResetTweenToBeginning.LEFT_P_DURATION });
        Move(left, new TweenRotation { from = AutomaticResetTweenToBeginning.LEFT_R_FROM, duration = AutomaticResetTweenToBeginning.LEFT_R_DURATION });
        foreach (var bar in new[] { top, left })
            Move(bar, new TweenAlpha { from = AutomaticResetTweenToBeginning.TOP_A_FROM, duration = AutomaticResetTweenToBeginning.TOP_A_DURATION });
        var fade = Move(page.Host, new TweenAlpha { from = 0, duration = 0.3f });
        _panel.AddComponent(new AutomaticResetTweenToBeginning { closeTweenAlpha = [new CloseTweenAlpha { tween = fade }] });
        UITools.FitCollider(page.Host);
        UIEventListener.Get(page.Host).onClick = _ => Open();
    }

    private void Open()
    {
        _next = GameTime.Time + 2.5;
        _panel.SetActive(false);
        _panel.SetActive(true);
    }

    /// <summary>A bar, and the part of it that moves.</summary>
    private SceneObject Bar(string name, float x, float y)
    {
        var bar = new SceneObject(name, _panel);
        bar.Transform.LocalPosition = new Vector3(x, y, 0);
        var moving = new SceneObject("Bar", bar);
        moving.AddComponent(new UIWidget { color = Color.White });
        return moving;
    }

    /// <summary>Waits until the panel plays it.</summary>
    private static T Move<T>(SceneObject thing, T tween) where T : UITween
    {
        tween.animationCurve = Curve.EaseInOut;
        thing.AddComponent(tween).Enabled = false;
        return tween;
    }
}
