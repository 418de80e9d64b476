namespace Dawnmere.Game;

/// <summary>On a model of land: makes ground to stand on and houses that hide the leader of what their names say they are.</summary>
public sealed class TerrainSetup : Behaviour
{
    /// <summary>Its water mirrors the shore, where the machine can draw that twice.</summary>
    public bool Mirrors;

    /// <summary>How steps sound on its earth: sand, or the stone of a cave.</summary>
    public string Earth = "sand";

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
                part.Host.AddComponent(new WalkSurface { Steps = StepsOn(part.Name) });
                // Last of all that is solid: what stands on it hides much of it.
                part.SortingOrder = 1;
            }
            if (isGround || part.Name == "water" || part.Name.StartsWith("grass", StringComparison.Ordinal))
                part.CastsShadows = false;
            if (part.Name.StartsWith("tree_bush", StringComparison.Ordinal) || part.Name.StartsWith("grass_reeds", StringComparison.Ordinal))
                LetSwing(part);
            if (Mirrors && part.Name == "water")
                LetMirror(part);
            else if (isGround || part.Name == "water" || part.Name.StartsWith("grass", StringComparison.Ordinal) || part.Name.StartsWith("tree_far", StringComparison.Ordinal))
                TerrainChunks.Cut(part);
        }
    }

    private string StepsOn(string ground)
    {
        return Has("earth") || Has("clay") ? Earth : Has("paving") || Has("steps") ? "stone" : Has("jetty") || Has("bridge") ? "wood" : "grass";

        bool Has(string word) => ground.Contains(word, StringComparison.Ordinal);
    }

    /// <summary>A second sheet of water in the same place; one of the two is shown.</summary>
    private void LetMirror(MeshRenderer water)
    {
        var mirror = new SceneObject("mirror", water.Host) { Layer = water.Host.Layer };
        mirror.Transform.SetParent(water.Transform.Parent);
        mirror.AddComponent(new MeshRenderer
        {
            Mesh = water.Mesh,
            SharedMaterial = new Material(water.SharedMaterial!) { Shader = Shader.Find("Artist/Scene/ReflectWater") },
            CastsShadows = false,
        });
        mirror.AddComponent(new ReflectWater
        {
            mCamera = Global.MainCamera,
            MirrorLayer = ~Layers.Mask("Water", "TransparentFX", "Lights", "Non-Visible"),
            reflectBGColor = Color.Clear,
        });
        Host.AddComponent(new SVWaterQualityController { high = [mirror], low = [water.Host] });
    }

    /// <summary>What the leader brushes against moves.</summary>
    private static void LetSwing(MeshRenderer plant)
    {
        var box = plant.Mesh!.Bounds;
        plant.Host.AddComponent(new BoxCollider { Center = box.Center, Size = box.Max - box.Min, IsTrigger = true });
        plant.Host.AddComponent(new GrassMotor { amplitude = 0.5f });
    }
}
