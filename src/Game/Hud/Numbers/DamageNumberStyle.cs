namespace Dawnmere.Game;

/// <summary>Font size and colours of a damage number.</summary>
[SerializableRecord]
public sealed class DamageNumberStyle
{
    public int size = 26;
    public Color top = Color.White, bottom = Color.White;
}
