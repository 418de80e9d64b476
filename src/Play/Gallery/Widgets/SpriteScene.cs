using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Sprites as they are, stretched, filled and without colours.</summary>
public sealed class SpriteScene : WidgetScene
{
    private readonly List<UISprite> _filled = [];

    public override string Name => "sprites";

    public override void Update()
    {
        foreach (var sprite in _filled)
            sprite.fillAmount = 0.5f - 0.5f * MathF.Cos((float)GameTime.Time);
    }

    protected override void BuildContent()
    {
        Title("Sprites  图片");
        Sprite("window", Root, 40, 90, 300, 220);
        Text("Sliced", Root, 60, 102, 18, Amber);
        Sprite("panel", Root, 360, 90, 140, 100);
        Sprite("panel", Root, 360, 200, 60, 110);
        Sprite("parchment", Root, 520, 90, 200, 220);
        Sprite("tooltip", Root, 740, 90, 180, 60);
        Sprite("notice", Root, 740, 170, 480, 50);
        Sprite("header", Root, 740, 240, 300, 40);
        Text("Filled", Root, 40, 340, 18, Muted);
        Add("progress_red", 40, 370, 200, 12, UIFillDirection.Horizontal, false);
        Add("progress_blue", 40, 400, 200, 12, UIFillDirection.Horizontal, true);
        Add("skill_slot", 270, 350, 60, 60, UIFillDirection.Vertical, false);
        Add("skill_slot", 350, 350, 60, 60, UIFillDirection.Radial, false);
        Add("cool_round", 430, 350, 60, 60, UIFillDirection.Radial, true);
        Text("With and without colours", Root, 540, 340, 18, Muted);
        var x = 540;
        foreach (var name in new[] { "button_round_normal", "check_on", "close_normal", "arrow_right" })
        {
            Sprite(name, Root, x, 370);
            Sprite(name, Root, x, 440).GrayScale = true;
            x += 80;
        }
        Text("Turned, scaled, tinted", Root, 880, 340, 18, Muted);
        for (var i = 0; i < 6; i++)
        {
            var sprite = Sprite("arrow_right", Root, 900 + i * 50, 400);
            sprite.pivot = UIPivot.Center;
            sprite.Transform.LocalEulerAngles = new Vector3(0, 0, i * 30);
            sprite.Transform.LocalScale = new Vector3(0.6f + i * 0.25f);
            sprite.color = Color.Lerp(Amber, ParseColor("95d5ec"), i / 5f);
        }
        Text("A picture of its own, whole and a part of it", Root, 40, 500, 18, Muted);
        var picture = new Texture2D(64, 64);
        for (var i = 0; i < 64 * 64; i++)
            (picture.Pixels[i * 4], picture.Pixels[i * 4 + 1], picture.Pixels[i * 4 + 2], picture.Pixels[i * 4 + 3]) =
                ((byte)(i % 64 * 4), (byte)(i / 64 * 4), (byte)(((i >> 3) + (i >> 9)) % 2 * 160), 255);
        PlaceWidget(new UITexture { mainTexture = picture }, Root, 40, 530, 128, 128, 0);
        PlaceWidget(new UITexture { mainTexture = picture, uvRect = new Vector4(0, 0.5f, 0.5f, 0.5f) }, Root, 190, 530, 128, 128, 0);
    }

    private void Add(string name, int x, int y, int width, int height, UIFillDirection direction, bool invert)
    {
        var sprite = Sprite(name, Root, x, y, width, height, 1, UISpriteType.Filled);
        sprite.fillDirection = direction;
        sprite.invertFill = invert;
        _filled.Add(sprite);
    }
}
