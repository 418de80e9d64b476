namespace Dawnmere.Game;

/// <summary>Sets up the parts of a terrain model by their names, for example the ground to walk on and the houses that can hide the
/// leader.</summary>
public sealed class TerrainSetup : Behaviour
{
    /// <summary>Whether the water reflects the shore, if the quality setting allows it.</summary>
    public bool HasReflections;

    /// <summary>Sound of steps on earth: sand, or stone in a cave.</summary>
    public string EarthSound = "sand";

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
                part.Host.AddComponent(new WalkSurface { StepSound = StepSoundOf(part.Name) });
                // The ground is drawn after all other solid parts, because they hide much of it.
                part.SortingOrder = 1;
            }
            if (isGround || part.Name == "water" || part.Name.StartsWith("grass", StringComparison.Ordinal))
                part.CastsShadows = false;
            if (part.Name.StartsWith("tree_bush", StringComparison.Ordinal)
                || part.Name.StartsWith("grass_reeds", StringComparison.Ordinal))
                AddSway(part);
            if (HasReflections && part.Name == "water")
                AddReflection(part);
            else if (isGround || part.Name == "water" || part.Name.StartsWith("grass", StringComparison.Ordinal)
                || part.Name.StartsWith("tree_far", StringComparison.Ordinal))
                TerrainChunks.Split(part);
        }
    }

    private string StepSoundOf(string ground)
    {
        return Has("earth") || Has("clay") ? EarthSound : Has("paving") || Has("steps") ? "stone" : Has("jetty") || Has("bridge") ? "wood"
            : "grass";

        bool Has(string word) => ground.Contains(word, StringComparison.Ordinal);
    }

    /// <summary>Adds a second water surface with reflections. The quality setting decides which of the two is shown.</summary>
    private void AddReflection(MeshRenderer water)
    {
        var reflection = new SceneObject("mirror", water.Host) { Layer = water.Host.Layer };
        reflection.Transform.SetParent(water.Transform.Parent);
        reflection.AddComponent(new MeshRenderer
        {
            Mesh = water.Mesh,
            SharedMaterial = new Material(water.SharedMaterial!) { Shader = Shader.Find("Artist/Scene/ReflectWater") },
            CastsShadows = false,
        });
        reflection.AddComponent(new ReflectWater
        {
            mCamera = Global.MainCamera,
            MirrorLayer = ~Layers.Mask("Water", "TransparentFX", "Lights", "Non-Visible"),
            reflectBGColor = Color.Clear,
        });
        Host.AddComponent(new SVWaterQualityController { high = [reflection], low = [water.Host] });
    }

    /// <summary>Lets a plant move when the leader touches it.</summary>
    private static void AddSway(MeshRenderer plant)
    {
        var box = plant.Mesh!.Bounds;
        plant.Host.AddComponent(new BoxCollider { Center = box.Center, Size = box.Max - box.Min, IsTrigger = true });
        plant.Host.AddComponent(new GrassMotor { amplitude = 0.5f });
    }
}
