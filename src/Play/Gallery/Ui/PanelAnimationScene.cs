/*
 * Fills five boxes with moving things: a list, a tip, a sliding box, animated faces and particles.
 * BuildContent makes each box with a method of its own, and three of these leave their component
 * in a field. Update then switches between open and closed every two seconds: opening slides the
 * box in and plays the tip and the list again, closing only slides the box out. The faces and
 * particles are set up once and not touched by Update.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Animations of panels: list entries that appear one by one, a tooltip, a sliding box, sprite animations and particles.</summary>
public sealed class PanelAnimationScene : WidgetScene
{
    private UIAnimationList _rows = null!;
    private TipAnimCtr _tip = null!;
    private AnimationTween _slidingBox = null!;
    /// <summary>
    /// Starts at 0, so the first update opens at once; the tip and the list then play again about
    /// every four seconds.
    /// </summary>
    private double _nextSwitch;
    private bool _isOpen;

    public override string Name => "panel animations";

    public override void Update()
    {
        if (GameTime.Time < _nextSwitch)
            return;
        _nextSwitch = GameTime.Time + 2;
        _isOpen = !_isOpen;
        if (!_isOpen)
        {
            _slidingBox.ClosePlayForward();
            return;
        }
        _slidingBox.OpenPlayForward();
        _tip.PlayOpenView(_tip.Host);
        // Set again before each start, so that the entries come in as if shown for the first time.
        _rows.FirstTime = true;
        _rows.StartAni();
    }

    protected override void BuildContent()
    {
        AddTitle("Motions  动效");
        AddAnimatedList(AddSprite("panel", Root, 40, 76, 380, 600, -1).Host);
        AddTooltip(AddSprite("panel", Root, 440, 76, 390, 290, -1).Host);
        AddSlidingBox(AddSprite("panel", Root, 850, 76, 390, 290, -1).Host);
        AddSpriteAnimations(AddSprite("panel", Root, 440, 386, 390, 290, -1).Host);
        AddParticles(AddSprite("panel", Root, 850, 386, 390, 290, -1).Host);
    }

    private void AddAnimatedList(SceneObject window)
    {
        AddText("Entries come one by one", window, 20, 14, 16, Amber);
        var view = new SceneObject("View", window);
        view.Transform.LocalPosition = new Vector3(190, -320, 0);
        view.AddComponent(new UIPanel { clipping = UIClipping.SoftEdges, baseClipRegion = new Vector4(0, 0, 350, 520), depth = 2 });
        view.AddComponent(new UIScrollView { movement = UIScrollMovement.Vertical });
        var rows = new SceneObject("Rows", view);
        // The view is 520 high around its middle, so its top lies at 260. The first card has its
        // centre at 220 and the seventh at 220 - 6 * 70 = -200, so all of them fit.
        rows.Transform.LocalPosition = new Vector3(0, 220, 0);
        for (var i = 0; i < 7; i++)
        {
            var card = AddSprite("card", rows, 0, i * 70, 330, 62, 1);
            card.pivot = UIPivot.Center;
            AddText($"Entry {i + 1}", card.Host, -140, -12, 18, depth: 3);
        }
        // CellHeight has to match the 70 between the cards above.
        _rows = rows.AddComponent(new UIAnimationList { ParentTrans = rows.Transform, CellHeight = 70, StartWithAnimation = true });
    }

    private void AddTooltip(SceneObject window)
    {
        AddText("A tip pops up", window, 20, 14, 16, Amber);
        var background = AddSprite("tooltip", window, 195, 160, 300, 120, 2);
        background.pivot = UIPivot.Center;
        var text = AddText("It grows out of its middle.", window, 195, 160, 18, depth: 4);
        text.pivot = UIPivot.Center;
        _tip = window.AddComponent(new TipAnimCtr { TipView = text.Host, BakSprite = background, ISOPEN = true, view_delay = 0.1f });
    }

    private void AddSlidingBox(SceneObject window)
    {
        AddText("A box slides in, and out again", window, 20, 14, 16, Amber);
        var box = AddSprite("card_on", window, 60, 100, 270, 120, 2).Host;
        AddText("Here and gone", box, 70, 46, 20);
        // The component sits on the window, but its ParentObject is only the box. The tween
        // entries without "new" change objects that AnimationTween must already have made; a null
        // one would throw. The box comes in from top to bottom and leaves from right to left, so
        // the two motions can be told apart.
        _slidingBox = window.AddComponent(new AnimationTween
        {
            ParentObject = box,
            Length = 60,
            OpenTweenAlpha = { AnimaEnu = AnimationAlphaEnu.zeroToOne, duration = 0.4f },
            OpenTweenPosition = { AnimaEnu = AnimationEnu.TopToBottom, duration = 0.4f },
            CloseTweenAlpha = { AnimaEnu = AnimationAlphaEnu.OneTozero, duration = 0.4f },
            CloseTweenPosition = { AnimaEnu = AnimationEnu.RightToLeft, duration = 0.4f },
        });
    }

    private static void AddSpriteAnimations(SceneObject window)
    {
        AddText("Frames of an atlas, slow and fast", window, 20, 14, 16, Amber);
        for (var i = 0; i < 3; i++)
        {
            var face = AddWidget(new UISprite { spriteName = "face_sleep_0" }, window, 50 + i * 110, 110, 72, 72, 2).Host;
            // Inactive while its components are added, so that they start only when all of them
            // are there with their settings.
            face.SetActive(false);
            // The shift gives 2, 4 and 8 frames per second for the three faces.
            face.AddComponent(new UISpriteAnimationEx { namePrefix = "face_sleep_", framesPerSecond = 2 << i, snap = false });
            face.AddComponent(new CAnimation
            {
                AnimationType = CAnimation.CAnimationTypes.SpriteAnimation,
                AtlasName = "Prefabs/Atlas/ChatIconAtlas",
                AutoUnload = true
            });
            face.SetActive(true);
        }
    }

    private void AddParticles(SceneObject window)
    {
        AddText("Sparks before a sprite and behind it", window, 20, 14, 16, Amber);
        for (var i = 0; i < 2; i++)
        {
            var card = AddSprite("card", window, 40 + i * 170, 100, 140, 140, 3);
            var sparks = new SceneObject("Sparks", window);
            // The x is the middle of the card: 40 + 140 / 2 = 110 for the first and 280 for the
            // second.
            sparks.Transform.LocalPosition = new Vector3(110 + i * 170, -200, -10);
            var material = new Material("Artist/Tint Particle") { MainTexture = LoadEffectTexture("star") };
            material.SetBlend(Blend.Add);
            sparks.AddComponent(new ParticleRenderer { SharedMaterial = material });
            var system = sparks.AddComponent(new ParticleSystem
            {
                IsLocal = true,
                Rate = 30,
                StartLife = new Vector2(0.8f, 1.4f),
                StartSpeed = new Vector2(60, 110),
                StartSize = new Vector2(50, 110),
                ConeAngle = 40,
                Colors = [new Color(1, 0.9f, 0.5f), new Color(1, 0.5f, 0.1f, 0)],
            });
            sparks.AddComponent(new UIParticleSize { ps = [system] });
            // The loop number becomes the render type, with the card as the widget it refers to,
            // so 0 and 1 show the two orders of sparks and sprite.
            sparks.AddComponent(new UIRenderQueue { padWidget = card, mRenderType = (UIRenderQueue.RenderType)i }).ShowEffect = true;
        }
    }
}
