/*
 * Builds small scenes in code, steps the game loop by hand and checks what the effect components
 * leave behind: rotations, colors, mesh vertices and object counts. xUnit creates a new instance
 * for every test case, so the constructor empties the world first and Dispose ends the host
 * afterwards. Time passes only through Step, so the expected values follow from the seconds
 * stepped so far.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The dragon skill, wandering gulls and moths, and afterimages.</summary>
public sealed class CreatureEffectTests : IDisposable
{
    public CreatureEffectTests() => World.Clear(survivorsToo: true);

    public void Dispose() => GameHost.End();

    private static void Step(int count, double seconds = 0.1)
    {
        for (var i = 0; i < count; i++)
            GameLoop.Step(seconds);
    }

    [Fact]
    public void Dragons_start_in_a_ring_fade_out_and_are_destroyed()
    {
        var dragon = new SceneObject("dragon");
        dragon.AddComponent(new MeshRenderer { SharedMaterial = new Material("Artist/NPCCharacter_SV") });
        new SceneObject("tail", dragon).AddComponent(new MeshRenderer { SharedMaterial = new Material("Artist/NPCCharacter_SV") });
        // The template must be inactive: FindAll then passes over it, and only the copies are
        // counted.
        dragon.SetActive(false);
        var caster = new SceneObject("caster");
        caster.Transform.LocalEulerAngles = new Vector3(0, 30, 0);
        caster.AddComponent(new EffectManager { OwnerName = "Role_7", TriggerType = 2 });
        var skill = caster.AddComponent(new DragonSmashSkill { dragonPrefab = dragon, lifeTime = 5, fadeoutLength = 1, play = true });
        Step(2);
        var dragons = FindDragons();
        // Six dragons stand 60 degrees apart, starting from the caster's yaw of 30. Sorting makes
        // their order irrelevant, and rounding absorbs float errors.
        Assert.Equal([30, 90, 150, 210, 270, 330], dragons.Select(static it => MathF.Round(it.Transform.LocalEulerAngles.Y)).Order());
        Assert.All(dragons, static it => Assert.Equal("Role_7", it.GetComponent<EffectManager>()!.OwnerName));
        skill.play = true; // has no effect while the dragons exist
        // Now 3.8 seconds have passed. The fade takes the last of the 5 seconds, so alpha is still
        // 1.
        Step(36);
        Assert.Equal((6, 1f), (FindDragons().Length, GetAlpha()));
        // At 4.7 seconds the fade is under way. The tolerance accepts 0.3 to 0.7, as the exact
        // value depends on the frame in which the dragons appeared.
        Step(9);
        Assert.Equal(0.5f, GetAlpha(), 0.2f);
        Step(8);
        Assert.Empty(FindDragons());

        // Tails have renderers of their own, so only roots are kept; otherwise each dragon would
        // count twice.
        static SceneObject[] FindDragons() =>
            [.. SceneObject.FindAll<MeshRenderer>().Select(static it => it.Host).Where(static it => it.Transform.Parent == null)];
        static float GetAlpha() => FindDragons()[0].GetComponent<MeshRenderer>()!.SharedMaterial!.GetColor("_MainColor").A;
    }

    [Theory]
    [InlineData(0.3f, 0)]   // near the center
    [InlineData(5, 0)]
    [InlineData(6.5f, 1)]
    [InlineData(9, 2)]      // outside the radius
    public void Pull_on_a_dragon_increases_with_its_distance(float distance, float pull)
    {
        var dragon = new SceneObject("dragon").AddComponent(new FlyDragon { speed = 0 });
        Step(1);
        dragon.Transform.Position = new Vector3(distance, 0, 3);
        Assert.Equal(pull, dragon.Pull.Length(), 0.001f);
        // The dragon is on the positive X side, so a pull back has a negative X; zero covers the
        // cases without a pull.
        Assert.True(dragon.Pull.X <= 0);
    }

    [Fact]
    public void Tail_follows_its_object_and_ends_after_its_time()
    {
        var tail = new SceneObject("tail");
        var renderer = tail.AddComponent<MeshRenderer>();
        tail.AddComponent(new DragonTail { time = 0.5f });
        Step(3);
        Assert.Empty(renderer.Mesh!.Positions);
        // Moves 4 units in 2 seconds. A tail of 0.5 seconds keeps about five steps with two
        // vertices each, so about 10 vertices that reach about 1 unit back.
        for (var i = 0; i < 20; i++)
        {
            tail.Transform.Position += Vector3.UnitX * 0.2f;
            Step(1);
        }
        var vertices = renderer.Mesh.Positions;
        Assert.InRange(vertices.Count, 8, 12);
        Assert.Equal((0f, 2f), (vertices[0].X, vertices[1].Y)); // starts at the object
        Assert.True(vertices[^1].X < -0.7f);
        Step(8);
        Assert.Empty(renderer.Mesh.Positions);
    }

    [Fact]
    public void Wandering_objects_stay_near_their_start()
    {
        var gull = new SceneObject("gull");
        // A start away from the origin reveals a gull that circles the world's center instead.
        gull.Transform.Position = new Vector3(50, 0, 0);
        gull.AddComponent(new FxKeepMoving { rangeRadius = 6, speedMin = 2, speedMax = 4 });
        var moths = new SceneObject("lamp");
        for (var i = 0; i < 7; i++)
            new SceneObject("moth", moths);
        moths.AddComponent(new FxRandomMove { RangeWidth = 1, Speed = 1 });
        var maxGullDistance = 0f;
        var maxMothDistance = 0f;
        // 900 frames of 1/30 second are 30 seconds. The maxima of the whole run are kept, because
        // the last position alone could miss an excursion.
        for (var i = 0; i < 900; i++)
        {
            Step(1, 1 / 30.0);
            maxGullDistance = Math.Max(maxGullDistance, Vector3.Distance(gull.Transform.Position, new Vector3(50, 0, 0)));
            var mothDistance = Enumerable.Range(0, 7).Max(m => moths.Transform.GetChild(m).LocalPosition.Length());
            maxMothDistance = Math.Max(maxMothDistance, mothDistance);
        }
        // The lower limits prove that the objects move at all.
        Assert.InRange(maxGullDistance, 2, 10);
        Assert.InRange(maxMothDistance, 0.5f, 2.5f);
    }

    [Fact]
    public void Afterimages_fade_and_are_limited_to_two_characters()
    {
        new SceneObject("camera") { Tag = "MainCamera" }.AddComponent<Camera>().Transform.Position = new Vector3(0, 1, -9);
        var body = new SceneObject("body").AddComponent(new SkinnedMeshRenderer
        {
            Mesh = new Mesh().SetQuad(Vector3.Zero, Vector3.UnitX, Vector3.UnitY),
            SharedMaterial = new Material("Artist/PlayerCharacter")
        });
        // Id 1 is refused while it is already running, and id 3 because ids 1 and 2 hold both
        // slots.
        Assert.True(Enable(1));
        Assert.False(Enable(1));
        Assert.True(Enable(2));
        Assert.False(Enable(3));
        FadeSilhouetteRenderManager.DisableRenderer(2);
        Step(4);
        Assert.InRange(FindImages().Length, 3, 4);
        Assert.True(Enable(3)); // the second character has no images left, so its slot is free
        EngineObject.Destroy(body.Host);
        Step(12);
        Assert.Empty(FindImages());
        // Id 1 was never disabled by a call; it can start again because its body was destroyed and
        // its images are gone.
        Assert.True(Enable(1));

        bool Enable(int id) => FadeSilhouetteRenderManager.EnableRenderer(id, body, Color.White, 5, 0.1f);
        static MeshRenderer[] FindImages() =>
            [.. SceneObject.FindAll<MeshRenderer>().Where(static it => it is { Enabled: true, Name: "afterimage" })];
    }

    [Fact]
    public void Afterimages_do_not_include_the_wings()
    {
        var body = new SceneObject("hero");
        // The wings come before the hero's own mesh in the hierarchy, so taking the first renderer
        // found would pick the wrong one.
        var wings = AddMesh(new SceneObject("wings", new SceneObject("back", body)));
        var hero = AddMesh(body);
        Afterimages.Begin(new GSprite { SpriteType = GSpriteTypes.Other, RoleID = 7, BodyObject = body });
        Assert.Equal((false, true), (wings.AnimatesOffscreen, hero.AnimatesOffscreen));

        static SkinnedMeshRenderer AddMesh(SceneObject root)
        {
            var bones = root.AddComponent(new Skeleton());
            return new SceneObject("mesh", root)
                .AddComponent(new SkinnedMeshRenderer
                {
                    Mesh = new Mesh().SetQuad(Vector3.Zero, Vector3.UnitX, Vector3.UnitY),
                    Skeleton = bones
                });
        }
    }

    [Fact]
    public void Canceled_dragons_do_not_end_the_next_ones()
    {
        var dragon = new SceneObject("dragon");
        dragon.SetActive(false);
        dragon.AddComponent<FlyDragon>();
        var skill = new SceneObject("caster").AddComponent(new DragonSmashSkill { dragonPrefab = dragon, lifeTime = 2, play = true });
        Step(12);
        skill.Enabled = false;
        Step(1);
        Assert.Empty(SceneObject.FindAll<FlyDragon>());
        skill.Enabled = true;
        skill.play = true;
        // The first cast would have ended at 2 seconds, about 0.7 seconds into this one. At 1.4
        // seconds the second cast must still have all its dragons.
        Step(14);
        Assert.Equal(6, SceneObject.FindAll<FlyDragon>().Count);
    }
}
