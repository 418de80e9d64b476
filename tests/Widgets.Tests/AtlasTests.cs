/*
 * Checks how packed images, sprites and markup turn into widgets, vertices and draw calls. Tests
 * of finished widgets add them under Top and call Step before they look at the result, while the
 * tests of partial fills call OnFill or Quads directly with empty lists and read the vertices at
 * once. Save and ColourAt belong together: one writes an image of a single colour and the other
 * reads a pixel of the packed texture as the same kind of number, so that colours can be compared
 * exactly.
 */
using Xunit;

namespace Dawnmere.Widgets.Tests;

/// <summary>Tests atlases, from a folder of images to the sprites on the screen.</summary>
public sealed class AtlasTests : WidgetTestBase
{
    [Fact]
    public void Packed_folder_becomes_an_atlas_that_fonts_can_use()
    {
        var folder = Directory.CreateTempSubdirectory("atlas").FullName;
        try
        {
            // With a scale of 2, the image of 20 x 10 pixels with borders of 4 and 2 must become a
            // sprite of 10 x 5 with borders of 2 and 1.
            File.WriteAllText(Path.Combine(folder, "atlas.xml"), """
                <Atlas Name="test" Scale="2">
                  <Sprite Name="red" Left="4" Right="4" Top="2" Bottom="2"/>
                  <Sprite Name="blue"/>
                </Atlas>
                """);
            Save(folder, "red", 20, 10, 0xff0000ff);
            Save(folder, "blue", 40, 30, 0xffff0000);
            var packed = AtlasPacker.Pack(folder)!;
            // The font finds its atlas by the name "test" and the letter's image by the name
            // "red", so these names must match the other entries.
            var file = BundleWriter.Write([("test.png", packed.ToPng()), ("test.atlas", packed.ToText()),
                ("digits.font", """<Font atlas="test" size="10"><Letter char="1" sprite="red"/></Font>"""u8.ToArray())]);
            var bundle = Bundle.Open(file, "test.awb")!;
            var atlas = bundle.Load<UIAtlas>("test")!;
            var red = atlas.GetSprite("red")!;
            Assert.Equal((10, 5, 2, 1), (red.width, red.height, red.borderLeft, red.borderTop));
            Assert.Null(atlas.GetSprite("green"));
            foreach (var (name, color) in new[] { ("red", 0xff0000ff), ("blue", 0xffff0000) })
            {
                var data = atlas.GetSprite(name)!;
                var place = atlas.ToTexture(data);
                Assert.Equal(color, ColourAt(atlas.texture, (place.X + place.Z) / 2, (place.Y + place.W) / 2));
                // The colour must continue just outside the sprite, or filtering at its edge would
                // mix in whatever lies beside it. The small offset is enough, because ColourAt
                // rounds down to whole pixels and so lands on the neighbouring one.
                Assert.Equal(color, ColourAt(atlas.texture, place.X - 0.002f, place.Y - 0.002f));
            }
            var label = Add<UILabel>(Top);
            label.bitmapFont = bundle.Load<UIFont>("digits");
            label.fontSize = 10;
            label.overflowMethod = UIOverflow.ResizeFreely;
            label.text = "11";
            Step();
            // Two letters, each 10 wide at the font's own size, make 20. The draw call must use
            // the atlas texture itself, not a copy.
            Assert.Equal((20, atlas.texture), (label.width, label.drawCall!.material.MainTexture));
        }
        finally
        {
            // Runs after a failed assertion too, so that no folder is left behind.
            Directory.Delete(folder, true);
        }
    }

    [Theory]
    [InlineData(UISpriteType.Simple, 1)]
    [InlineData(UISpriteType.Sliced, 9)]
    [InlineData(UISpriteType.Filled, 1)]
    public void Sprite_type_decides_the_number_of_quads(UISpriteType type, int quads)
    {
        // All four borders are above zero, so slicing gives 3 x 3 parts and none of them is empty.
        var atlas = new UIAtlas("a", Texture2D.White,
            [new UISpriteData { name = "box", width = 30, height = 30, borderLeft = 5, borderRight = 5, borderTop = 5, borderBottom = 5 }]);
        var sprite = Add<UISprite>(Top);
        sprite.atlas = atlas;
        sprite.spriteName = "box";
        sprite.type = type;
        Step();
        Assert.Equal(quads * 4, sprite.VertexCount);
        // An unknown name must remove the vertices of the previous sprite instead of leaving them
        // on the screen.
        sprite.spriteName = "nothing";
        Step();
        Assert.Equal(0, sprite.VertexCount);
    }

    /// <summary>Regression: short bars had a dark stripe, because their whole middle was squeezed into a few pixels and mixed with
    /// neighbouring sprites.</summary>
    [Theory]
    [InlineData(1, 20)]
    [InlineData(0.28f, 4)]
    public void Partly_filled_sliced_bar_cuts_off_its_middle(float filled, float shown)
    {
        var sprite = Add<UISprite>(Top);
        sprite.atlas = new UIAtlas("a", Texture2D.White,
            [new UISpriteData { name = "bar", width = 30, height = 10, borderLeft = 5, borderRight = 5 }]);
        sprite.spriteName = "bar";
        sprite.type = UISpriteType.Sliced;
        sprite.Resize(100, 10);
        // At 0.28, the bar is 28 wide. Both borders keep their 5, which leaves 18 of the full
        // middle of 90, so 18 / 90 of the 20 texture pixels are shown, which is 4.
        sprite.drawRegion = new Vector4(0, 0, filled, 1);
        var verts = new List<Vector3>();
        var uvs = new List<Vector2>();
        var cols = new List<uint>();
        sprite.OnFill(verts, uvs, cols);
        // Without top and bottom borders there are three quads: left, middle and right. Vertices 4
        // and 6 are opposite corners of the middle one, and the texture width turns their distance
        // into pixels.
        Assert.Equal(shown, (uvs[6].X - uvs[4].X) * Texture2D.White.Width, 0.01f);
    }

    /// <summary>
    /// One quad covers 45 degrees. An amount of 0.125 ends in a corner, where x is 1, and 0.5 takes
    /// four quads and ends on the vertical axis, where x is 0. A full circle needs no slices and is
    /// one plain quad.
    /// </summary>
    [Theory]
    [InlineData(0.125f, 1, 1)]
    [InlineData(0.5f, 4, 0)]
    [InlineData(1, 1, 1)]
    public void Radial_fill_ends_at_the_angle_of_its_amount(float amount, int quads, float lastX)
    {
        var verts = new List<Vector3>();
        var uvs = new List<Vector2>();
        var cols = new List<uint>();
        Quads.AddFilled(verts, uvs, cols, new Vector4(-1, -1, 1, 1), new Vector4(0, 0, 1, 1), UIFillDirection.Radial, amount, false, 0);
        Assert.Equal(quads * 4, verts.Count);
        Assert.Equal(lastX, verts[^1].X, 0.001f);
    }

    [Fact]
    public void Template_creates_widgets_with_their_properties()
    {
        // The toggle refers to objects that come later in the markup, so references can be
        // resolved only once the whole tree is read. They go by id, not by name: "#row" is the
        // object called Text, not the one called Row.
        var prototype = Template.Read("""
            <Object name="Row" layer="OBUI">
              <UITexture width="200" height="40" depth="3" pivot="Left" color="FF0000"/>
              <UIToggle value="true" activeSprite="#tick" onChange="#row.Heard"/>
              <Object name="Tick" id="tick"><UIWidget width="10"/></Object>
              <Object name="Text" id="row">
                <UILabel text="Hello" fontSize="30" overflowMethod="ResizeFreely" effectStyle="Outline"/>
                <TweenAlpha from="0" to="1" duration="2" style="Loop" animationCurve="0,0,0,0|1,1,2,2"/>
                <UISlider value="0.5" onChange="#tick.Nothing"/>
              </Object>
            </Object>
            """u8.ToArray(), "row.prefab", null)!;
        // Copies a copy, to show that references survive more than one generation.
        var copy = UITools.AddChild(Top, UITools.AddChild(Top, prototype));
        Step();
        var texture = copy.GetComponent<UITexture>()!;
        Assert.Equal((200, 40, 3, UIPivot.Left, new Color(1, 0, 0)),
            (texture.width, texture.height, texture.depth, texture.pivot, texture.color));
        var toggle = copy.GetComponent<UIToggle>()!;
        Assert.Equal((true, "Tick", "Text"), (toggle.value, toggle.activeSprite!.Name, toggle.onChange[0].Target!.Name));
        // The reference must lead to the child of this copy. One that still led to the first copy
        // would have the right name but another parent.
        Assert.Same(copy.Transform, toggle.activeSprite.Transform.Parent);
        var label = copy.GetComponentInChildren<UILabel>()!;
        Assert.Equal(("Hello", UITextEffect.Outline, 36), (label.text, label.effectStyle, label.height));
        Assert.Equal((2f, UITweenStyle.Loop), (label.GetComponent<TweenAlpha>()!.duration, label.GetComponent<TweenAlpha>()!.style));
        Assert.Equal(0.5f, label.GetComponent<UISlider>()!.value);
    }

    private static void Save(string folder, string name, int width, int height, uint color)
    {
        var pixels = new byte[width * height * 4];
        System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(pixels.AsSpan()).Fill(color);
        File.WriteAllBytes(Path.Combine(folder, name + ".png"), ImageCodec.EncodePng(width, height, pixels));
    }

    /// <summary>
    /// Takes v from the bottom up, while rows of pixels are stored from the top down, hence 1 - v.
    /// There is no clamping: u must be below 1 and v above 0, or the index leaves the row or the
    /// picture.
    /// </summary>
    private static uint ColourAt(Texture texture, float u, float v)
    {
        var picture = (Texture2D)texture;
        var x = (int)(u * picture.Width);
        var y = (int)((1 - v) * picture.Height);
        return BitConverter.ToUInt32(picture.Pixels, (y * picture.Width + x) * 4);
    }
}
