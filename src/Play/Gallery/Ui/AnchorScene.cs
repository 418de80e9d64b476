/*
 * Shows elements that stay at the window's edges and corners, next to nested panels and three
 * endless tweens. BuildContent creates everything through AddAnchor, AddLifeBar, AddPanelWindow
 * and AddTweenPlayers. The life bars are gathered in _bars on the way, and Update uses that list
 * and _sizeLabel, so both must be filled before Update runs. The tweens need no help from Update:
 * each one starts its next run from its own finish event.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Anchors that keep elements at the window's edges, life bars, coloured texts, tween players and nested panels.</summary>
public sealed class AnchorScene : WidgetScene
{
    private readonly List<UILifeBar> _bars = [];
    private UILabel _sizeLabel = null!;

    public override string Name => "anchors";

    public override void Update()
    {
        _sizeLabel.text = $"{Screen.WindowWidth} x {Screen.WindowHeight}";
        // The sine gives 0.5 ± 0.55, so the bars also receive values from -0.05 to 1.05, just
        // beyond empty and full. Adding i shifts each bar by one radian, so they do not move
        // together.
        for (var i = 0; i < _bars.Count; i++)
            _bars[i].fillAmount = 0.5f + MathF.Sin((float)GameTime.Time + i) * 0.55f;
    }

    protected override void BuildContent()
    {
        _sizeLabel = AddText("", AddAnchor(MyUIAnchor.Anchor.Upper, 0, -30), -60, 0, 18, Muted);

        // Anchor offsets count y upwards, so -20 lies below the top edge. The y of the Add helpers
        // counts downwards.
        var portrait = AddAnchor(MyUIAnchor.Anchor.TopLeftCorner, 20, -20);
        AddSprite("mask_round", portrait, 6, 6, 72, 72, -1).color = ParseColor("2C5058");
        AddSprite("portrait", portrait, 0, 0, 84, 84);
        AddText("Aurelia 晨星", portrait, 96, 0, 18);
        AddLifeBar(portrait, 96, 30, 200, "progress_red");
        AddLifeBar(portrait, 96, 52, 160, "progress_blue");

        for (var i = 0; i < 4; i++)
            AddSprite("button_round_normal", AddAnchor(MyUIAnchor.Anchor.TopRightCorner, -70 - i * 62, -20), 0, 0, 52, 52);
        AddSprite("button_round_normal", AddAnchor(MyUIAnchor.Anchor.LowerRightCorner, -90, 90), -52, -52, 104, 104);
        for (var i = 0; i < 4; i++)
        {
            // Places the slots on a quarter circle of radius 136 around the big button, 30 degrees
            // apart. For i = 0 the slot is straight above it (sin 0, cos 1), for i = 3 straight to
            // its left (sin 1, cos 0).
            var (sin, cos) = MathF.SinCos(MathF.PI / 6 * i);
            AddSprite("skill_slot", AddAnchor(MyUIAnchor.Anchor.LowerRightCorner, -90 - sin * 136, 90 + cos * 136), -32, -32, 64, 64);
        }
        var chat = AddAnchor(MyUIAnchor.Anchor.LowerLeftCorner, 20, 20);
        // A y of -90 with a height of 90 puts the box wholly above its anchor, which is itself 20
        // above the lower edge.
        AddSprite("inset", chat, 0, -90, 360, 90, -1);
        AddText(SHColor.I + "[Guild][-] Aurelia: Who comes to the bridge?\n" + SHColor.R + "[System][-] 野猪王 has appeared.\n" +
            SHColor.B + "Health[-] " + SHColor.K + "120 - 140[-]", chat, 16, -80, 16);
        AddSprite("arrow_left", AddAnchor(MyUIAnchor.Anchor.MiddleLeft, 16, 0), 0, -20, 40, 40);
        AddSprite("arrow_right", AddAnchor(MyUIAnchor.Anchor.MiddleRight, -56, 0), 0, -20, 40, 40);

        AddPanelWindow();
        AddTweenPlayers();
    }

    private SceneObject AddAnchor(MyUIAnchor.Anchor anchor, float x, float y)
    {
        var anchored = new SceneObject(anchor.ToString(), Root);
        anchored.AddComponent(new MyUIAnchor { anchor = anchor, offset = new Vector2(x, y) });
        return anchored;
    }

    private void AddLifeBar(SceneObject parent, float x, float y, int width, string sprite)
    {
        var bar = AddWidget(new UILifeBar { atlas = Atlas }, parent, x, y, width, 14, 1);
        bar.SetLifeBar("progress_back", sprite);
        _bars.Add(bar);
    }

    /// <summary>Adds a window with inner panels. The later ones cover the earlier ones.</summary>
    private void AddPanelWindow()
    {
        var window = new SceneObject("Window", Root).AddComponent(new UIPanel { depth = 500 });
        window.Transform.LocalPosition = new Vector3(-330, 130, 0);
        AddWidget(new UIColor { color = new Color(0, 0, 0, 0.35f) }, window.Host, -12, -12, 344, 264, -2);
        AddSprite("window", window.Host, 0, 0, 320, 240, -1);
        AddText("Panels in order", window.Host, 24, 14, 18, Amber);
        var contain = window.Host.AddComponent<UIPanelContain>();
        for (var i = 0; i < 4; i++)
        {
            var inner = new SceneObject("Inner", window.Host).AddComponent<UIPanel>();
            // Each card moves 44 right and 32 down. At 130 x 66 it still covers part of the one
            // before, which makes the order visible.
            inner.Transform.LocalPosition = new Vector3(24 + i * 44, -56 - i * 32, 0);
            contain.AddUIPanel(inner);
            AddSprite("card", inner.Host, 0, 0, 130, 66);
            // Reads the depth only after AddUIPanel, so the text shows the value that the panel
            // has once it is registered.
            AddText("depth " + inner.depth, inner.Host, 16, 10, 16);
        }
    }

    /// <summary>Adds three tweens that run forwards and backwards. A counter shows how often the finish event was raised.</summary>
    private void AddTweenPlayers()
    {
        for (var i = 0; i < 3; i++)
        {
            var place = new SceneObject("Player", Root);
            place.Transform.LocalPosition = new Vector3(70, 90 - i * 90, 0);
            var count = AddText("0", place, 250, -10, 18, Amber);
            AddText(new[] { "position", "scale and alpha", "rotation" }[i], place, 290, -10, 16, Muted);
            var sprite = AddSprite(i == 2 ? "arrow_up" : "button_round_normal", place, 0, 0, 52, 52);
            // With the pivot in the centre, the sprite scales and turns around its middle and not
            // around a corner.
            sprite.pivot = UIPivot.Center;
            var player = TweenPlay.Get(sprite.Host);
            // Each player receives the data of all kinds below, but these switches decide which of
            // it is used: 0 moves, 1 scales and fades, 2 turns.
            player.UsePosition = i == 0;
            player.UseScale = i == 1;
            player.UseAlpha = i == 1;
            player.UseRotation = i == 2;
            player.TPData.to = new Vector3(180, 0, 0);
            // A new object borrows only the curve of the shared TS_AwardGoodsTipsIcon, so the
            // range and duration set here leave that entry unchanged.
            player.TSData = new TweenData
            {
                from = new Vector3(0.6f),
                aniCurve = TweenDataManager.TS_AwardGoodsTipsIcon.aniCurve,
                duration = 0.7f
            };
            player.TAData.from = new Vector3(0.3f);
            player.TRData.to = new Vector3(0, 0, 170);
            // Declared inside the loop, so each player's handler counts for itself. After the
            // first finish plays is 1 and the tween runs back, after the second it is 2 and runs
            // forwards again.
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
