namespace Dawnmere.Game;

/// <summary>Dissolves a body with a glowing edge, or lets it appear the same way.</summary>
public sealed class DissolvedManager : Behaviour
{
    private const string Range = "_DisRange";

    public float edgeRange = 0.3f;
    public Color edgeCol = Color.White;

    /// <summary>In seconds; duration until the body is complete. Below 0: until it has dissolved.</summary>
    public float time = 5;

    /// <summary>In seconds; time since the start.</summary>
    [NotSerialized] public float sumTime;

    private readonly List<Material> _materials = [];

    protected override void OnEnabled()
    {
        sumTime = 0;
        _materials.Clear();
        foreach (var renderer in Host.GetComponentsInChildren<Renderer>(includeInactive: true))
            foreach (var material in renderer.Materials)
                if (material?.HasProperty(Range) == true)
                    _materials.Add(material);
        foreach (var material in _materials)
        {
            material.SetFloat("_EdgeRange", edgeRange);
            material.SetColor("_EdgeColor", edgeCol);
            material.SetKeyword("_DISSOLVE", true);
            material.SetKeyword("_DISSOLVED", true);
        }
        Show();
    }

    protected override void OnUpdate()
    {
        sumTime += GameTime.Delta;
        Show();
        if (sumTime >= MathF.Abs(time))
            Enabled = false;
    }

    private void Show()
    {
        var part = time == 0 ? 1 : Math.Min(1, sumTime / MathF.Abs(time));
        foreach (var material in _materials)
            material.SetFloat(Range, time < 0 ? 1 - part : part);
    }
}
