using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Those who look after the realm, in their own panel.</summary>
public sealed class MasterTests
{
    public MasterTests(GamePackage package) => Assert.Empty(package.Report.Errors);

    [Fact]
    public void The_realm_tells_them_where_a_role_has_its_values_from()
    {
        using var life = new PlayedLife(0, PlayedLife.Account);
        PlayZone.GlobalPlayZone!.OpenTestCodePartWindow();
        life.Watch(static () => UIManager.Instance.TryGetUI<TestCodePart>(out _) && TestGUIData.Props_Titles.Count > 0, "the realm's answer");
        UIManager.Instance.TryGetUI<TestCodePart>(out var panel);
        for (panel!.m_IntPage = 0; panel.m_IntPage < panel.m_ListBtns.Count; panel.m_IntPage++)
        {
            panel.NowPosition();
            Assert.Equal(panel.m_IntPage, panel.m_ListBtns.FindIndex(static tab => tab.target!.spriteName == "tab_on"));
        }
        panel.AddLab3();
        var columns = panel.m_listShuXing.ConvertAll(static column => column.Text.Split(Environment.NewLine));
        Assert.Equal(("Level", "196"), (columns[1][0], columns[1][Array.IndexOf(columns[0], "Max. life")]));
        Assert.Empty(life.Complaints);
    }
}
