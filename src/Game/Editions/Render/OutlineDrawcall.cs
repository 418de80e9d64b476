namespace Dawnmere.Game;

/// <summary>Objects whose outlines have the same colour.</summary>
public sealed class OutlineDrawcall(Color color)
{
    public readonly Color color = color;
    public readonly Material mat = new("Hidden/RimSilhouette") { Color = color };
    public readonly List<Renderer> renderers = [];
}
