/*
 * Checks that a talk requested from a panel either happens at once or starts with a walk, and that
 * a gesture replaces some actions and leaves others alone. The tests put the leader in cell (1, 1)
 * of an open map, call the scene directly, and read the click events and his action.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Actions that panels start: talks to NPCs, and gestures.</summary>
public sealed class GestureTests : MapTestBase
{
    private const int Npc = 12, NpcRole = 0x7F000000 + Npc;

    [Theory]
    [InlineData(3, true)]
    [InlineData(9, false)]
    public void Talk_from_a_panel_with_a_distant_npc_walks_there_first(int x, bool speaks)
    {
        LoadMap(1, 1, []);
        var dialogs = new List<bool>();
        Scene.LeftButtonClickOnSprite += (_, e) => dialogs.Add(e.ShowDlg);
        AddSprite(GSpriteTypes.NPC, NpcRole, x, 1).ExtensionID = Npc;
        Scene.ExternalCallNpcDialog(Npc, 200);
        // Cells are 100 units wide. At x = 3 the NPC is 200 away, just within the requested 200;
        // at x = 9 it is 800 away.
        Assert.Equal(speaks ? [false, true] : [false], dialogs);
        Assert.Equal(!speaks, LeaderSprite.Action is GActions.Walk or GActions.Run);
        Scene.ExternalCallNpcDialog(Npc + 1, 200);
        Assert.Equal(speaks ? 2 : 1, dialogs.Count);
    }

    [Theory]
    [InlineData(GActions.Stand, "zuoxia", GActions.Zuoxia)]
    [InlineData(GActions.Zuoxia, "xingli", GActions.Xingli)]
    [InlineData(GActions.IdleStand, "nothing known", GActions.Wenhao)]
    [InlineData(GActions.Run, "xingli", GActions.Run)]
    [InlineData(GActions.Death, "xingli", GActions.Death)]
    public void Gesture_starts_only_while_standing_or_during_another_gesture(GActions before, string name, GActions after)
    {
        LoadMap(1, 1, []);
        LeaderSprite.Action = before;
        Scene.DoInteractionAction(name);
        Assert.Equal(after, LeaderSprite.Action);
    }
}
