/*
 * Shows sprites sliced to several sizes, filled in three directions, grey, and turned, scaled and
 * tinted, then a texture made in memory. BuildContent lays out all sections. AddFilled also puts
 * its sprites into _filled, and Update drives their fill from there, so a new filled sprite moves
 * only if it goes through that method.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Sprites: sliced, filled, grey, transformed, and textures without an atlas.</summary>
public sealed class SpriteScene : WidgetScene
{
    private readonly List<UISprite> _filled = [];

    public override string Name => "sprites";

    public override void Update()
    {
        // Goes from 0 at time 0 to 1 at about 3.14 seconds and back, without leaving the range 0
        // to 1.
        foreach (var sprite in _filled)
            sprite.fillAmount = 0.5f - 0.5f * MathF.Cos((float)GameTime.Time);
    }

    protected override void BuildContent()
    {
        AddTitle("Sprites  图片");
        AddSprite("window", Root, 40, 90, 300, 220);
        AddText("Sliced", Root, 60, 102, 18, Amber);
        // The same picture in a wide and a tall shape shows whether the corners keep their size.
        AddSprite("panel", Root, 360, 90, 140, 100);
        AddSprite("panel", Root, 360, 200, 60, 110);
        AddSprite("parchment", Root, 520, 90, 200, 220);
        AddSprite("tooltip", Root, 740, 90, 180, 60);
        AddSprite("notice", Root, 740, 170, 480, 50);
        AddSprite("header", Root, 740, 240, 300, 40);
        AddText("Filled", Root, 40, 340, 18, Muted);
        AddFilled("progress_red", 40, 370, 200, 12, UIFillDirection.Horizontal, false);
        AddFilled("progress_blue", 40, 400, 200, 12, UIFillDirection.Horizontal, true);
        AddFilled("skill_slot", 270, 350, 60, 60, UIFillDirection.Vertical, false);
        AddFilled("skill_slot", 350, 350, 60, 60, UIFillDirection.Radial, false);
        AddFilled("cool_round", 430, 350, 60, 60, UIFillDirection.Radial, true);
        AddText("With and without colours", Root, 540, 340, 18, Muted);
        var x = 540;
        foreach (var name in new[] { "button_round_normal", "check_on", "close_normal", "arrow_right" })
        {
            // Without a width and height, the sprite takes its size from the atlas.
            AddSprite(name, Root, x, 370);
            AddSprite(name, Root, x, 440).GrayScale = true;
            x += 80;
        }
        AddTransformedSprites();
        AddTextures();
    }

    private void AddTransformedSprites()
    {
        AddText("Turned, scaled, tinted", Root, 880, 340, 18, Muted);
        for (var i = 0; i < 6; i++)
        {
            var sprite = AddSprite("arrow_right", Root, 900 + i * 50, 400);
            // The sprite turns and grows about its pivot, so the centre keeps the arrows evenly
            // spaced.
            sprite.pivot = UIPivot.Center;
            sprite.Transform.LocalEulerAngles = new Vector3(0, 0, i * 30);
            sprite.Transform.LocalScale = new Vector3(0.6f + i * 0.25f);
            // With six arrows, i / 5 runs from exactly 0 to 1, so the first and last show the pure
            // colours.
            sprite.color = Color.Lerp(Amber, ParseColor("95d5ec"), i / 5f);
        }
    }

    private void AddTextures()
    {
        AddText("A texture without an atlas, and a part of it", Root, 40, 500, 18, Muted);
        var picture = new Texture2D(64, 64);
        for (var i = 0; i < 64 * 64; i++)
        {
            // Four bytes per pixel. Red grows with the column and green with the row, up to 63 * 4
            // = 252, which still fits a byte.
            picture.Pixels[i * 4] = (byte)(i % 64 * 4);
            picture.Pixels[i * 4 + 1] = (byte)(i / 64 * 4);
            // A chequered blue in squares of 8 pixels. Pixel 8 gives (1 + 0) % 2 = 1 and so 160;
            // pixel 520, in row 8 and column 8, gives (65 + 1) % 2 = 0.
            picture.Pixels[i * 4 + 2] = (byte)(((i >> 3) + (i >> 9)) % 2 * 160);
            picture.Pixels[i * 4 + 3] = 255;
        }
        AddWidget(new UITexture { mainTexture = picture }, Root, 40, 530, 128, 128, 0);
        // Half the width and half the height is a quarter of the picture. Drawn at the same 128
        // units, it appears twice as large.
        AddWidget(new UITexture { mainTexture = picture, uvRect = new Vector4(0, 0.5f, 0.5f, 0.5f) }, Root, 190, 530, 128, 128, 0);
    }

    private void AddFilled(string name, int x, int y, int width, int height, UIFillDirection direction, bool invert)
    {
        var sprite = AddSprite(name, Root, x, y, width, height, 1, UISpriteType.Filled);
        sprite.fillDirection = direction;
        sprite.invertFill = invert;
        _filled.Add(sprite);
    }
}
