using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

public sealed class LabelPlacementTests : MapTestBase
{
    private static LabelPlacement CreateLabel(LabelPlacement.LabelPriority priority) =>
        new SceneObject("label").AddComponent(new LabelPlacement { Priority = priority });

    [Fact]
    public void Label_avoids_the_place_of_the_player_during_a_close_up()
    {
        LoadMap(5, 5, []);
        LeaderSprite.SetThe3DGameObjectValue(new SceneObject("hero"));
        var camera = Global.MainCamera = new SceneObject("camera").AddComponent<Camera>();
        camera.Transform.Position = LeaderSprite.CurrTrans!.Position + new Vector3(0, 1, -20);
        camera.Subject = LeaderSprite.CurrTrans.Position;
        var label = CreateLabel(LabelPlacement.LabelPriority.Hint);
        var offset = label.UpdateOffset(default, new(400, 50));
        Assert.NotEqual(Vector2.Zero, offset);
        camera.Transform.Rotation = Angles.FromEuler(0, 180, 0);
        camera.Subject = null;
        for (var i = 0; i < 3; i++)
            GameLoop.Step(0.1);
        Assert.Equal(offset, label.UpdateOffset(default, new(400, 50)));
        // Beside a dead player the label would cover the buttons for revival.
        (camera.Transform.Rotation, camera.Subject, LeaderSprite.VLife) = (Quaternion.Identity, LeaderSprite.CurrTrans.Position, 0);
        Assert.Equal(Vector2.Zero, CreateLabel(LabelPlacement.LabelPriority.Hint).UpdateOffset(default, new(400, 50)));
    }

    /// <summary>Regression: the message about a defeated boss flashed in the centre of the screen and then jumped above the
    /// player.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void Label_moves_only_while_there_is_an_opponent(float opponentRadius, bool isMoved)
    {
        LoadMap(5, 5, []);
        LeaderSprite.SetThe3DGameObjectValue(new SceneObject("hero"));
        var camera = Global.MainCamera = new SceneObject("camera").AddComponent<Camera>();
        var subject = LeaderSprite.CurrTrans!.Position + Vector3.UnitY;
        // The camera has moved down to show an opponent below the player.
        (camera.FieldOfView, camera.Transform.Position) = (25, subject - new Vector3(0, 2, 20));
        (camera.Subject, camera.OpponentSphere) = (subject, (subject - new Vector3(0, 5, 0), opponentRadius));
        var offset = CreateLabel(LabelPlacement.LabelPriority.Headline).UpdateOffset(new(0, 150), new(400, 50));
        Assert.Equal(isMoved, offset != default);
    }

    /// <summary>Regression: a label above the player moved down across the player when the ground behind began to glow.</summary>
    [Theory]
    [InlineData(3.5f, 3, false)]
    [InlineData(3.9f, 0.8f, true)]
    public void Label_leaves_glowing_ground_without_crossing_the_player(float distance, float radius, bool isGradual)
    {
        LoadMap(5, 5, []);
        LeaderSprite.SetThe3DGameObjectValue(new SceneObject("hero"));
        var camera = Global.MainCamera = new SceneObject("camera").AddComponent<Camera>();
        var subject = LeaderSprite.CurrTrans!.Position + Vector3.UnitY;
        (camera.FieldOfView, camera.Transform.Rotation, camera.Subject) = (25, Angles.FromEuler(45, 0, 0), subject);
        camera.Transform.Position = subject - camera.Transform.Forward * 20;
        var label = CreateLabel(LabelPlacement.LabelPriority.Headline);
        var before = FindOffset(5);
        camera.KeptVisible.Add((LeaderSprite.CurrTrans.Position + Vector3.UnitZ * distance, radius));
        var first = FindOffset(1);
        var last = FindOffset(20);
        Assert.NotEqual(before, last);
        Assert.Equal(isGradual, Vector2.Distance(first, last) > 1);

        Vector2 FindOffset(int frames)
        {
            var offset = default(Vector2);
            for (; frames > 0; frames--)
            {
                GameLoop.Step(0.1);
                offset = label.UpdateOffset(new(0, 130), new(400, 50));
            }
            return offset;
        }
    }

    /// <summary>Regression: the message about the finished quest covered the flame while it was lit.</summary>
    [Fact]
    public void Label_does_not_cover_the_lamp_of_a_quest()
    {
        const int Quest = 7, Lamp = 8;
        // Labels of earlier tests still count in the first frame, so run two.
        for (var i = 0; i < 2; i++) GameLoop.Step(0.1);
        LoadMap(5, 5, []);
        var camera = Global.MainCamera = new SceneObject("camera").AddComponent<Camera>();
        var lamp = AddSprite(GSpriteTypes.NPC, GScene.FirstNpcID + Lamp, 5, 6);
        lamp.SetThe3DGameObjectValue(new SceneObject("lamp"));
        ConfigNPCs.NPCVODict[Lamp] = new NPCInfoVO { ID = Lamp, GatherCondition = "7,2,lit,0" };
        lamp.NpcNameHeight = 2.8f;
        const float Flame = 2.5f;
        camera.Transform.Position = lamp.CurrTrans!.Position + new Vector3(0, Flame, -20);
        camera.FieldOfView = 25;
        Assert.Equal(default, FindOffset());
        ConfigTasks.TaskXmlNodeDict[Quest] = new TaskVO { ID = Quest, TargetType1 = GScene.GatheringTask, TargetNPC1 = Lamp };
        Leader.TaskDataList = [new TaskData { DoingTaskID = Quest, DoingTaskVal1 = 1 }];
        // With an offset below 60 units the label would still touch the flame.
        Assert.InRange(FindOffset().Length(), 60, 800);
        ConfigTasks.TaskXmlNodeDict.Remove(Quest);
        ConfigNPCs.NPCVODict.Remove(Lamp);

        static Vector2 FindOffset() =>
            CreateLabel(LabelPlacement.LabelPriority.Hint).UpdateOffset(default, new(400, 50));
    }
}
