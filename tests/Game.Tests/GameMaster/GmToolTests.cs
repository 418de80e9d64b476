using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.GameMaster;

/// <summary>Tools for game masters.</summary>
public sealed class GmToolTests : IDisposable
{
    private readonly TestCodePart _panel;

    public GmToolTests()
    {
        GameInstance.Game.CurrentSession.roleData = new RoleData { RoleName = "Anna", GMAuth = 1 };
        var host = new SceneObject("panel");
        host.SetActive(false);
        _panel = host.AddComponent<TestCodePart>();
        _panel.gameObject = new SceneObject("row");
        _panel.m_Gbutton = CreatePart<GButton>("button");
        _panel.m_Gbutton.Label = _panel.m_Gbutton.GetComponent<UILabel>();
        _panel.m_TextBox = CreatePart<TextBox>("box");
        _panel.m_TextBox.label = _panel.m_TextBox.GetComponent<UILabel>();
    }

    public void Dispose()
    {
        GameInstance.Game.CurrentSession.roleData = null;
        World.Clear(survivorsToo: true);
    }

    [Theory]
    [InlineData("name|1", "0:300", "")]
    [InlineData("刷物品|503|0|1", "-100:100", "-50:100 50:100")]
    [InlineData("商品列表|512|1|1|3|31|0", "-105:90", "-60:50 -10:50 40:50 90:50 140:50")]
    [InlineData("隐身和瞬移|610|1|11000|11000", "-105:90", "-60:75 15:75 90:75")]
    public void Row_has_a_button_and_boxes_for_its_values(string row, string button, string boxes)
    {
        var list = new SceneObject("list");
        _panel.SetAdd2(list, [row], []);
        Assert.Equal(button, DescribeParts<GButton>(list));
        Assert.Equal(boxes, DescribeParts<TextBox>(list));
    }

    [Fact]
    public void Row_can_continue_in_the_next_one()
    {
        var list = new SceneObject("list");
        var buttons = new List<GButton>();
        _panel.SetAdd2(list, ["刷物品|503|7|1", "刷物品@|503|0|0|0|0|5"], buttons);
        Assert.Single(buttons);
        Assert.Equal(["7", "1", "0", "0", "0", "0", "5"], _panel.GetText(503));
    }

    [Theory]
    [InlineData(-2, "角色属性信息详表#Anna#armour#1,2.5#sword#", "armour:1,2.5 sword:")]
    [InlineData(-2, "角色属性信息详表#Anna#armour#1,x#sword", "armour:1,0")]
    [InlineData(-2, "角色属性信息详表#Anna#armour", "before:9")]
    [InlineData(5, "角色属性信息详表#Anna#armour#1,2", "before:9")]
    public void Server_answer_about_attributes_is_read(int from, string text, string values)
    {
        TestGUIData.ParsePropsResult(-2, "角色属性信息详表#Anna#before#9");
        TestGUIData.ParsePropsResult(from, text);
        Assert.Equal(values, string.Join(' ',
            TestGUIData.Props_Titles.Zip(TestGUIData.Props_VArray, static (title, numbers) => $"{title}:{string.Join(',', numbers)}")));
    }

    [Fact]
    public void Frame_rate_recording_is_written_as_a_report()
    {
        var lines = QualityControlGUI.Report([[0.02f, 0.035f, 0.045f]]).Split("\r\n");
        Assert.Equal(["Scene 0", "Avg FPS,30", ">=30fps,33.3%", ">=25fps,66.7%", ">=20fps,100.0%", "Max Frame Time, 45.0ms", "0.02",
            "0.035", "0.045", "", "", ""], lines);
    }

    /// <summary>Returns position and width of each part, measured from the middle of its list.</summary>
    private static string DescribeParts<T>(SceneObject list) where T : Behaviour =>
        string.Join(' ', list.GetComponentsInChildren<T>(includeInactive: true)
        .Select(static part => $"{part.Transform.LocalPosition.X}:{part.GetComponent<BoxCollider>()!.Size.X}"));

    private static T CreatePart<T>(string name) where T : Component, new()
    {
        var host = new SceneObject(name);
        host.AddComponent<UILabel>();
        host.AddComponent(new BoxCollider { Size = Vector3.One });
        return host.AddComponent<T>();
    }
}
