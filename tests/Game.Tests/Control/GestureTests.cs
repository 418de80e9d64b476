using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What panels let the leader do: speak to villagers, and greet.</summary>
public sealed class GestureTests : MapStage
{
    private const int Villager = 12, VillagersRole = 0x7F000000 + Villager;

    [Theory]
    [InlineData(3, true)]
    [InlineData(9, false)]
    public void A_panel_lets_the_leader_speak_to_a_villager_or_go_to_him(int x, bool speaks)
    {
        Draw(1, 1, []);
        var told = new List<bool>();
        Scene.LeftButtonClickOnSprite += (_, e) => told.Add(e.ShowDlg);
        Put(GSpriteTypes.NPC, VillagersRole, x, 1).ExtensionID = Villager;
        Scene.ExternalCallNpcDialog(Villager, 200);
        Assert.Equal(speaks ? [false, true] : [false], told);
        Assert.Equal(!speaks, Hero.Action is GActions.Walk or GActions.Run);
        Scene.ExternalCallNpcDialog(Villager + 1, 200);
        Assert.Equal(speaks ? 2 : 1, told.Count);
    }

    [Theory]
    [InlineData(GActions.Stand, "zuoxia", GActions.Zuoxia)]
    [InlineData(GActions.Zuoxia, "xingli", GActions.Xingli)]
    [InlineData(GActions.IdleStand, "nothing known", GActions.Wenhao)]
    [InlineData(GActions.Run, "xingli", GActions.Run)]
    [InlineData(GActions.Death, "xingli", GActions.Death)]
    public void A_greeting_interrupts_nothing_but_another_one(GActions before, string name, GActions after)
    {
        Draw(1, 1, []);
        Hero.Action = before;
        Scene.DoInteractionAction(name);
        Assert.Equal(after, Hero.Action);
    }
}
