/*
 * Checks text at three levels: TextLayout alone, labels that size and draw themselves, and
 * UITextPrinter, whose measurements must agree with a label's. Where expected widths are counted
 * by hand, the tests use Square, a font shared by the whole class in which a letter of size 10 is
 * 10 units wide. Tests of the system fonts compare results with each other or within a tolerance.
 * Labels made with Add live in the interface that the base class builds for each test case; those
 * made with new stand alone.
 */
using Xunit;

namespace Dawnmere.Widgets.Tests;

/// <summary>Tests line breaking, tags and the size of labels.</summary>
public sealed class TextTests : WidgetTestBase
{
    private static readonly UIFont Square = MakeSquareFont();

    /// <summary>A font whose letters are all squares, so that expected widths can be counted.</summary>
    private static UIFont MakeSquareFont()
    {
        const string characters = "abcdefghijklmnopqrstuvwxyz ABC-,.()。，（）中文字很长的一句话[]神3";
        var sprites = characters.Select(c => new UISpriteData { name = c.ToString(), width = 10, height = 10 });
        var atlas = new UIAtlas("letters", Texture2D.White, sprites);
        // The dictionary leads from a character to the name of its sprite, which is the character
        // itself. Distinct keeps ToDictionary from throwing if a character is listed twice.
        return new UIFont("square", atlas, 10, characters.Distinct().ToDictionary(c => c, c => c.ToString()));
    }

    /// <summary>
    /// A width of 40 holds four letters. A word longer than that is cut, as "defghi" into "defg"
    /// and "hi". A full stop may not begin a line and an opening bracket may not end one, so
    /// "中文字很。长" breaks after three letters although a fourth would fit.
    /// </summary>
    [Theory]
    [InlineData("abc def", 100, "abc def")]
    [InlineData("abc def", 40, "abc /def")]
    [InlineData("abc defghi", 40, "abc /defg/hi")]
    [InlineData("ab\ncd", 100, "ab/cd")]
    [InlineData("abc-def", 50, "abc-/def")]
    [InlineData("中文字很长的", 40, "中文字很/长的")]
    [InlineData("中文字很。长", 40, "中文字/很。长")]
    [InlineData("中文字（长）", 40, "中文字/（长）")]
    [InlineData("中文abc", 40, "中文/abc")]
    [InlineData("abc    d", 40, "abc    /d")]
    [InlineData("", 40, "")]
    public void Lines_break_at_allowed_positions(string text, float width, string lines)
    {
        var layout = new TextLayout { Font = Square, Size = 10, MaxWidth = width };
        layout.LayOut(text);
        // A line's range may include the newline that ends it, hence the trim. Spaces at a break
        // stay in the range of the line before.
        Assert.Equal(lines, string.Join('/', layout.Lines.Select(line => text[line.Start..line.End].TrimEnd('\n'))));
        // Spaces at the end of a line don't count: "abc    " has seven characters, or 70 units,
        // yet must pass with a limit of 40.
        Assert.True(layout.Width <= width);
    }

    /// <summary>
    /// Each character of the last column stands for the tint of one letter shown, with a dot for
    /// none. Colours nest: [-] returns to the colour before, so "c" in the second case is red
    /// again, and with nothing to return to it only disappears.
    /// </summary>
    [Theory]
    [InlineData("a[FF0000]b[-]c", true, "abc", ".r.")]
    [InlineData("[FF0000]a[00FF00]b[-]c[-]d", true, "abcd", "rgr.")]
    [InlineData("[FF000080]a", true, "a", "R")]
    [InlineData("a[b]b[00FF00]a[/b]b[-]", true, "abab", "..gg")]
    [InlineData("[神3]a", true, "[神3]a", ".....")]
    [InlineData("[-]a", true, "a", ".")]
    [InlineData("[abc", true, "[abc", "....")]
    [InlineData("[FF0000]a", false, "[aA", "skip")]
    public void Colour_tags_set_the_tint_and_other_brackets_are_text(string text, bool tags, string shown, string colors)
    {
        var layout = new TextLayout { Font = Square, Size = 10, ReadsTags = tags };
        layout.LayOut(text);
        if (colors == "skip")
        {
            Assert.Equal(text.Length, layout.Letters.Count);
            return;
        }
        Assert.Equal(shown, string.Concat(layout.Letters.Select(letter => (char)letter.Character)));
        // Red is in the lowest byte of a tint and alpha in the highest, so the tag FF000080
        // becomes 0x800000ff.
        Assert.Equal(colors, string.Concat(layout.Letters.Select(letter => !letter.HasTint ? '.' : letter.Tint switch
        {
            0xff0000ff => 'r',
            0xff00ff00 => 'g',
            0x800000ff => 'R',
            _ => '?',
        })));
    }

    /// <summary>
    /// A line takes 12 units of height here, so three lines need 36. With a maximum of 30, "abc
    /// def" becomes two lines of 30 units, as the space at the break isn't counted.
    /// </summary>
    [Theory]
    [InlineData(UIOverflow.ResizeFreely, 0, "abcdef", 60, 12)]
    [InlineData(UIOverflow.ResizeFreely, 30, "abc def", 30, 24)]
    [InlineData(UIOverflow.ResizeHeight, 0, "abc def ghi", 40, 36)]
    [InlineData(UIOverflow.ClampContent, 0, "abc def ghi", 40, 24)]
    [InlineData(UIOverflow.ShrinkContent, 0, "abcdefghijklmnop", 40, 24)]
    public void Label_size_is_updated_immediately(UIOverflow overflow, int maximum, string text, int width, int height)
    {
        var label = Add<UILabel>(Top, width: 40, height: 24);
        label.bitmapFont = Square;
        label.fontSize = 10;
        label.overflowMethod = overflow;
        label.maxLineWidth = maximum;
        label.text = text;
        Assert.Equal((width, height), (label.width, label.height));
        Assert.True(label.printedSize.X <= width && label.printedSize.Y <= height + 1);
        label.text = text + " " + text;
        // The longer text must leave the size alone when content is clamped or shrunk, and must
        // change it in the other modes.
        Assert.Equal(overflow is UIOverflow.ClampContent or UIOverflow.ShrinkContent, (width, height) == (label.width, label.height));
    }

    /// <summary>A server could otherwise freeze the game.</summary>
    [Fact]
    public void Very_long_text_is_laid_out_up_to_a_whole_character()
    {
        var layout = new TextLayout { Font = Square, Size = 10 };
        // The emoji is two UTF-16 units, at 9999 and 10000. A cut after 10,000 units would split
        // it, so the pair has to be left out whole.
        layout.LayOut(new string('a', 9999) + "😀" + new string('a', 250_000));
        Assert.Equal((9999, 'a'), (layout.Letters.Count, (char)layout.Letters[^1].Character));
    }

    /// <summary>Regression: a notice of the server with a huge font size froze the game for ever.</summary>
    [Theory]
    [InlineData("abc\ndef", 2_000_000_000, 24, 0)]
    [InlineData("abc\ndef", 2_000_000_000, 2_000_000_000, 0)]
    [InlineData("abc", 2_000_000_000, -1, 0)]
    [InlineData("abc", 20, 24, float.NaN)]
    [InlineData("abc\ndef", 20, 24, float.NaN)]
    [InlineData("abc\ndef", 20, 24, float.PositiveInfinity)]
    [InlineData("abc\ndef", 20, 24, float.NegativeInfinity)]
    public void Text_shrinks_in_a_limited_time_whatever_its_size(string text, int fontSize, int height, float spacing)
    {
        var label = new UILabel { bitmapFont = Square, text = text, fontSize = fontSize, useFloatSpacing = true };
        (label.floatSpacingX, label.floatSpacingY) = (spacing, spacing);
        label.Resize(40, height);
        // On another thread, because without a limit this test would never end.
        var reader = new Thread(() => _ = label.Layout) { IsBackground = true };
        reader.Start();
        Assert.True(reader.Join(TimeSpan.FromSeconds(10)));
        // Join has returned true, so the other thread is done with the label. The bounds hold even
        // for spacing that is not a number.
        Assert.InRange(label.Layout.Size, 4, 1000);
    }

    [Fact]
    public void System_fonts_cover_both_languages_and_measure_like_labels()
    {
        // Glyph 0 is by convention the one a font shows for a character it lacks.
        foreach (var character in "Agé中文，。！【】")
            Assert.True(UIFont.Default.Find(character, bold: false).Glyph > 0, $"{character} is missing");
        var label = Add<UILabel>(Top);
        label.fontSize = 24;
        label.overflowMethod = UIOverflow.ResizeFreely;
        label.text = "Dawn 黎明";
        var size = UITextPrinter.Measure("Dawn 黎明", null, 24);
        Assert.Equal((int)MathF.Ceiling(size.X), label.width);
        label.text = "a[b]a[/b]a";
        // The tags leave three letters, of which only the middle one is bold, so it alone needs
        // another face.
        var faces = label.Layout.Letters.Select(static letter => letter.Letter.Face).ToArray();
        Assert.Same(faces[0], faces[2]);
        Assert.NotSame(faces[0], faces[1]);
        Assert.Equal(2 * 24, UITextPrinter.Measure("黎明", null, 24).X, 0.01f);
        // An English text with a Chinese name uses the English apostrophe.
        label.text = "a’s";
        var apostrophe = label.Layout.Letters[1].Letter;
        label.text = "黎’s";
        Assert.Equal(apostrophe, label.Layout.Letters[1].Letter);
    }

    [Fact]
    public void Label_without_an_object_appends_to_any_mesh()
    {
        var label = new UILabel
        {
            text = "中文\n字",
            fontSize = 20,
            overflowMethod = UIOverflow.ResizeFreely,
            pivot = UIPivot.Bottom,
            effectStyle = UITextEffect.Shadow
        };
        var mesh = new Mesh();
        var texture = label.AppendTo(mesh.Positions, mesh.Uv, mesh.Colors, 2);
        mesh.RecalculateBounds();
        // Three visible letters with four corners each make 12 vertices, and the shadow doubles
        // them to 24. The newline adds none.
        Assert.Equal((24, 24, 24), (mesh.Positions.Count, mesh.Uv.Count, mesh.Colors.Count));
        // The black shadow must come first in the mesh, so that the white letters are drawn over
        // it.
        Assert.Equal((0xff000000, 0xffffffff), (mesh.Colors[0], mesh.Colors[^1]));
        // With the pivot at the bottom, the text stands on y = 0 and is centred on x = 0. Its
        // longer line has two letters of 20, hence a width of about 40.
        Assert.InRange(mesh.Bounds.Min.Y, 0, 6);
        Assert.InRange(mesh.Bounds.Size.X, 36, 42);
        Assert.Equal(0, mesh.Bounds.Center.X, 2f);
        Assert.NotNull(texture);
    }

    [Fact]
    public void Kerning_reduces_the_width_of_a_pair()
    {
        static float Width(string text) => UITextPrinter.Measure(text, null, 100).X;
        Assert.True(Width("AV") < Width("A") + Width("V") - 1);
        // A pair without kerning adds up exactly, which shows that the loss in "AV" comes from the
        // pair.
        Assert.Equal(Width("HH"), Width("H") * 2, 0.01f);
    }

    [Fact]
    public void Glyphs_are_aligned_to_whole_pixels()
    {
        Screen.SetWindowSize(1366, 768);
        var label = Add<UILabel>(Top, 10.3f, 7.7f);
        label.text = "中文";
        Step(3);
        Look(label);

        // Text in a window that is still growing is drawn for its final size.
        var window = AddPanel(Top, 1);
        window.Transform.LocalScale = new Vector3(0.2f, 0.2f, 1);
        TweenScale.Begin(window.Host, 10, Vector3.One);
        for (var i = 0; i < 3; i++)
        {
            // A new label in each pass has its mesh built while the window is at another stage of
            // its growth.
            var line = Add<UILabel>(window.Host, 10.3f, i * 30.7f);
            line.text = "中文";
            Step();
            Look(line);
        }

        static void Look(UILabel label)
        {
            const float scale = 768 / 720f;
            Assert.Equal(scale, label.panel!.PixelScale, 0.01f);
            // A corner times the scale gives pixels, which must be within 0.01 of a whole number
            // although the labels stand at fractions such as 10.3.
            foreach (var corner in label.drawCall!.Mesh.Positions)
            {
                Assert.Equal(0, corner.X * scale - MathF.Round(corner.X * scale), 0.01f);
                Assert.Equal(0, corner.Y * scale - MathF.Round(corner.Y * scale), 0.01f);
            }
        }
    }
}
