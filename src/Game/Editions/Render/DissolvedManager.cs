namespace Dawnmere.Game;

/// <summary>Lets a body form out of nothing or fall to it, with a glowing edge.</summary>
public sealed class DissolvedManager : Behaviour
{
    private const string Range = "_DisRange";

    public float edgeRange = 0.3f;
    public Color edgeCol = Color.White;

    /// <summary>Seconds until the whole body is there; below 0 until it is gone.</summary>
    public float time = 5;

    /// <summary>Seconds since it began.</summary>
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
