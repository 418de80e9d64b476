namespace Dawnmere.Game;

/// <summary>A value with its name or icon in front.</summary>
public class CText : UserControl
{
    [Serialized] private UILabel? _Name;
    [Serialized] private UILabel? _Text;
    [Serialized] private UISprite? _Icon;

    public UISprite? _Back;

    /// <summary>Set by lists: 1 if the name is shown as an icon, else 0.</summary>
    public int type = 1;

    /// <summary>Text of the name, or sprite name of the icon.</summary>
    public new string? Name
    {
        get => _Name.Exists() ? _Name.text : _Icon.OrNull()?.spriteName;
        set
        {
            if (_Name.Exists())
                _Name.text = value ?? "";
            else if (_Icon.Exists())
            {
                _Icon.spriteName = value ?? "";
                _Icon.Resize(36, 36);
            }
        }
    }

    public string Text { get => _Text!.text; set => _Text!.text = value; }

    public long Value { set => _Text!.text = value.ToString(); }

    /// <summary>A bonus, appended in green.</summary>
    public long AddVal
    {
        set
        {
            if (value >= 1)
                _Text!.text += SHColor.I + StrExt.Format("+{0}[-]", value);
        }
    }

    public int FontSize
    {
        set
        {
            if (_Name.Exists())
                _Name.fontSize = value;
            _Text!.fontSize = value;
        }
    }

    public Color TextColor { get => _Text!.color; set => _Text!.color = value; }

    public uint textColor { set => _Text!.color = SLColor.Uint2Color(value); }
}
