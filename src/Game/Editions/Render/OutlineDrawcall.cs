namespace Dawnmere.Game;

/// <summary>The things with an outline of one colour.</summary>
public sealed class OutlineDrawcall(Color color)
{
    public readonly Color color = color;
    public readonly Material mat = new("Hidden/RimSilhouette") { Color = color };
    public readonly List<Renderer> renderers = [];
}
