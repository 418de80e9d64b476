namespace Dawnmere.Game;

/// <summary>How one kind of number is written.</summary>
[SerializableRecord]
public sealed class DamageNumberStyle
{
    public int size = 26;
    public Color top = Color.White, bottom = Color.White;
}
