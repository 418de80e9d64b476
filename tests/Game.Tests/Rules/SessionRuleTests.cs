using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What remains when the character changes, and addresses of services.</summary>
public sealed class SessionRuleTests : RuleStage
{
    [Fact]
    public void Data_of_a_character_are_cleared_for_the_next_one()
    {
        var calls = "";
        TunnelManager.Instance.Link(10013, _ => { calls += "functions "; return null; });
        TunnelManager.Instance.Link(10006, _ => { calls += "role "; return null; });
        CommonFacade.UIEventCenterLogic_ClearListener = () => calls += "listeners";
        UIGlobal.ChengHaoData.Add(new GoodsData());
        UIGlobal.EmailTiShi = false;
        UIGlobal.FamilyBoss = true;
        UIGlobal.shouCiChongState = 3;
        UIGlobal.YiBoYunTianData = new YiBoYunTianData { AttackAdd = 5 };
        Assert.True(Leader.BufferDataList!.Exists(static state => state.BufferID == 20001));
        var data = Global.Data;
        Super.AutoSystemChatItemsArray = ["for masters"];
        data.WingUpAlert = false;
        data.ExpFuBenInfo = new(0, 0, 0, 0, 0);
        data.keyHolyData = new();
        data.CurrentCopyTeamData = new();
        data.CurrentRolePropFields = [1];

        Global.ClearStaticData();

        CommonFacade.UIEventCenterLogic_ClearListener = null;
        Assert.Equal("functions role listeners", calls);
        data = Global.Data;
        Assert.Equal((0, true, false, -1, null),
            (UIGlobal.ChengHaoData.Count, UIGlobal.EmailTiShi, UIGlobal.FamilyBoss, UIGlobal.shouCiChongState, UIGlobal.YiBoYunTianData));
        Assert.Equal((true, null, null, null, null),
            (data.WingUpAlert, data.ExpFuBenInfo, data.keyHolyData, data.CurrentCopyTeamData, data.CurrentRolePropFields));
        Assert.Null(Super.AutoSystemChatItemsArray);
        UIGlobal.YiBoYunTianData = null;
        Assert.False(Leader.BufferDataList.Exists(static state => state.BufferID == 20001));
    }

    [Theory]
    [InlineData("https://pay.example/a", "https://pay.example/a")]
    [InlineData("pay.example", "http://pay.example")]
    [InlineData("", "")]
    public void Service_address_without_a_scheme_gets_http(string address, string stored)
    {
        Global.PayServerURL = address;
        Assert.Equal(stored, Global.PayServerURL);
    }

    [Theory]
    [InlineData("voice.example/new", null, "http://voice.example/new")]
    [InlineData("https://voice.example", "", "https://voice.example")]
    [InlineData("file:///etc/passwd", null, "http://old.example")]
    [InlineData("not an address", null, "http://old.example")]
    [InlineData("javascript:alert(1)", null, "http://old.example")]
    [InlineData("http://", null, "http://old.example")]
    [InlineData("https://voice.example", "timout", "http://old.example")]
    [InlineData("", null, "http://old.example")]
    [InlineData(null, null, "http://old.example")]
    public void Voice_server_address_changes_only_to_a_valid_one(string? address, string? error, string place)
    {
        Global.ChatVoiceServerURL = "old.example";
        var body = address == null ? [0xFF, 0xFF] : DataHelper.ObjectToBytes(new ServerAudioURLData { strAudioURL = address });
        Global.UpdateVoiceServerAddress(new HttpRespond { bytes = body, error = error });
        Global.UpdateVoiceServerAddress(null);
        var stored = Global.ChatVoiceServerURL;
        // Otherwise each map of a later test would ask this server, and slow name lookups would delay the loading of files.
        Global.ChatVoiceServerURL = "";
        Assert.Equal(place, stored);
    }

    [Fact]
    public void Path_needs_an_even_number_of_values()
    {
        Assert.Empty(Global.TransListToPathArr([5, 7, 9]));
        var path = Global.TransListToPathArr([5, 7, 9, 11]);
        List<int> numbers = [1];
        Global.TransPathToList(path, numbers);
        Assert.Equal([5, 7, 9, 11], numbers);
    }

    [Fact]
    public void Saved_file_is_replaced_completely_or_not_at_all()
    {
        var folder = Directory.CreateTempSubdirectory();
        var path = folder.FullName + "/new/file.txt";
        Assert.True(Global.SaveBytesToFile(path, [1, 2, 3]) && Global.SaveBytesToFile(path, [4]));
        Assert.Equal([4], File.ReadAllBytes(path));
        Assert.False(Global.SaveBytesToFile(folder.FullName + "/new/../../escaped.txt", [5]));
        Directory.CreateDirectory(folder.FullName + "/taken");
        Assert.False(Global.SaveBytesToFile(folder.FullName + "/taken", [6]));
        Assert.Equal(["file.txt"], Directory.GetFiles(folder.FullName, "*", SearchOption.AllDirectories).Select(Path.GetFileName));
        folder.Delete(recursive: true);
    }
}
