namespace Dawnmere.Game;

/// <summary>A name, or an icon in its place, and a value beside it.</summary>
public class CText : UserControl
{
    [Serialized] private UILabel? _Name;
    [Serialized] private UILabel? _Text;
    [Serialized] private UISprite? _Icon;

    public UISprite? _Back;

    /// <summary>Lists note here what the pair stands for.</summary>
    public int type = 1;

    /// <summary>The name's text, or the icon's sprite.</summary>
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

    /// <summary>What is added to the value, written behind it in green.</summary>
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
