using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Server broadcasts as texts and as banners.</summary>
public sealed class BroadcastTests : PanelTestBase
{
    public BroadcastTests()
    {
        foreach (var folder in new[] { "BattleBroadCast", "SystemNotice" })
            Pack($"UI/uiresources/prefabs/ui/{folder.ToLowerInvariant()}.awb", Content("ui/" + folder)
                .Select(file => ($"Assets/UIResources/Prefabs/UI/{folder}/{file.Path}", file.Text.Replace("atlas=\"common\" ", ""))));
        GGameInfocs.GameInfoTextList.Clear();
    }

    [Theory]
    [InlineData(MsgWithGoodsType.BattleKilling, "A:7:1:0", "【A】正在大杀特杀")]
    [InlineData(MsgWithGoodsType.OverBHBattleKilling, "A:B", "【A】终结了【B】的连杀")]
    [InlineData(MsgWithGoodsType.JingJiChangOverWin, "A:B:12", "【A】终结了【B】的12连胜，勇冠三军！")]
    [InlineData(MsgWithGoodsType.ZhanShenTaTenChange, "A", "【A】超越了【】霸占了通天阁排行榜第名！")] // fields are missing
    [InlineData(MsgWithGoodsType.LingDi, "A", "")]
    public void Broadcast_is_formatted_as_text(MsgWithGoodsType kind, string text, string expected) =>
        Assert.Equal(expected, ISystemBroadCast.instance.GetBroadStrByTypeAndString(kind, text));

    /// <summary>Only every fifth kill is reported, and incomplete messages are ignored.</summary>
    [Theory]
    [InlineData(MsgWithGoodsType.BHBattleKilling, "A:12", null)]
    [InlineData(MsgWithGoodsType.BHBattleKilling, "A:15", "【A】已经无人能敌！")]
    [InlineData(MsgWithGoodsType.OverBattleKilling, "A:1:0", null)]
    [InlineData(MsgWithGoodsType.OverBattleKilling, "A:1:0:B", "【A】终结了【B】的连杀！")]
    public void Camp_battle_reports_fewer_events(MsgWithGoodsType kind, string text, string? expected)
    {
        ISystemBroadCast.instance.AddShengMoMsgInof(kind, text);
        Assert.Equal(expected, GGameInfocs.GameInfoTextList.SingleOrDefault()?.TextMsg);
    }

    /// <summary>The expected images and texts of the banner. Null if it closes at once.</summary>
    [Theory]
    [InlineData(MsgWithGoodsType.BattleKilling, "Mira:7:1:0", "10_0 Mira 大杀特杀")]
    [InlineData(MsgWithGoodsType.BattleKilling, "Mira:4:1:0", null)]
    [InlineData(MsgWithGoodsType.OverBattleKilling, "A:1:0:B:2:1", "10_0 21_0 A B")]
    [InlineData(MsgWithGoodsType.OverBattleKilling, "A:../../x:0", "00_0 00_0 A")] // a path in a message must not leave the folder
    [InlineData(MsgWithGoodsType.LingDi, "2:1", "LD_HuZhuB 领地守卫成功")]
    [InlineData(MsgWithGoodsType.LingDi, "1:2", "LD_HuZhuA 领地遭到攻击")]
    [InlineData(MsgWithGoodsType.LingDi, "0:X", "X")]
    [InlineData(MsgWithGoodsType.EMoLingZhuBroadcast, "1:A:0", null)]
    [InlineData(MsgWithGoodsType.EMoLingZhuBroadcast, "1:A:0:2", "20_0 A 获得第一名")]
    public void Banner_shows_an_event_for_four_seconds(MsgWithGoodsType kind, string text, string? expected)
    {
        const string Template = "UIResources/Prefabs/UI/BattleBroadCast/BattleBroadCast.prefab";
        BattleBroadCast.instance = (GameLoader.Instance.LoadAssetSync(Template) as SceneObject)?.GetComponent<BattleBroadCast>();
        BattleBroadCast.ShowBattleBroadCast(Root, kind, text);
        Assert.Equal(expected, Shown());
        for (var i = 0; i < 41; i++) GameLoop.Step(0.1);
        Assert.Null(BattleBroadCast.instance);

        static string? Shown() => BattleBroadCast.instance?.Host is not { } banner ? null : string.Join(' ',
            banner.GetComponentsInChildren<ShowNetImage>().Select(static image => Path.GetFileNameWithoutExtension(image.ImageURL))
                .Concat(banner.GetComponentsInChildren<UILabel>().Select(static label => label.text))
                    .Where(static content => !string.IsNullOrEmpty(content)));
    }

    [Fact]
    public void Next_notice_replaces_the_text_of_the_current_one()
    {
        SystemBroadCast.ShowBroadCast(Root, "one");
        var first = SystemBroadCast.instance;
        SystemBroadCast.ShowBroadCast(Root, "two");
        Assert.Equal((first, "two", 9f), (SystemBroadCast.instance, first!.tipsContent!.text, first.tweenPos!.duration));
        // The notice waits until the cutscene ends.
        UIManager.Instance.Suppression.Suppress(this, SuppressedParts.Cutscene);
        for (var i = 0; i < 95; i++) GameLoop.Step(0.1);
        Assert.Same(first, SystemBroadCast.instance);
        UIManager.Instance.Suppression.Release(this);
        for (var i = 0; i < 95; i++) GameLoop.Step(0.1);
        Assert.Null(SystemBroadCast.instance);
    }
}
