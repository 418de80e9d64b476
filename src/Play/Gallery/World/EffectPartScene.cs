/*
 * Builds a grid of labelled tiles, each from a snippet of markup that holds one or two components
 * and the objects they act on. Tiles pairs each label with its snippet, and GlowQuad and Sparks
 * are building blocks shared between them. BuildContent wraps a snippet in a root object, has
 * Template.Read turn it into a prototype, and puts an instance under a tile that carries the name.
 * This class has no Update, so what moves is moved by the components themselves.
 */
using System.Numerics;
using System.Text;

namespace Dawnmere.Play.Gallery;

/// <summary>Components that effects and maps are made of. Each has a tile with its name in templates.</summary>
public sealed class EffectPartScene : TerrainScene
{
    private const float TileSize = 2.7f;
    private const int Columns = 5;

    /// <summary>
    /// Gives the objects that a component moves, toggles, spawns or aims at something to show. It
    /// has no Object element of its own, so the particle system lands on whichever Object encloses
    /// it.
    /// </summary>
    private const string Sparks = """<ParticleSystem Rate="30" ShapeSize="0.05,0,0.05" StartLife="0.5,0.8" StartSpeed="0.1,0.3" """
        + """StartSize="0.25,0.4" Colors="1,0.85,0.5,1|1,0.5,0.15,0" /><ParticleRenderer SharedMaterial="dot.material" />""";

    /// <summary>
    /// The two elements belong on the same Object: the renderer names the material and the quad
    /// gives the shape. For "flames" with 1.4 and 1.4 the result refers to flames.material and has
    /// one side.
    /// </summary>
    private static string GlowQuad(string material, float width, float height, int sides = 1) =>
        $"""<MeshRenderer SharedMaterial="{material}.material" CastsShadows="false" />"""
        + $"""<GlowQuad Width="{width}" Height="{height}" Sides="{sides}" />""";

    /// <summary>
    /// A value such as "#end" or "#burst" refers to the Object with that id in the same snippet, so
    /// an id and its references have to be changed together.
    /// </summary>
    private static readonly (string Name, string Template)[] Tiles =
    [
        ("FxUvAnimation", GlowQuad("rune_light", 5, 1.4f, 24) + """<FxUvAnimation tilingX="10" scrollSpeedX="0.6" scrollSpeedY="0" />"""),
        ("FxFrameAnimation", GlowQuad("flames", 1.4f, 1.4f)
            + """<FxFrameAnimation rowCount="4" colCount="4" fps="14" Is_XZ_Plane="false" />"""),
        ("FxRotation", GlowQuad("magic_circle", 1.5f, 1.5f) + """<FxRotation RotationValue="0,140,0" />"""),
        ("LookAtCamera", GlowQuad("magic_circle", 1.6f, 1.6f) + "<LookAtCamera />"),
        ("FaceToCamrea", $"""<FaceToCamrea enemy="#end" mainCamera="#end" />"""
            + $"""<Object name="beam" rotation="90,0,0">{GlowQuad("rune_light", 0.5f, 1.5f)}</Object>"""
            + $"""<Object id="end" position="0.8,1.2,0">{Sparks}</Object>"""),
        ("FxRandomActive",
            $"""<FxRandomActive controlObjects="#light" minInterval="0.1" maxInterval="0.5" activeLength="0.3" />"""
            + $"""<Object id="light" position="0,0.8,0">{Sparks}</Object>"""),
        ("FxRandomMove", $"""<FxRandomMove RangeWidth="0.7" RangeHigh="0.4" UpDownSpeed="2" Speed="1" />"""
            + $"""<Object position="0,0.8,0">{Sparks}</Object><Object position="0.3,0.8,0">{Sparks}</Object>"""),
        ("Spawner", $"""<Spawner ObjectSpawn="#one" SpawnRate="0.3" LifeTimeObject="0.9" LimitObject="100" """
            + $"""PositionRandomSize="0.7,0.1,0.7" PositionOffset="0,0.7,0" /><Object id="one" position="0,0.7,0">{Sparks}</Object>"""),
        ("EffectsScript", $"""<EffectsScript AutoRepeat="true" Target="#burst" /><Object id="burst" position="0,0.4,0">"""
            + """<ParticleSystem Rate="0" Loop="false" Duration="0.8" ShapeSize="0,0,0" ConeAngle="60" """
            + """StartLife="0.6,0.9" StartSpeed="1,2" StartSize="0.1,0.2">"""
            + """<Bursts><ParticleBurst Count="24" /></Bursts></ParticleSystem>"""
            + """<ParticleRenderer SharedMaterial="dot.material" /></Object>"""),
        ("FxMaterialAnimation", $"""<FxMaterialAnimation>"""
            + """<state length="1.6" looping="true"><clips><MaterialAnimationClip renderer="#glow">"""
            + """<curves><PropertyCurve propertyName="_TintColor" curves="0,0.2|0.8,1|1.6,0.2/0,1|0.8,0.4|1.6,1/0,1/0,1" /></curves>"""
            + """</MaterialAnimationClip></clips></state></FxMaterialAnimation>"""
            + $"""<Object id="glow">{GlowQuad("magic_circle", 1.4f, 1.4f)}</Object>"""),
        ("PathEffects", $"""<Object><PathEffects m_Radius="0.6" m_Height="2" />{Sparks}</Object>"""),
        ("RandomWalk, LegSwing", """<Object model="hen.glb" scale="1.6">"""
            + """<RandomWalk OnGround="true" Range="0.8" Speed="0.5" MinMoveDis="0.6" /><LegSwing Stride="0.12" /></Object>"""),
        ("FxWindControl", """<FxWindControl gusts="3" />"""),
    ];

    public override string Name => "effect parts";

    protected override string Terrain => "meadow";

    protected override void BuildContent()
    {
        // Rounds up: the 13 tiles give (13 + 4) / 5 = 3 rows, the last with three tiles.
        var rows = (Tiles.Length + Columns - 1) / Columns;
        FrameArea(Columns * TileSize, rows * TileSize);
        var pictures = OpenBundle("Map/forest");
        var hens = OpenBundle("Map/meadow");
        for (var i = 0; i < Tiles.Length; i++)
        {
            var (name, template) = Tiles[i];
            // Name and snippet are pasted in without escaping, so both have to be valid markup as
            // they stand.
            var markup = Encoding.UTF8.GetBytes($"<Object name=\"{name}\">{template}</Object>");
            // The bundle passed here goes with the assets a snippet names: the hen's tile gets the
            // meadow's, the others the forest's. A snippet that yields no prototype leaves its
            // cell empty without shifting the rest, since the position depends on i alone.
            if (Template.Read(markup, name, template.Contains("hen.glb") ? hens : pictures) is not { } prototype)
                continue;
            // The tile holds the place and the label, so a component that moves or turns the
            // instance beneath it does not carry the name along.
            var tile = new SceneObject("tile");
            // Offsets are centred on the grid. Tile 7 is in column 2 of 0 to 4 and row 1 of 0 to
            // 2, so both offsets are 0 and it stands at Center; tile 0 gets x = -2 * 2.7 = -5.4
            // and z = 2.7.
            var at = Center + new Vector3((i % Columns - (Columns - 1) / 2f) * TileSize, 0, ((rows - 1) / 2f - i / Columns) * TileSize);
            tile.Transform.Position = OnGround(at);
            SceneObject.Instantiate(prototype).Transform.SetParent(tile.Transform, keepWorld: false);
            Nameplates.Instance?.Get<HUDNpcInfo>(tile, tile.Transform, 1.9f)?.SetName(name, Color.White, 18);
        }
    }
}
