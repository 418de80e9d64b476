using System.Text;

namespace Dawnmere.Game;

/// <summary>Makes all widgets below its object grey, and restores their colours.</summary>
public class MakeGrayForChildWidgets : Behaviour
{
    private UIWidget[]? _childWidgets;
    private readonly Dictionary<UILabel, (string Text, Color Color, bool Gradient)> _labels = [];
    private readonly Dictionary<UITexture, (Material? Material, Shader? Shader)> _textures = [];

    /// <summary>Whether the widgets are grey. Widgets added after the first use are not included.</summary>
    public bool IsGray
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _childWidgets ??= [.. Host.GetComponentsInChildren<UIWidget>()];
            foreach (var widget in _childWidgets)
                if (widget.Exists())
                    Show(widget, value);
            if (value)
                return;
            _labels.Clear();
            _textures.Clear();
        }
    }

    private void Show(UIWidget widget, bool gray)
    {
        switch (widget)
        {
            case UISprite sprite:
                sprite.GrayScale = gray;
                break;
            case UITexture texture when gray:
                _textures[texture] = (texture.material, texture.shader);
                texture.shader = Shader.Find("Unlit/Gray");
                break;
            case UITexture texture when _textures.TryGetValue(texture, out var look):
                (texture.material, texture.shader) = look;
                break;
            case UILabel label when gray:
                _labels[label] = (label.text, label.color, label.applyGradient);
                label.text = WithoutTags(label.text);
                label.color = KyUITool.HexToColorEx(SHColor.UW1);
                label.applyGradient = false;
                break;
            case UILabel label when _labels.TryGetValue(label, out var saved):
                (label.text, label.color, label.applyGradient) = saved;
                break;
        }
    }

    /// <summary>Removes colour tags, because they would override the grey.</summary>
    private static string WithoutTags(string text)
    {
        if (!text.Contains('['))
            return text;
        var plain = new StringBuilder(text.Length);
        var inside = false;
        foreach (var sign in text)
            if (sign == '[')
                inside = true;
            else if (sign == ']')
                inside = false;
            else if (!inside)
                plain.Append(sign);
        return plain.ToString();
    }
}
