/*
 * Checks moving effects: dragons sent out by a skill, their pull and tails, wandering gulls and
 * moths, and the afterimages of a charging figure. Many assertions search the whole world by
 * component type, so the constructor empties it first, survivors included. Time passes only
 * through Step, whose default is 0.1 s. Where movement is not exactly predictable, the tests
 * accept a range instead of one value.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What wanders about, and what it leaves behind.</summary>
public sealed class SwarmTests : IDisposable
{
    public SwarmTests() => World.Clear(survivorsToo: true);

    public void Dispose() => GameHost.End();

    private static void Step(int count, double seconds = 0.1)
    {
        for (var i = 0; i < count; i++)
            GameLoop.Step(seconds);
    }

    [Fact]
    public void Dragons_leave_in_a_ring_fade_together_and_are_gone()
    {
        var dragon = new SceneObject("dragon");
        dragon.AddComponent(new MeshRenderer { SharedMaterial = new Material("Artist/NPCCharacter_SV") });
        new SceneObject("tail", dragon).AddComponent(new MeshRenderer { SharedMaterial = new Material("Artist/NPCCharacter_SV") });
        // The prefab is itself a root with a renderer. Inactive, it stays out of the search below,
        // which must find exactly the six copies.
        dragon.SetActive(false);
        var caster = new SceneObject("caster");
        // The ring begins at the caster's own heading: 30 degrees plus multiples of 60 gives the
        // six angles expected below.
        caster.Transform.LocalEulerAngles = new Vector3(0, 30, 0);
        caster.AddComponent(new EffectManager { OwnerName = "Role_7", TriggerType = 2 });
        var skill = caster.AddComponent(new DragonSmashSkill { dragonPrefab = dragon, lifeTime = 5, fadeoutLength = 1, play = true });
        Step(2);
        var flying = Flying();
        Assert.Equal([30, 90, 150, 210, 270, 330], flying.Select(static it => MathF.Round(it.Transform.LocalEulerAngles.Y)).Order());
        Assert.All(flying, static it => Assert.Equal("Role_7", it.GetComponent<EffectManager>()!.OwnerName));
        skill.play = true; // while they are there it does nothing
        // This reaches 3.8 s of a 5 s life whose last second is the fade, so alpha is still 1. At
        // 4.7 s it is partway down, and at 5.5 s the dragons are gone. The repeated play has
        // neither added dragons nor extended their time.
        Step(36);
        Assert.Equal((6, 1f), (Flying().Length, Alpha()));
        Step(9);
        Assert.Equal(0.5f, Alpha(), 0.2f);
        Step(8);
        Assert.Empty(Flying());

        // Tails have renderers too, but they have a parent, so filtering for roots counts each
        // dragon once.
        static SceneObject[] Flying() =>
            [.. SceneObject.FindAll<MeshRenderer>().Select(static it => it.Host).Where(static it => it.Transform.Parent == null)];
        static float Alpha() => Flying()[0].GetComponent<MeshRenderer>()!.SharedMaterial!.GetColor("_MainColor").A;
    }

    [Theory]
    [InlineData(0.3f, 0)]   // at its middle
    [InlineData(5, 0)]
    [InlineData(6.5f, 1)]
    [InlineData(9, 2)]      // beyond the border
    public void A_dragon_is_drawn_back_the_more_the_farther_it_is(float far, float pull)
    {
        // Speed 0 keeps the dragon from leaving the place it is given. It starts at the origin,
        // and the step lets the component begin there before the dragon is moved away.
        var dragon = new SceneObject("dragon").AddComponent(new FlyDragon { speed = 0 });
        Step(1);
        dragon.Transform.Position = new Vector3(far, 0, 3);
        Assert.Equal(pull, dragon.Pull.Length(), 0.001f);
        // The dragon stands on the positive side of x, so a pull towards the start must not be
        // positive.
        Assert.True(dragon.Pull.X <= 0);
    }

    [Fact]
    public void A_tail_follows_who_moves_and_ends_after_its_time()
    {
        var tail = new SceneObject("tail");
        var renderer = tail.AddComponent<MeshRenderer>();
        tail.AddComponent(new DragonTail { time = 0.5f });
        Step(3);
        // An object at rest draws no tail at all.
        Assert.Empty(renderer.Mesh!.Positions);
        for (var i = 0; i < 20; i++)
        {
            // At 0.2 units per step, the 0.5 s that the tail lasts cover four or five steps. With
            // two corners per point that makes about ten, and the last ones lie 0.8 to 1 unit
            // behind.
            tail.Transform.Position += Vector3.UnitX * 0.2f;
            Step(1);
        }
        var corners = renderer.Mesh.Positions;
        Assert.InRange(corners.Count, 8, 12);
        Assert.Equal((0f, 2f), (corners[0].X, corners[1].Y)); // begins where the object is
        Assert.True(corners[^1].X < -0.7f);
        // Without movement for 0.8 s, longer than the tail lasts, even the newest points have run
        // out.
        Step(8);
        Assert.Empty(renderer.Mesh.Positions);
    }

    [Fact]
    public void Gulls_and_moths_never_get_lost()
    {
        var gull = new SceneObject("gull");
        gull.Transform.Position = new Vector3(50, 0, 0);
        gull.AddComponent(new FxKeepMoving { rangeRadius = 6, speedMin = 2, speedMax = 4 });
        var moths = new SceneObject("lamp");
        for (var i = 0; i < 7; i++)
            new SceneObject("moth", moths);
        moths.AddComponent(new FxRandomMove { RangeWidth = 1, Speed = 1 });
        var farGull = 0f;
        var farMoth = 0f;
        // 900 steps of 1/30 s are 30 s of flight. The greatest distance along the way is kept,
        // since the final position alone could hide an excursion.
        for (var i = 0; i < 900; i++)
        {
            Step(1, 1 / 30.0);
            farGull = Math.Max(farGull, Vector3.Distance(gull.Transform.Position, new Vector3(50, 0, 0)));
            farMoth = Math.Max(farMoth, Enumerable.Range(0, 7).Max(m => moths.Transform.GetChild(m).LocalPosition.Length()));
        }
        // The lower limits show that they move at all. The upper ones exceed the set ranges of 6
        // and 1 because turning back takes some room.
        Assert.InRange(farGull, 2, 10);
        Assert.InRange(farMoth, 0.5f, 2.5f);
    }

    [Fact]
    public void Afterimages_come_in_turn_fade_and_have_room_for_two()
    {
        new SceneObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>().Transform.Position = new Vector3(0, 1, -9);
        var body = new SceneObject("body").AddComponent(new SkinnedMeshRenderer
        { Mesh = new Mesh().SetQuad(Vector3.Zero, Vector3.UnitX, Vector3.UnitY),
            SharedMaterial = new Material("Artist/PlayerCharacter") });
        // An id that is already running is refused, and so is a third one while two are active.
        Assert.True(Begin(1));
        Assert.False(Begin(1));
        Assert.True(Begin(2));
        Assert.False(Begin(3));
        // The second ends before any time has passed, so the images counted after 0.4 s all come
        // from the first.
        FadeSilhouetteRenderManager.DisableRenderer(2);
        Step(4);
        Assert.InRange(Shown().Length, 3, 4);
        Assert.True(Begin(3)); // the second left none, its place is free
        // With the body gone no new images can come. After 1.2 s the old ones have faded and the
        // first id can be used again.
        EngineObject.Destroy(body.Host);
        Step(12);
        Assert.Empty(Shown());
        Assert.True(Begin(1));

        bool Begin(int id) => FadeSilhouetteRenderManager.EnableRenderer(id, body, Color.White, 5, 0.1f);
        static MeshRenderer[] Shown() =>
            [.. SceneObject.FindAll<MeshRenderer>().Where(static it => it is { Enabled: true, Name: "afterimage" })];
    }

    [Fact]
    public void Who_charges_with_wings_leaves_himself_behind_and_not_them()
    {
        var whole = new SceneObject("hero");
        // The wings are created first and hang deeper in the tree, so a plain search from the root
        // would meet their mesh before the body's. AnimatesOffscreen shows which of the two
        // renderers was chosen.
        var wings = Figure(new SceneObject("wings", new SceneObject("back", whole)));
        var hero = Figure(whole);
        Afterimages.Begin(new GSprite { SpriteType = GSpriteTypes.Other, RoleID = 7, BodyObject = whole });
        Assert.Equal((false, true), (wings.AnimatesOffscreen, hero.AnimatesOffscreen));

        static SkinnedMeshRenderer Figure(SceneObject root)
        {
            var bones = root.AddComponent(new Skeleton());
            return new SceneObject("mesh", root)
                .AddComponent(new SkinnedMeshRenderer { Mesh = new Mesh().SetQuad(Vector3.Zero, Vector3.UnitX, Vector3.UnitY),
                    Skeleton = bones });
        }
    }

    [Fact]
    public void Dragons_that_were_called_off_do_not_end_the_next_ones()
    {
        var dragon = new SceneObject("dragon");
        dragon.SetActive(false);
        dragon.AddComponent<FlyDragon>();
        var skill = new SceneObject("caster").AddComponent(new DragonSmashSkill { dragonPrefab = dragon, lifeTime = 2, play = true });
        Step(12);
        // Switching the skill off 1.2 s into a life of 2 s must remove its dragons within one
        // step.
        skill.Enabled = false;
        Step(1);
        Assert.Empty(SceneObject.FindAll<FlyDragon>());
        skill.Enabled = true;
        skill.play = true;
        // The first flight would have ended 0.7 s into the second one. After 1.4 s that moment is
        // past, while the second flight's own 2 s are not over, so all six must still be there.
        Step(14);
        Assert.Equal(6, SceneObject.FindAll<FlyDragon>().Count);
    }
}
