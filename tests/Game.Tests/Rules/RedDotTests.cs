using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Which red dots are lit, and which handlers are called.</summary>
public sealed class RedDotTests : RuleStage
{
    private const int Above = 900_001, Left = 900_002, Right = 900_003, Top = 900_004;

    private readonly List<(int, bool)> _changes = [];

    public RedDotTests()
    {
        ActivityTipManager_Main.ActivityTipItemDict.Clear();
        ActivityTipManager_Main.AddActivityTipItem(Top, 0);
        ActivityTipManager_Main.AddActivityTipItem(Above, Top);
        ActivityTipManager_Main.AddActivityTipItem(Left, Above);
        ActivityTipManager_Main.AddActivityTipItem(Right, Above);
    }

    private static bool IsLit(int type) => ActivityTipManager_Main.GetActivityTipItem(type)!.IsActive;

    private void RecordChanges(int type) =>
        ActivityTipManager_Main.RegActivityTipItem(type, (tip, item) => _changes.Add((tip, item.IsActive)));

    [Fact]
    public void Red_dot_lights_its_parents_until_the_last_child_is_off()
    {
        ActivityTipManager_Main.SetActivityTipItemActive(Left, true);
        ActivityTipManager_Main.SetActivityTipItemActive(Right, true);
        RecordChanges(Above);
        RecordChanges(Top);
        Assert.Equal([(Above, true), (Top, true)], _changes);
        _changes.Clear();
        ActivityTipManager_Main.SetActivityTipItemActive(Left, false);
        Assert.Empty(_changes);
        ActivityTipManager_Main.SetActivityTipItemActive(Left, false, force: true);
        ActivityTipManager_Main.SetActivityTipItemActive(Right, false);
        Assert.Equal([(Above, true), (Top, true), (Above, false), (Top, false)], _changes);
        _changes.Clear();
        ActivityTipManager_Main.OnReLoadGame();
        ActivityTipManager_Main.SetActivityTipItemActive(Right, true);
        Assert.True(IsLit(Top) && _changes.Count == 0);
    }

    [Theory]
    [InlineData(29, 0, 0, false, false)]
    [InlineData(30, 0, 0, false, true)]
    [InlineData(30, 5, 0, false, false)]
    [InlineData(30, 0, 1, false, false)]
    [InlineData(30, 0, 0, true, false)]
    public void Red_dot_needs_the_required_level_task_and_VIP_level(int level, int task, int vip, bool hides, bool isLit)
    {
        Leader.Level = level;
        Leader.CompletedMainTaskID = 4;
        var item = ActivityTipManager_Main.GetActivityTipItem(Above)!;
        item.NeedLevel = 30;
        item.NeedTaskID = task;
        item.NeedVIPLevel = vip;
        item.Hide = hides;
        ActivityTipManager_Main.SetActivityTipItemActive(Left, true);
        Assert.Equal(isLit, IsLit(Above));
    }

    [Fact]
    public void Red_dot_is_added_only_once()
    {
        Assert.Null(ActivityTipManager_Main.GetActivityTipItem(Top)!.Parent);
        Assert.Same(ActivityTipManager_Main.GetActivityTipItem(Left), ActivityTipManager_Main.AddActivityTipItem(Left, Top));
        Assert.Equal(Above, ActivityTipManager_Main.GetActivityTipItem(Left)!.Parent!.type);
        Assert.Null(ActivityTipManager_Main.SetActivityTipItemActive(5, true));
    }

    [Fact]
    public void New_icon_notification_removes_the_last_one()
    {
        AddBinaryTable(new ListTiShiXiaoXiVO(),
            $"<MessageText IDX='1' ID='7' Type='1' Fun='1' TipID='{Left}'/><MessageText IDX='2' ID='7' Type='1' Fun='2' TipID='0'/>");
        var events = new List<string>();
        UIEventCenter.Instance.ClearObservers();
        UIEventCenter.Instance.RegisterObserver(EventType.TopIconNotifyItemRefresh,
            e => events.Add(string.Join(' ', ((DefaultEventObject)e).Param!)));
        Send(1);
        Assert.True(IsLit(Left));
        Send(1);
        Assert.True(IsLit(Left));
        Send(2);
        Assert.False(IsLit(Left));
        Send(3);
        Send(3);
        UIEventCenter.Instance.ClearObservers();
        Assert.Equal(["True 7 1 1", "False 7 1 1", "True 7 1 1", "False 7 1 1", "True 7 1 2", "False 7 1 2"], events);

        static void Send(int status)
        {
            List<TopIconNotifyData> icons = [new() { ID = 7, Type = 1, Status = status }];
            TipManager.Instance.RecvNotify(new SVSocketConnectEventArgs { bytesData = DataHelper.ObjectToBytes(icons) });
        }
    }

    [Theory]
    [InlineData(false, 3, 0, 50, true)]
    [InlineData(false, 2, 0, 50, false)]
    [InlineData(false, 3, 0, 49, false)]
    [InlineData(true, 2, 1, 50, true)] // items that raise the chance: only one worn item counts
    [InlineData(true, 1, 2, 50, false)]
    public void Recipe_lights_its_red_dot_if_it_can_be_crafted(bool isChance, int carried, int worn, int coins, bool isLit)
    {
        AddItemRows("ID='1' Categoriy='40'", "ID='2' Categoriy='3001'");
        SetSystemParameters(("EquipStarMax", "9"));
        var recipe = new HeChengVO
        {
            OrigGoodsIDs = [isChance ? 2 : 1],
            OrigGoodsCount = [3],
            OrigGoodsStar = [0],
            CacheOrigGoodsCategories = [-1],
            Money = 50,
            MaxLevel = 100,
        };
        recipe.MaxChangeLife = 0;
        Leader.Level = 10;
        Leader.Money1 = coins;
        Leader.GoodsDataList!.AddRange([new GoodsData { Id = 1, GoodsID = recipe.OrigGoodsIDs[0], GCount = carried },
            new GoodsData { Id = 2, GoodsID = recipe.OrigGoodsIDs[0], GCount = worn, Using = 1 }]);
        var dots = HeChengRedManage.Instance.GetHeChengCheckTipStateDic([], [new(recipe, new GoodsMergeTypeVO { ActivityTipID = Left })],
            Global.GetTotalGoodsCountDict(true, true), Global.GetTotalGoodsCountDict(false, true));
        Assert.Equal(isLit, dots![Left]);
        Leader.ChangeLifeCount = 1;
        Assert.Empty(HeChengRedManage.Instance
            .GetHeChengCheckTipStateDic([], [new(recipe, new GoodsMergeTypeVO { ActivityTipID = Left })], [], [])!);
    }

    [Fact]
    public void Craftable_recipe_of_an_unlocked_feature_lights_its_red_dot_at_the_first_check()
    {
        AssetBundleManager.AddAssetBundle(Consts.ISOLATE_RES_NAME, Bundle.Open(BundleWriter.Write(
        [
            ("GoodsMergeItems.xml", "<A><Item ID='1' MergeType='3' NewGoodsID='1' OrigGoodsIDs='2,1,0,0'/></A>"u8.ToArray()),
            ("GoodsMergeType.xml", System.Text.Encoding.UTF8.GetBytes($"<A><Type ID='3' SystemOpenID='8' ActvityTipID='{Left}'/></A>")),
        ]), "recipes")!);
        SetSystemParameters(("EquipStarMax", "9"));
        AddItemRows("ID='1'", "ID='2' Categoriy='200'");
        TunnelManager.Instance.Link(TunnelIds.IsOpen, static _ => TunnelData.Make(true));
        Leader.GoodsDataList!.Add(new GoodsData { Id = 1, GoodsID = 2, GCount = 1 });
        HeChengRedManage.Instance.CheckActivityTipStateForHeCheng_ByTimeMark(0);
        Assert.True(IsLit(Left));
    }

    [Fact]
    public void Worn_equipment_is_marked_if_it_can_be_upgraded()
    {
        AddItemRows("ID='1' Categoriy='0'", "ID='2' Categoriy='0'");
        ActivityTipManager_Main.AddActivityTipItem((int)ActivityTipTypes.EquipHeCheng, 0);
        var worn = new GoodsData { Id = 5, GoodsID = 1, GCount = 1, Using = 1 };
        List<GoodsData> all = [worn, new GoodsData { Id = 6, GoodsID = 2, GCount = 1 }];
        var recipe = new GoodsMergeItems2VO { ID = 9, GoodsSubNum = 2, dicGoodsBasic = new() { [1] = 0 }, dicGoodsSub = new() { [2] = 0 } };
        Assert.False(HeChengRedManage.Instance.IsCheckHCJJByType(worn, [recipe], all, [], HeChengRedManage.EquipHC, out var found));
        Assert.Equal((0, false), (found, worn.isHeCheng));
        all.Add(new GoodsData { Id = 7, GoodsID = 2, GCount = 1 });
        Assert.True(HeChengRedManage.Instance.IsCheckHCJJByType(worn, [recipe], all, [], HeChengRedManage.EquipHC, out found));
        Assert.Equal((9, true, false), (found, worn.isHeCheng, worn.isJinJjie));
    }

    [Fact]
    public void Action_cooldown_ends_after_its_time()
    {
        ActionCoolDownMgr.AddAction("ask");
        SetClock(Noon.AddSeconds(4.999));
        Assert.True(ActionCoolDownMgr.FindAction("ask", 5000) && !ActionCoolDownMgr.FindAction("other", 5000));
        SetClock(Noon.AddSeconds(5.001));
        Assert.False(ActionCoolDownMgr.FindAction("ask", 5000));
    }
}
