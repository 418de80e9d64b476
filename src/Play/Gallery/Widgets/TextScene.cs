namespace Dawnmere.Play.Gallery;

/// <summary>Sizes, styles, effects, colour tags and the ways in which text fits its box, in both languages.</summary>
public sealed class TextScene : WidgetScene
{
    public override string Name => "text";

    protected override void BuildContent()
    {
        Title("Text  文字");
        var y = 76;
        foreach (var size in new[] { 12, 14, 16, 18, 20, 24, 30, 40 })
        {
            Text($"{size}  " + (size < 30 ? "The harbour of Dawnmere wakes at first light. 晨曦初照，港口苏醒。" : "AVATAR of Dawnmere 晨曦初照"), Root, 40, y, size);
            y += (int)(size * 1.35f) + 2;
        }
        y += 12;
        var styles = new[] { UIFontStyle.Normal, UIFontStyle.Bold, UIFontStyle.Italic, UIFontStyle.BoldAndItalic };
        for (var i = 0; i < styles.Length; i++)
            Text($"{styles[i]} 字体", Root, 40 + i * 200, y, 20).fontStyle = styles[i];
        y += 40;
        Text("Plain  无", Root, 40, y, 24);
        var shadow = Text("Shadow  阴影", Root, 200, y, 24);
        shadow.effectStyle = UITextEffect.Shadow;
        var outline = Text("Outline  描边", Root, 400, y, 24);
        outline.effectStyle = UITextEffect.Outline;
        var thick = Text("+9,999", Root, 610, y - 6, 36, ParseColor("FFD24A"));
        (thick.effectStyle, thick.effectColor, thick.effectDistance) = (UITextEffect.Outline, ParseColor("5A1E0A"), new(2));
        (thick.applyGradient, thick.gradientBottom, thick.fontStyle) = (true, ParseColor("E0742A"), UIFontStyle.Bold);
        y += 50;
        Text("[7fdb78]Swift[-] blade of the [e195ec]North [ffffff]Wind[-][-], [ff882d]legendary[-]  [神3] 凛风之刃 [95d5ec]稀有[-]", Root, 40, y, 20);
        y += 36;
        Text("Wide apart  字距", Root, 40, y, 20).spacingX = 4;
        Text("“It’s late…” — he said.  “很晚了……”——他说。", Root, 440, y, 20);
        var lines = Text("two lines\n两行文字", Root, 300, y, 20);
        lines.spacingY = 6;
        Box(880, 80, 340, 130, UIOverflow.ResizeHeight, UIPivot.TopLeft, "Resize height");
        Box(880, 300, 340, 60, UIOverflow.ClampContent, UIPivot.TopLeft, "Clamp");
        Box(880, 400, 340, 60, UIOverflow.ShrinkContent, UIPivot.TopLeft, "Shrink");
        Box(880, 500, 160, 60, UIOverflow.ShrinkContent, UIPivot.Center, null, "Centred 居中");
        Box(1060, 500, 160, 60, UIOverflow.ShrinkContent, UIPivot.BottomRight, null, "Right 靠右");
    }

    private void Box(int x, int y, int width, int height, UIOverflow overflow, UIPivot pivot, string? caption, string? text = null)
    {
        Sprite("inset", Root, x - 8, y - 8, width + 16, height + 16);
        if (caption != null)
            Text(caption, Root, x, y - 30, 14, Muted);
        var label = PlaceWidget(new UILabel
        {
            fontSize = 18,
            color = Cream,
            overflowMethod = overflow,
            text = text ??
                "The road north is long, and the wolves are hungry. 北方的路很长，狼群饥饿。带上火把与干粮，别走夜路！",
        }, Root, x, y, width, height, 50);
        label.pivot = pivot;
        var offset = pivot.Offset();
        label.Transform.LocalPosition += new System.Numerics.Vector3(width * offset.X, -height * (1 - offset.Y), 0);
    }
}
