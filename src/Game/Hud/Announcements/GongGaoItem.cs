using System.Numerics;

namespace Dawnmere.Game;

/// <summary>An announcement: a title and several lines, formatted by the server.</summary>
public sealed class GongGaoItem : BaseComponent
{
    private const string TitleColour = "531900";
    private const int TitleType = 1;
    private const int TitleHeight = 33;
    private const int UntitledOffset = 50;
    private const int MinFontSize = 8, MaxFontSize = 40;

    public UILabel lblTitle = null!;

    /// <summary>Template of the text lines.</summary>
    public UILabel lblContent = null!;

    /// <summary>Parent of the text lines.</summary>
    public SceneObject obj = null!;

    /// <summary>Returns the height of the announcement.</summary>
    public int SetData(List<GonggaoVO> lines)
    {
        if (lines is not [var first, .. var others])
            return 0;
        ResetContentLabel();
        var height = 0;
        var label = 0;
        if (first.Title == TitleType)
        {
            ApplyText(lblTitle, first);
            lblTitle.color = Colors.GetWithColor(TitleColour);
        }
        else
        {
            lblTitle.Host.SetActive(false);
            var text = GetLabelObj(label++, 0);
            ApplyText(text, first);
            text.Transform.LocalPosition += new Vector3(0, UntitledOffset, 0);
            height = text.height - UntitledOffset;
        }
        foreach (var line in others)
        {
            var text = GetLabelObj(label++, height);
            ApplyText(text, line);
            text.color = Color.TryParse(line.Color, out var colour) ? colour : Color.Clear;
            height += text.height;
        }
        return height + TitleHeight;
    }

    public UITextAlignment GetAlignment(string? text) => text switch
    {
        "left" => UITextAlignment.Left,
        "right" => UITextAlignment.Right,
        "center" => UITextAlignment.Center,
        _ => UITextAlignment.Automatic,
    };

    /// <summary>Returns the text line at this index. A new line is placed this far below the first one.</summary>
    public UILabel GetLabelObj(int i, int height)
    {
        if (i < obj.Transform.ChildCount)
        {
            var existing = obj.Transform.GetChild(i).Host;
            existing.SetActive(true);
            return existing.GetComponent<UILabel>()!;
        }
        var line = UITools.AddChild(obj, lblContent.Host);
        line.Transform.SetLocal(new Vector3(0, -height, 0), Quaternion.Identity, Vector3.One);
        line.SetActive(true);
        return line.GetComponent<UILabel>()!;
    }

    public void ResetContentLabel()
    {
        for (var i = 0; i < obj.Transform.ChildCount; i++) obj.Transform.GetChild(i).Host.SetActive(false);
    }

    private void ApplyText(UILabel label, GonggaoVO line)
    {
        label.text = Global.GetLang(line.Text);
        label.spacingY = line.LineInterval;
        label.alignment = GetAlignment(line.Align);
        label.fontSize = Math.Clamp(line.Size, MinFontSize, MaxFontSize);
        label.fontStyle = line.Blck != 0 ? UIFontStyle.Bold : UIFontStyle.Normal;
    }
}
