using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What the server tells everybody, in words and in banners.</summary>
public sealed class BroadcastTests : PanelStage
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
    [InlineData(MsgWithGoodsType.ZhanShenTaTenChange, "A", "【A】超越了【】霸占了通天阁排行榜第名！")] // too short
    [InlineData(MsgWithGoodsType.LingDi, "A", "")]
    public void A_broadcast_becomes_a_sentence(MsgWithGoodsType kind, string text, string sentence) =>
        Assert.Equal(sentence, ISystemBroadCast.instance.GetBroadStrByTypeAndString(kind, text));

    /// <summary>Only every fifth kill counts, and only full messages are kept.</summary>
    [Theory]
    [InlineData(MsgWithGoodsType.BHBattleKilling, "A:12", null)]
    [InlineData(MsgWithGoodsType.BHBattleKilling, "A:15", "【A】已经无人能敌！")]
    [InlineData(MsgWithGoodsType.OverBattleKilling, "A:1:0", null)]
    [InlineData(MsgWithGoodsType.OverBattleKilling, "A:1:0:B", "【A】终结了【B】的连杀！")]
    public void A_battle_of_camps_tells_less(MsgWithGoodsType kind, string text, string? kept)
    {
        ISystemBroadCast.instance.AddShengMoMsgInof(kind, text);
        Assert.Equal(kept, GGameInfocs.GameInfoTextList.SingleOrDefault()?.TextMsg);
    }

    /// <summary>What a banner shows: its pictures and words, or nothing when it goes at once.</summary>
    [Theory]
    [InlineData(MsgWithGoodsType.BattleKilling, "Mira:7:1:0", "10_0 Mira 大杀特杀")]
    [InlineData(MsgWithGoodsType.BattleKilling, "Mira:4:1:0", null)]
    [InlineData(MsgWithGoodsType.OverBattleKilling, "A:1:0:B:2:1", "10_0 21_0 A B")]
    [InlineData(MsgWithGoodsType.OverBattleKilling, "A:../../x:0", "00_0 00_0 A")] // nothing of a message leads out of the folder
    [InlineData(MsgWithGoodsType.LingDi, "2:1", "LD_HuZhuB 领地守卫成功")]
    [InlineData(MsgWithGoodsType.LingDi, "1:2", "LD_HuZhuA 领地遭到攻击")]
    [InlineData(MsgWithGoodsType.LingDi, "0:X", "X")]
    [InlineData(MsgWithGoodsType.EMoLingZhuBroadcast, "1:A:0", null)]
    [InlineData(MsgWithGoodsType.EMoLingZhuBroadcast, "1:A:0:2", "20_0 A 获得第一名")]
    public void A_banner_shows_an_event_for_four_seconds(MsgWithGoodsType kind, string text, string? shown)
    {
        BattleBroadCast.instance =
            (GameLoader.Instance.LoadAssetSync("UIResources/Prefabs/UI/BattleBroadCast/BattleBroadCast.prefab") as SceneObject)?.GetComponent<BattleBroadCast>();
        BattleBroadCast.ShowBattleBroadCast(Root, kind, text);
        Assert.Equal(shown, Shown());
        for (var i = 0; i < 41; i++) GameLoop.Step(0.1);
        Assert.Null(BattleBroadCast.instance);

        static string? Shown() => BattleBroadCast.instance?.Host is not { } banner ? null : string.Join(' ',
            banner.GetComponentsInChildren<ShowNetImage>().Select(static image => Path.GetFileNameWithoutExtension(image.ImageURL))
                .Concat(banner.GetComponentsInChildren<UILabel>().Select(static label => label.text))
                    .Where(static word => !string.IsNullOrEmpty(word)));
    }

    [Fact]
    public void A_notice_passes_once_and_the_next_one_takes_its_place()
    {
        SystemBroadCast.ShowBroadCast(Root, "one");
        var first = SystemBroadCast.instance;
        SystemBroadCast.ShowBroadCast(Root, "two");
        Assert.Equal((first, "two", 9f), (SystemBroadCast.instance, first!.tipsContent!.text, first.tweenPos!.duration));
        // During a film nobody reads it.
        UIManager.Instance.Suppression.Suppress(this, SuppressedParts.Cutscene);
        for (var i = 0; i < 95; i++) GameLoop.Step(0.1);
        Assert.Same(first, SystemBroadCast.instance);
        UIManager.Instance.Suppression.Release(this);
        for (var i = 0; i < 95; i++) GameLoop.Step(0.1);
        Assert.Null(SystemBroadCast.instance);
    }
}
