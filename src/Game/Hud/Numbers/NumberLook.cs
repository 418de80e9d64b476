namespace Dawnmere.Game;

/// <summary>How one kind of number is written.</summary>
[TemplateRecord]
public sealed class NumberLook
{
    public int size = 26;
    public Color top = Color.White, bottom = Color.White;
}
