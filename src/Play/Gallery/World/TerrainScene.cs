using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Base of scenes on a map. By default some characters and monsters stand on it.</summary>
public abstract class TerrainScene : GalleryScene
{
    private readonly Dictionary<string, Model> _models = [];

    /// <summary>The point that the camera looks at. Characters can stand there.</summary>
    protected virtual Vector3 Center => Terrain switch
    {
        "town" => new(26, 11, 30),
        "forest" => new(43.5f, 11, 45.5f),
        _ => new(32, 11, 32),
    };

    protected abstract string Terrain { get; }

    protected Camera Camera { get; private set; } = null!;

    public override void Build()
    {
        var cameraObject = new SceneObject("camera") { Tag = "MainCamera" };
        Camera = cameraObject.AddComponent(new Camera { FieldOfView = 40, Clear = ClearMode.Sky });
        Global.MainCamera = Camera;
        var sun = new SceneObject("sun") { Tag = "MainLight" }.AddComponent(new Light { Color = new Color(1, 0.93f, 0.8f) });
        sun.Transform.LocalEulerAngles = new Vector3(50, -10, 0);
        Camera.Host.AddComponent(new SceneAtmosphere { FogColor = new Color(0.7f, 0.75f, 0.8f), FogEnd = 120 });
        SetAtmosphere(sun);
        SceneObject.Instantiate(ReadModel("land/" + Terrain).Prototype).AddComponent<TerrainSetup>();
        PointCamera(45, 45, 20.2f);
        BuildContent();
    }

    protected virtual void SetAtmosphere(Light sun)
    {
    }

    protected virtual void BuildContent()
    {
        PlaceModel("characters/man", "M_D_Run", -1, -3, 200);
        PlaceModel("characters/woman", "W_D_Walk", 1.5f, -2, 150);
        PlaceModel("villagers/grocer", "Stand", -3, 1, 135);
        PlaceModel("creatures/boar", "Walk", 3, 2, 250);
        PlaceModel("creatures/wolf", "Stand", 0, 4, 190);
    }

    protected void PointCamera(float pitch, float yaw, float distance)
    {
        Camera.Transform.LocalEulerAngles = new Vector3(pitch, yaw, 0);
        Camera.Transform.Position = Center - Camera.Transform.Forward * distance;
    }

    /// <summary>Points the camera north so that an area of this width and height in metres fills the view. Uses the player's field of
    /// view.</summary>
    protected void FrameArea(float width, float height)
    {
        Camera.FieldOfView = 25;
        PointCamera(40, 0, Math.Max(width * Screen.WindowHeight / Screen.WindowWidth, height) / 0.443f);
        Camera.Transform.Position += Vector3.UnitY * 0.8f;
    }

    /// <summary>Points the camera from a place on the map.</summary>
    /// <param name="height">Metres above the ground.</param>
    /// <param name="pitch">Degrees below the horizon.</param>
    /// <param name="yaw">Degrees from north.</param>
    protected void PointCameraFrom(float x, float height, float z, float pitch, float yaw)
    {
        Camera.FieldOfView = 50;
        Camera.Transform.LocalEulerAngles = new Vector3(pitch, yaw, 0);
        Physics.GroundHeight(x, z, out var ground);
        Camera.Transform.Position = new Vector3(x, ground + height, z);
    }

    /// <summary>Returns the point of the ground above or below a point, or the point itself where there is no ground.</summary>
    protected static Vector3 OnGround(Vector3 point) =>
        point with { Y = Physics.GroundHeight(point.X, point.Z, out var height) ? height : point.Y };

    /// <summary>Places a model on the ground and loops a clip. Outfits use the clips of the character that wears them.</summary>
    /// <param name="x">Metres east of <see cref="Center"/>.</param>
    /// <param name="z">Metres north of <see cref="Center"/>.</param>
    /// <param name="yaw">Degrees from north.</param>
    protected SceneObject PlaceModel(string model, string clip, float x, float z, float yaw)
    {
        var host = SceneObject.Instantiate(ReadModel(model).Prototype);
        host.Transform.Position = OnGround(Center + new Vector3(x, 0, z));
        host.Transform.LocalEulerAngles = new Vector3(0, yaw, 0);
        var figure = ReadModel(clip.StartsWith("M_") ? "characters/man" : clip.StartsWith("W_") ? "characters/woman" : model);
        var player = host.AddComponent(new ClipPlayer { Clips = [.. figure.Clips] });
        if (player.Play(clip))
        {
            player.Current!.Wrap = ClipWrapMode.Loop;
            player.Current.Time = (x * 7 + z * 3 + 100) % player.Current.Length;
        }
        return host;
    }

    /// <summary>Attaches a weapon to a bone: "sword@youshou".</summary>
    protected void AttachWeapon(SceneObject body, string weaponAndHand)
    {
        var weapon = weaponAndHand.Split('@')[0];
        var hand = weaponAndHand.Split('@')[^1];
        if (body.Transform.Find(hand) is { } place && LoadTemplate("Equip/" + weapon) is { } template)
            SceneObject.Instantiate(template).Transform.SetParent(place, keepWorld: false);
    }

    protected Model ReadModel(string model)
    {
        if (!_models.TryGetValue(model, out var known))
            _models[model] = known = Model.Read(File.ReadAllBytes(ContentPath("models", model + ".glb")), model)!;
        return known;
    }
}

public class MeadowScene : TerrainScene
{
    public override string Name => "meadow";

    protected override string Terrain => "meadow";
}

public class TownScene : TerrainScene
{
    public override string Name => "town";

    protected override string Terrain => "town";
}

public class ForestScene : TerrainScene
{
    public override string Name => "forest";

    protected override string Terrain => "forest";
}

/// <summary>The point light that follows the hero in the game is missing here.</summary>
public class CaveScene : TerrainScene
{
    public override string Name => "cave";

    protected override string Terrain => "cave";

    protected override void SetAtmosphere(Light sun)
    {
        Camera.Clear = ClearMode.Color;
        Camera.Background = Atmosphere.FogColor = new Color(0.05f, 0.09f, 0.17f);
        Atmosphere.FogStart = 18;
        Atmosphere.FogEnd = 42;
        sun.Color = new Color(1, 0.9f, 0.8f);
        sun.Intensity = 0.8f;
        Atmosphere.Ambient = new Color(0.3f, 0.43f, 0.64f);
        Atmosphere.GroundAmbient = new Color(0.18f, 0.26f, 0.38f);
    }
}

/// <summary>300 heroes at once.</summary>
public sealed class CrowdScene : TerrainScene
{
    public override string Name => "crowd";

    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        for (var i = 0; i < 300; i++)
        {
            var (model, clips) = (i % 5) switch
            {
                0 => ("man", "M_"),
                1 => ("woman", "W_"),
                2 => ("man_plate", "M_"),
                3 => ("woman_robe", "W_"),
                _ => ("man_leather", "M_"),
            };
            var clip = clips + (i % 3 == 0 ? "D_Run" : "D_Walk");
            var hero = PlaceModel("characters/" + model, clip, (i % 18 - 8.5f) * 1.3f, (i / 18 - 8) * 1.3f, 180 + i * 40);
            Hair.Apply(hero, $"{i}");
        }
    }
}
