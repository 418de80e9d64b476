namespace ZaVidaRideva.GameEngine.DisplayList;

/// <summary>Alignment of a control in its available space.</summary>
public static class Layout
{
    public const string Left = "Left";
    public const string Right = "Right";
    public const string Top = "Top";
    public const string Bottom = "Bottom";
    public const string Stretch = "Stretch";
    public const string Center = "Center";
    public const string Horizontal = "Horizontal";
    public const string Vertical = "Vertical";
}

public static class Cursors
{
    public const int Auto = 0;
    public const int Hand = 1;
}

public static class ScrollBarVisibility
{
    public const int Disabled = 0;
    public const int Auto = 1;
    public const int Hidden = 2;
    public const int Visible = 3;
}

/// <summary>How an image is stretched to its available space.</summary>
public static class StretchSL
{
    public const int None = 0;
    public const int Fill = 1;
    public const int Uniform = 2;
    public const int UniformToFill = 3;
}

public static class TextWrapping
{
    public const bool NoWrap = false;
    public const bool Wrap = true;
}

public static class TextFieldType
{
    public const string DYNAMIC = "dynamic";
    public const string INPUT = "input";
}

public static class VisibilitySL
{
    public const bool Collapsed = false;
    public const bool Visible = true;
}
