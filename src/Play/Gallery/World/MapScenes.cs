using System.Globalization;
using System.Numerics;
using System.Xml.Linq;
using XElement = System.Xml.Linq.XElement;

namespace Dawnmere.Play.Gallery;

/// <summary>A map with its light, NPCs, monsters and nameplates. The player's camera follows a hero on a circular walk: <c>--gallery "map 3
/// 20 17"</c> sets the map and the place in metres. <c>"map 3 above"</c> shows the whole map from above with north at the top, <c>"map 3
/// around"</c> also its surroundings. <c>"map 3 from 20 17 4 10 90"</c> sets the camera: x, z, metres above the ground, degrees down,
/// degrees from north, and optionally the field of view and the place of the hero.</summary>
public sealed class MapScene : GalleryScene
{
    private const float WalkRadius = 1;
    private const float WalkDuration = 12;
    private const double GainInterval = 0.7;

    private readonly List<Transform> _monsters = [];
    private SceneObject _hero = null!;
    private double _nextGain;
    private bool _isLoaded;

    public override string Name => "map";

    public override bool IsReady => _isLoaded;

    private int Map => Number(0, 4);

    /// <summary>The centre of the hero's circle. With "from" he is out of view unless his place is given.</summary>
    private Vector2 Center => HasFreeCamera ? new(Number(8, -9), Number(9, -9)) : new(Number(1, 32), Number(2, 20));

    private bool HasFreeCamera => Arguments.Contains("from");

    public override void Build()
    {
        _hero = new SceneObject("nobody");
        _isLoaded = false;
        _nextGain = 0;
        _hero.AddComponent<MapLoader>().Begin(this);
    }

    public override void Update()
    {
        if (_hero.Tag != "Leader")
            return;
        var turn = (float)(GameTime.Time % WalkDuration / WalkDuration) * MathF.Tau;
        var (sin, cos) = MathF.SinCos(turn);
        _hero.Transform.Position = GetGroundPoint(Center.X + sin * WalkRadius, Center.Y + cos * WalkRadius);
        _hero.Transform.LocalEulerAngles = new Vector3(0, turn * 180 / MathF.PI + 90, 0);
        if (HasFreeCamera || GameTime.Time < _nextGain || GainInfoManager.Instance is not { } gains)
            return;
        _nextGain = GameTime.Time + GainInterval;
        gains.ShowText(Global.GetLang("经验") + " +36", new Color(0.82f, 0.94f, 1), new Color(0.82f, 0.94f, 1), gains.InitPosition1);
        DamageInfoManager.Instance?.AddDmgInfo(_hero.Transform.Position + Vector3.UnitY * 1.6f + Vector3.UnitX, 0, 37, 0, 0);
    }

    private int Number(int index, int defaultValue) =>
        Arguments.Length > index && int.TryParse(Arguments[index], CultureInfo.InvariantCulture, out var number) ? number : defaultValue;

    private void OnMapLoaded()
    {
        if (Arguments.Contains("above") || Arguments.Contains("around"))
        {
            PointCameraDown();
            return;
        }
        foreach (var (element, table, folder) in new[] { ("NPC", "npcs", "NPC"), ("Monster", "Monsters", "Monster") })
            PlaceSprites(element, table, folder);
        var model = Model.Read(File.ReadAllBytes(ContentPath("models", "characters", "man.glb")), "man")!;
        _hero = SceneObject.Instantiate(model.Prototype);
        _hero.Tag = "Leader";
        _hero.AddComponent(new BoxCollider { Center = Vector3.UnitY, Size = new Vector3(1, 2, 1) });
        _hero.AddComponent<TriggerActivator>();
        EngineUtils.ReplaceLayerInChildren(_hero, Layers.ByName("Leader"));
        var player = _hero.AddComponent(new ClipPlayer { Clips = [.. model.Clips] });
        player.Play("M_D_Walk");
        player.Current!.Wrap = ClipWrapMode.Loop;
        Update();
        if (HasFreeCamera)
            PointFreeCamera();
        else
        {
            LoadedMap.FollowLeader();
            // Treat the nearest monster as the hero's opponent, so that scenery does not hide it.
            Global.MainCamera!.BeforeRender += camera => camera.OpponentSphere =
                _monsters.MinBy(monster => Vector3.DistanceSquared(monster.Position, _hero.Transform.Position)) is { } monster
                    ? (monster.Position + Vector3.UnitY, 2)
                    : default;
        }
    }

    private void PointFreeCamera()
    {
        var camera = Global.MainCamera!;
        camera.FieldOfView = Number(7, 50);
        camera.Far = 300;
        camera.Transform.LocalEulerAngles = new Vector3(Number(5, 10), Number(6, 0), 0);
        camera.Transform.Position = GetGroundPoint(Number(2, 32), Number(3, 20)) + Vector3.UnitY * Number(4, 4);
    }

    private void PointCameraDown()
    {
        // The file has a line for each metre from north to south.
        var plan = Path.ChangeExtension(ConfigSettings.GetMap3DResNameByCode(Map), "txt")!;
        var size = File.ReadLines(ContentPath("models", "land", plan)).Count();
        var camera = Global.MainCamera!;
        camera.Orthographic = true;
        camera.OrthographicSize = Arguments.Contains("around") ? size * 1.5f : size / 2f;
        camera.Far = 200;
        camera.Transform.LocalEulerAngles = new Vector3(90, 0, 0);
        camera.Transform.Position = new Vector3(size / 2f, 120, size / 2f);
        // In caves this component would set the fog again in each frame.
        if (SceneObject.Find("land")?.Transform.Root.Host.GetComponent<LightingManager>() is { } lamp)
            lamp.Enabled = false;
        Atmosphere.Fog = false;
        Atmosphere.Clouds = default;
    }

    /// <summary>Places the NPCs or monsters of the map's file within the radius of their spawn points.</summary>
    private void PlaceSprites(string element, string table, string folder)
    {
        var kinds = XDocument.Load(ContentPath("tables", table + ".xml")).Root!.Elements()
            .ToDictionary(static row => (string)row.Attribute("ID")!);
        var random = new Random(5);
        foreach (var spawnPoint in XDocument.Load(ContentPath("maps", $"{Map}.xml")).Descendants(element))
        {
            var kind = kinds[(string)spawnPoint.Attribute("Code")!];
            if (LoadTemplate($"{folder}/{(string)kind.Attribute("ResName")!}") is not { } template)
                continue;
            for (var i = 0; i < ((int?)spawnPoint.Attribute("Num") ?? 1); i++)
                PlaceSprite(SceneObject.Instantiate(template), spawnPoint, kind, random);
        }
    }

    private void PlaceSprite(SceneObject body, XElement spawnPoint, XElement kind, Random random)
    {
        var isNpc = spawnPoint.Name == "NPC";
        var angle = random.NextSingle() * MathF.Tau;
        var distance = MathF.Sqrt(random.NextSingle()) * ((float?)spawnPoint.Attribute("Radius") ?? 0) / 100;
        var x = (float)spawnPoint.Attribute("X")! / 100 + MathF.Sin(angle) * distance;
        var z = (float)spawnPoint.Attribute("Y")! / 100 + MathF.Cos(angle) * distance;
        var turn = isNpc ? ((int?)spawnPoint.Attribute("Dir") ?? 5) * 45 : random.Next(360);
        body.Transform.Position = GetGroundPoint(x, z);
        body.Transform.LocalEulerAngles = new Vector3(0, turn, 0);
        body.Transform.LocalScale = new Vector3((float?)kind.Attribute("Scale") ?? 1);
        if (!isNpc) _monsters.Add(body.Transform);
        if ((int?)kind.Attribute("MonsterType") == (int)MonsterTypes.Normal)
            MonsterVariation.Apply(body, random.Next());
        if ((string?)kind.Attribute("NameShow") != "0" && !HasFreeCamera)
            AddNameplate(body, kind, isNpc);
    }

    private static void AddNameplate(SceneObject body, XElement kind, bool isNpc)
    {
        if (Nameplates.Instance?.Get<HUDNpcInfo>(body, body.Transform, (float?)kind.Attribute("Height") ?? 2) is not { } nameplate)
            return;
        var name = Global.GetLang((string?)kind.Attribute("SName"));
        var color = Colors.GetWithColor((string?)kind.Attribute("NameColor") ?? Colors.K);
        if (isNpc)
        {
            name = $"{Colors.Bracket(HUDTextManager.OccupationColor, Global.GetLang((string?)kind.Attribute("Function")))}\n{name}";
            color = Color.White;
        }
        nameplate.SetName(name, color, 24);
    }

    private static Vector3 GetGroundPoint(float x, float z) => new(x, LoadedMap.GetGroundHeight(x, z), z);

    /// <summary>Loads the map in a coroutine, because that takes several frames.</summary>
    private sealed class MapLoader : Behaviour
    {
        public void Begin(MapScene scene) => StartTask(Load(scene));

        private static System.Collections.IEnumerator Load(MapScene scene)
        {
            yield return LoadedMap.Load(scene.Map);
            scene.OnMapLoaded();
            scene._isLoaded = true;
        }
    }
}
