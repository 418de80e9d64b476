using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

public sealed class SignPlaceTests : MapTestBase
{
    [Fact]
    public void Words_keep_free_where_the_hero_is_seen_after_a_close_look()
    {
        LoadMap(5, 5, []);
        LeaderSprite.SetThe3DGameObjectValue(new SceneObject("hero"));
        var eye = Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        (eye.Transform.Position, eye.Subject) = (LeaderSprite.CurrTrans!.Position + new Vector3(0, 1, -20), LeaderSprite.CurrTrans.Position);
        var words = new SceneObject("words").AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Hint });
        var aside = words.UpdateOffset(default, new(400, 50));
        Assert.NotEqual(Vector2.Zero, aside);
        eye.Transform.Rotation = Angles.FromEuler(0, 180, 0);
        eye.Subject = null;
        for (var i = 0; i < 3; i++)
            GameLoop.Step(0.1);
        Assert.Equal(aside, words.UpdateOffset(default, new(400, 50)));
        // Beside the fallen hero they would lie on the buttons that wake him.
        (eye.Transform.Rotation, eye.Subject, LeaderSprite.VLife) = (Quaternion.Identity, LeaderSprite.CurrTrans.Position, 0);
        Assert.Equal(Vector2.Zero,
            new SceneObject("more").AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Hint }).UpdateOffset(default,
                new(400, 50)));
    }

    /// <summary>The news of a fallen boss flashed over the middle of the picture, and was above the hero a moment later.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void Words_stay_where_the_camera_leaves_room_for_them_after_a_fight(float foe, bool stepAside)
    {
        LoadMap(5, 5, []);
        LeaderSprite.SetThe3DGameObjectValue(new SceneObject("hero"));
        var eye = Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        var subject = LeaderSprite.CurrTrans!.Position + Vector3.UnitY;
        // It has stepped down to show somebody who stood below him.
        (eye.FieldOfView, eye.Transform.Position, eye.Subject, eye.OpponentSphere) = (25, subject - new Vector3(0, 2, 20), subject,
            (subject - new Vector3(0, 5, 0), foe));
        Assert.Equal(stepAside,
            new SceneObject("words").AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Headline }).UpdateOffset(new(0, 150),
                new(400, 50)) != default);
    }

    /// <summary>Where the ground began to glow above the hero, they went down right across him.</summary>
    [Theory]
    [InlineData(3.5f, 3, false)]
    [InlineData(3.9f, 0.8f, true)]
    public void Words_leave_ground_that_glows_softly_but_not_over_the_hero(float behindHim, float radius, bool slide)
    {
        LoadMap(5, 5, []);
        LeaderSprite.SetThe3DGameObjectValue(new SceneObject("hero"));
        var eye = Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        var subject = LeaderSprite.CurrTrans!.Position + Vector3.UnitY;
        (eye.FieldOfView, eye.Transform.Rotation, eye.Subject) = (25, Angles.FromEuler(45, 0, 0), subject);
        eye.Transform.Position = subject - eye.Transform.Forward * 20;
        var words = new SceneObject("words").AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Headline });
        var before = Aside(5);
        eye.KeptVisible.Add((LeaderSprite.CurrTrans.Position + Vector3.UnitZ * behindHim, radius));
        var first = Aside(1);
        var last = Aside(20);
        Assert.NotEqual(before, last);
        Assert.Equal(slide, Vector2.Distance(first, last) > 1);

        Vector2 Aside(int frames)
        {
            var aside = default(Vector2);
            for (; frames > 0; frames--)
            {
                GameLoop.Step(0.1);
                aside = words.UpdateOffset(new(0, 130), new(400, 50));
            }
            return aside;
        }
    }

    /// <summary>"Done" lay over the flame while it caught.</summary>
    [Fact]
    public void Words_leave_free_the_lamp_that_his_quest_wants_lit()
    {
        const int Quest = 7, Lamp = 8;
        // The words of another test have gone by the second frame.
        for (var i = 0; i < 2; i++) GameLoop.Step(0.1);
        LoadMap(5, 5, []);
        var eye = Global.MainCamera = new SceneObject("eye").AddComponent<Camera>();
        var lamp = AddSprite(GSpriteTypes.NPC, GScene.FirstNpcID + Lamp, 5, 6);
        lamp.SetThe3DGameObjectValue(new SceneObject("lamp"));
        ConfigNPCs.NPCVODict[Lamp] = new NPCInfoVO { ID = Lamp, GatherCondition = "7,2,lit,0" };
        lamp.NpcNameHeight = 2.8f;
        const float Flame = 2.5f;
        eye.Transform.Position = lamp.CurrTrans!.Position + new Vector3(0, Flame, -20);
        eye.FieldOfView = 25;
        Assert.Equal(default, Aside());
        ConfigTasks.TaskXmlNodeDict[Quest] = new TaskVO { ID = Quest, TargetType1 = GScene.GatheringTask, TargetNPC1 = Lamp };
        Leader.TaskDataList = [new TaskData { DoingTaskID = Quest, DoingTaskVal1 = 1 }];
        // Close above it they would still touch it.
        Assert.InRange(Aside().Length(), 60, 800);
        ConfigTasks.TaskXmlNodeDict.Remove(Quest);
        ConfigNPCs.NPCVODict.Remove(Lamp);

        static Vector2 Aside() =>
            new SceneObject("words").AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Hint }).UpdateOffset(default,
                new(400, 50));
    }
}
