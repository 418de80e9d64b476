using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>What the game adds to the toolkit: elements that stay at the window's edges while it is resized, life bars,
/// coloured texts, a tween player that tells when it has finished, and panels inside a window.</summary>
public sealed class AnchorScene : WidgetScene
{
    private readonly List<UILifeBar> _bars = [];
    private UILabel _size = null!;

    public override string Name => "anchors";

    public override void Update()
    {
        _size.text = $"{Screen.WindowWidth} x {Screen.WindowHeight}";
        for (var i = 0; i < _bars.Count; i++)
            _bars[i].fillAmount = 0.5f + MathF.Sin((float)GameTime.Time + i) * 0.55f;
    }

    protected override void BuildContent()
    {
        _size = Text("", Anchored(MyUIAnchor.Anchor.Upper, 0, -30), -60, 0, 18, Muted);

        var head = Anchored(MyUIAnchor.Anchor.TopLeftCorner, 20, -20);
        Sprite("mask_round", head, 6, 6, 72, 72, -1).color = ParseColor("2C5058");
        Sprite("portrait", head, 0, 0, 84, 84);
        Text("Aurelia 晨星", head, 96, 0, 18);
        Bar(head, 96, 30, 200, "progress_red");
        Bar(head, 96, 52, 160, "progress_blue");

        for (var i = 0; i < 4; i++)
            Sprite("button_round_normal", Anchored(MyUIAnchor.Anchor.TopRightCorner, -70 - i * 62, -20), 0, 0, 52, 52);
        Sprite("button_round_normal", Anchored(MyUIAnchor.Anchor.LowerRightCorner, -90, 90), -52, -52, 104, 104);
        for (var i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI / 6 * i);
            Sprite("skill_slot", Anchored(MyUIAnchor.Anchor.LowerRightCorner, -90 - sin * 136, 90 + cos * 136), -32, -32, 64, 64);
        }
        var chat = Anchored(MyUIAnchor.Anchor.LowerLeftCorner, 20, 20);
        Sprite("inset", chat, 0, -90, 360, 90, -1);
        Text(SHColor.I + "[Guild][-] Aurelia: Who comes to the bridge?\n" + SHColor.R + "[System][-] 野猪王 has appeared.\n" +
            SHColor.B + "Health[-] " + SHColor.K + "120 - 140[-]", chat, 16, -80, 16);
        Sprite("arrow_left", Anchored(MyUIAnchor.Anchor.MiddleLeft, 16, 0), 0, -20, 40, 40);
        Sprite("arrow_right", Anchored(MyUIAnchor.Anchor.MiddleRight, -56, 0), 0, -20, 40, 40);

        Window();
        TweenPlayers();
    }

    private SceneObject Anchored(MyUIAnchor.Anchor anchor, float x, float y)
    {
        var thing = new SceneObject(anchor.ToString(), Root);
        thing.AddComponent(new MyUIAnchor { anchor = anchor, offset = new Vector2(x, y) });
        return thing;
    }

    private void Bar(SceneObject parent, float x, float y, int width, string picture)
    {
        var bar = PlaceWidget(new UILifeBar { atlas = Atlas }, parent, x, y, width, 14, 1);
        bar.SetLifeBar("progress_back", picture);
        _bars.Add(bar);
    }

    /// <summary>A window on a plain ground, with inner panels in the order in which they came.</summary>
    private void Window()
    {
        var window = new SceneObject("Window", Root).AddComponent(new UIPanel { depth = 500 });
        window.Transform.LocalPosition = new Vector3(-330, 130, 0);
        PlaceWidget(new UIColor { color = new Color(0, 0, 0, 0.35f) }, window.Host, -12, -12, 344, 264, -2);
        Sprite("window", window.Host, 0, 0, 320, 240, -1);
        Text("Panels in order", window.Host, 24, 14, 18, Amber);
        var contain = window.Host.AddComponent<UIPanelContain>();
        for (var i = 0; i < 4; i++)
        {
            var inner = new SceneObject("Inner", window.Host).AddComponent<UIPanel>();
            inner.Transform.LocalPosition = new Vector3(24 + i * 44, -56 - i * 32, 0);
            contain.AddUIPanel(inner);
            Sprite("card", inner.Host, 0, 0, 130, 66);
            Text("depth " + inner.depth, inner.Host, 16, 10, 16);
        }
    }

    /// <summary>Each plays there and back; its event turns it round and counts.</summary>
    private void TweenPlayers()
    {
        for (var i = 0; i < 3; i++)
        {
            var place = new SceneObject("Player", Root);
            place.Transform.LocalPosition = new Vector3(70, 90 - i * 90, 0);
            var count = Text("0", place, 250, -10, 18, Amber);
            Text(new[] { "position", "scale and alpha", "rotation" }[i], place, 290, -10, 16, Muted);
            var sprite = Sprite(i == 2 ? "arrow_up" : "button_round_normal", place, 0, 0, 52, 52);
            sprite.pivot = UIPivot.Center;
            var player = TweenPlay.Get(sprite.Host);
            player.UsePosition = i == 0;
            player.UseScale = i == 1;
            player.UseAlpha = i == 1;
            player.UseRotation = i == 2;
            player.TPData.to = new Vector3(180, 0, 0);
            player.TSData = new TweenData { from = new Vector3(0.6f), aniCurve = TweenDataManager.TS_AwardGoodsTipsIcon.aniCurve, duration = 0.7f };
            player.TAData.from = new Vector3(0.3f);
            player.TRData.to = new Vector3(0, 0, 170);
            var plays = 0;
            player.OnTweenFinish += (_, _) =>
            {
                count.text = (++plays).ToString();
                if (plays % 2 == 0)
                    player.PlayForward();
                else
                    player.PlayReverse();
            };
            player.PlayForward();
        }
    }
}
