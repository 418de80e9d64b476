using System.Globalization;
using System.Numerics;
using System.Xml.Linq;

namespace Dawnmere.Play.Gallery;

/// <summary>A map as the player meets it, with its own light, its people and monsters, the words over them, and the camera that follows him while he
/// walks about a place: <c>--gallery "map 3 20 17"</c>. <c>"map 3 above"</c> shows the whole of it from the sky, north up, <c>"map 3 around"</c> three times as far,
/// <c>"map 3 from 20 17 4 10 90"</c> what one sees from there: so many metres above the ground, degrees down,
/// degrees from north, and if one likes the angle of the lens and the place of the hero.</summary>
public sealed class MapScene : GalleryScene
{
    private const float WalkRadius = 1, WalkDuration = 12;
    private const double GainInterval = 0.7;

    private readonly List<Transform> _monsters = [];
    private SceneObject _hero = null!;
    private double _nextGain;
    private bool _isLoaded;

    public override string Name => "map";

    public override bool IsReady => _isLoaded;

    private int Map => Number(0, 4);

    /// <summary>Where the hero walks: before free eyes only where two more numbers say so.</summary>
    private Vector2 Center => IsFree ? new(Number(8, -9), Number(9, -9)) : new(Number(1, 32), Number(2, 20));

    private bool IsFree => Arguments.Contains("from");

    public override void Build()
    {
        _hero = new SceneObject("nobody");
        _isLoaded = false;
        _nextGain = 0;
        _hero.AddComponent<Walker>().Begin(this);
    }

    public override void Update()
    {
        if (_hero.Tag != "Leader")
            return;
        var turn = (float)(GameTime.Time % WalkDuration / WalkDuration) * MathF.Tau;
        var (sin, cos) = MathF.SinCos(turn);
        _hero.Transform.Position = OnGround(Center.X + sin * WalkRadius, Center.Y + cos * WalkRadius);
        _hero.Transform.LocalEulerAngles = new Vector3(0, turn * 180 / MathF.PI + 90, 0);
        if (IsFree || GameTime.Time < _nextGain || GainInfoManager.Instance is not { } gains)
            return;
        _nextGain = GameTime.Time + GainInterval;
        gains.ShowText(Global.GetLang("经验") + " +36", new Color(0.82f, 0.94f, 1), new Color(0.82f, 0.94f, 1), gains.InitPosition1);
        DamageInfoManager.Instance?.AddDmgInfo(_hero.Transform.Position + Vector3.UnitY * 1.6f + Vector3.UnitX, 0, 37, 0, 0);
    }

    private int Number(int word, int without) => Arguments.Length > word && int.TryParse(Arguments[word], CultureInfo.InvariantCulture, out var number) ? number : without;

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
        if (IsFree)
            PointFreeCamera();
        else
        {
            LoadedMap.FollowLeader();
            // Who stands nearest counts as whom he fights.
            Global.MainCamera!.BeforeRender += eye => eye.OpponentSphere =
                _monsters.MinBy(foe => Vector3.DistanceSquared(foe.Position, _hero.Transform.Position)) is { } foe ? (foe.Position + Vector3.UnitY, 2) : default;
        }
    }

    private void PointFreeCamera()
    {
        var eye = Global.MainCamera!;
        eye.FieldOfView = Number(7, 50);
        eye.Far = 300;
        eye.Transform.LocalEulerAngles = new Vector3(Number(5, 10), Number(6, 0), 0);
        eye.Transform.Position = OnGround(Number(2, 32), Number(3, 20)) + Vector3.UnitY * Number(4, 4);
    }

    private void PointCameraDown()
    {
        var size = File.ReadLines(ContentPath("models", "land", Path.ChangeExtension(ConfigSettings.GetMap3DResNameByCode(Map), "txt")!)).Count();
        var eye = Global.MainCamera!;
        eye.Orthographic = true;
        eye.OrthographicSize = Arguments.Contains("around") ? size * 1.5f : size / 2f;
        eye.Far = 200;
        eye.Transform.LocalEulerAngles = new Vector3(90, 0, 0);
        eye.Transform.Position = new Vector3(size / 2f, 120, size / 2f);
        // The light of caves brings its fog along with every frame.
        if (SceneObject.Find("land")?.Transform.Root.Host.GetComponent<LightingManager>() is { } lamp)
            lamp.Enabled = false;
        Atmosphere.Fog = false;
        Atmosphere.Clouds = default;
    }

    /// <summary>Everybody whom the map's file names, each on a place of his camp.</summary>
    private void PlaceSprites(string element, string table, string folder)
    {
        var kinds = XDocument.Load(ContentPath("tables", table + ".xml")).Root!.Elements().ToDictionary(static row => (string)row.Attribute("ID")!);
        var chance = new Random(5);
        foreach (var group in XDocument.Load(ContentPath("maps", $"{Map}.xml")).Descendants(element))
        {
            var kind = kinds[(string)group.Attribute("Code")!];
            if (LoadTemplate($"{folder}/{(string)kind.Attribute("ResName")!}") is not { } template)
                continue;
            for (var i = 0; i < ((int?)group.Attribute("Num") ?? 1); i++)
            {
                var way = chance.NextSingle() * MathF.Tau;
                var far = MathF.Sqrt(chance.NextSingle()) * ((float?)group.Attribute("Radius") ?? 0) / 100;
                var body = SceneObject.Instantiate(template);
                body.Transform.Position = OnGround((float)group.Attribute("X")! / 100 + MathF.Sin(way) * far, (float)group.Attribute("Y")! / 100 + MathF.Cos(way) * far);
                body.Transform.LocalEulerAngles = new Vector3(0, element == "NPC" ? ((int?)group.Attribute("Dir") ?? 5) * 45 : chance.Next(360), 0);
                body.Transform.LocalScale = new Vector3((float?)kind.Attribute("Scale") ?? 1);
                if (element == "Monster") _monsters.Add(body.Transform);
                if ((int?)kind.Attribute("MonsterType") == (int)MonsterTypes.Normal)
                    MonsterVariation.Apply(body, chance.Next());
                var isVillager = element == "NPC";
                if ((string?)kind.Attribute("NameShow") != "0" && !IsFree && Nameplates.Instance is { } plates)
                    plates.Get<HUDNpcInfo>(body, body.Transform, (float?)kind.Attribute("Height") ?? 2)!.SetName(
                        (isVillager ? Colors.Bracket(HUDTextManager.OccupationColor, Global.GetLang((string?)kind.Attribute("Function"))) + "\n" : "")
                            + Global.GetLang((string?)kind.Attribute("SName")),
                        isVillager ? Color.White : Colors.GetWithColor((string?)kind.Attribute("NameColor") ?? Colors.K), 24);
            }
        }
    }

    private static Vector3 OnGround(float x, float z) => new(x, LoadedMap.GetGroundHeight(x, z), z);

    /// <summary>Lands come over several frames.</summary>
    private sealed class Walker : Behaviour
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
