namespace Dawnmere.Game;

/// <summary>On a model of land: makes ground to stand on and houses that hide the leader of what their names say they are.</summary>
public sealed class MapLand : Behaviour
{
    protected override void OnCreated()
    {
        foreach (var part in Host.GetComponentsInChildren<MeshRenderer>(includeInactive: true))
        {
            var isGround = part.Name.StartsWith("ground", StringComparison.Ordinal);
            if (isGround || part.Name == "water")
                part.Host.Layer = Layers.ByName(isGround ? "Terrain" : "Water");
            else if (part.Name.StartsWith("house", StringComparison.Ordinal))
                part.Host.Layer = Layers.ByName("building");
            if (isGround)
            {
                part.Host.AddComponent<MeshCollider>();
                // Last of all that is solid: what stands on it hides much of it.
                part.SortingOrder = 1;
            }
            if (isGround || part.Name == "water" || part.Name.StartsWith("grass", StringComparison.Ordinal))
                part.CastsShadows = false;
            if (part.Name.StartsWith("tree_bush", StringComparison.Ordinal) || part.Name.StartsWith("grass_reeds", StringComparison.Ordinal))
                LetSwing(part);
        }
    }

    /// <summary>What the leader brushes against moves.</summary>
    private static void LetSwing(MeshRenderer plant)
    {
        var box = plant.Mesh!.Bounds;
        plant.Host.AddComponent(new BoxCollider { Center = box.Center, Size = box.Max - box.Min, IsTrigger = true });
        plant.Host.AddComponent(new GrassMotor { amplitude = 0.5f });
    }
}
