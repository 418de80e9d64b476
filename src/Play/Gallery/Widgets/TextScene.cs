/*
 * Shows labels in several sizes, font styles, effects, colour tags and spacings on the left, and
 * framed boxes with different overflow methods on the right. BuildContent moves y down the left
 * side, so a new line there shifts what follows. The boxes use fixed positions and go through
 * AddTextBox.
 */
namespace Dawnmere.Play.Gallery;

/// <summary>Text sizes, styles, effects, colour tags and overflow methods, in English and Chinese.</summary>
public sealed class TextScene : WidgetScene
{
    public override string Name => "text";

    protected override void BuildContent()
    {
        AddTitle("Text  文字");
        var y = 76;
        foreach (var size in new[] { 12, 14, 16, 18, 20, 24, 30, 40 })
        {
            // The two largest sizes get a shorter sample, as the long one would run into the boxes
            // on the right.
            var sample = size < 30 ? "The harbour of Dawnmere wakes at first light. 晨曦初照，港口苏醒。" : "AVATAR of Dawnmere 晨曦初照";
            AddText($"{size}  {sample}", Root, 40, y, size);
            // The step grows with the font: size 12 moves 16 + 2 = 18 units down, size 40 moves 54
            // + 2 = 56. The cast drops the fraction.
            y += (int)(size * 1.35f) + 2;
        }
        y += 12;
        var styles = new[] { UIFontStyle.Normal, UIFontStyle.Bold, UIFontStyle.Italic, UIFontStyle.BoldAndItalic };
        for (var i = 0; i < styles.Length; i++)
            AddText($"{styles[i]} 字体", Root, 40 + i * 200, y, 20).fontStyle = styles[i];
        y += 40;
        AddText("Plain  无", Root, 40, y, 24);
        var shadow = AddText("Shadow  阴影", Root, 200, y, 24);
        shadow.effectStyle = UITextEffect.Shadow;
        var outline = AddText("Outline  描边", Root, 400, y, 24);
        outline.effectStyle = UITextEffect.Outline;
        // Starts 6 units higher, because its larger letters share a row with text of size 24.
        var thick = AddText("+9,999", Root, 610, y - 6, 36, ParseColor("FFD24A"));
        thick.effectStyle = UITextEffect.Outline;
        thick.effectColor = ParseColor("5A1E0A");
        thick.effectDistance = new(2);
        thick.applyGradient = true;
        thick.gradientBottom = ParseColor("E0742A");
        thick.fontStyle = UIFontStyle.Bold;
        y += 50;
        // The white tag opens inside another colour, so two closing tags follow it: one returns to
        // the outer colour and one to the plain text.
        const string tagged =
            "[7fdb78]Swift[-] blade of the [e195ec]North [ffffff]Wind[-][-], [ff882d]legendary[-]  [神3] 凛风之刃 [95d5ec]稀有[-]";
        AddText(tagged, Root, 40, y, 20);
        y += 36;
        AddText("Wide apart  字距", Root, 40, y, 20).spacingX = 4;
        AddText("“It’s late…” — he said.  “很晚了……”——他说。", Root, 440, y, 20);
        var lines = AddText("two lines\n两行文字", Root, 300, y, 20);
        lines.spacingY = 6;
        AddTextBox(880, 80, 340, 130, UIOverflow.ResizeHeight, UIPivot.TopLeft, "Resize height");
        AddTextBox(880, 300, 340, 60, UIOverflow.ClampContent, UIPivot.TopLeft, "Clamp");
        AddTextBox(880, 400, 340, 60, UIOverflow.ShrinkContent, UIPivot.TopLeft, "Shrink");
        AddTextBox(880, 500, 160, 60, UIOverflow.ShrinkContent, UIPivot.Center, null, "Centred 居中");
        AddTextBox(1060, 500, 160, 60, UIOverflow.ShrinkContent, UIPivot.BottomRight, null, "Right 靠右");
    }

    private void AddTextBox(int x, int y, int width, int height, UIOverflow overflow, UIPivot pivot, string? caption, string? text = null)
    {
        // The frame reaches 8 units past the box on each side and shows the given size, so text
        // that outgrows it can be seen.
        AddSprite("inset", Root, x - 8, y - 8, width + 16, height + 16);
        if (caption != null)
            AddText(caption, Root, x, y - 30, 14, Muted);
        var label = AddWidget(new UILabel
        {
            fontSize = 18,
            color = Cream,
            overflowMethod = overflow,
            text = text ??
                "The road north is long, and the wolves are hungry. 北方的路很长，狼群饥饿。带上火把与干粮，别走夜路！",
        }, Root, x, y, width, height, 50);
        label.pivot = pivot;
        var offset = pivot.Offset();
        // AddWidget placed the top left corner, but the position now stands for the new pivot.
        // Moving it by the pivot's share of the size keeps the box in place: a centred 160 x 60
        // box moves by (80, -30), a top left one not at all.
        label.Transform.LocalPosition += new System.Numerics.Vector3(width * offset.X, -height * (1 - offset.Y), 0);
    }
}
