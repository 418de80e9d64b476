using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Price of a factor in the training room, for its speed or its reward.</summary>
public sealed class NeiGongCostData
{
    public string BeiShu = ""; // the factor
    public int CostType, CostMoney, TeQuanID;
}

/// <summary>The training room with parsed columns.</summary>
public sealed class NeiGongTaskVO
{
    public int MapID, MaxJingYan;
    public int VIPJiaSuType, VIPJiaSuLv; // for scripts
    public List<NeiGongCostData> JiaSuBeiShuLimitList = []; // speeds
    public List<NeiGongCostData> DuoBeiLingQuLimitList = []; // options for a multiple reward
    public Dictionary<int, float> ZhuanShengXiShu = []; // experience factor by number of rebirths
    public GoodsData? RewardGoods;
    public string Text = "";

    public NeiGongTaskVO(TrainingRoomVO room)
    {
        MapID = room.ID;
        MaxJingYan = room.JingYan;
        Text = room.Text;
        var privileges = room.VIPJiaSu.Split(',');
        foreach (var (index, entry) in room.JiaSuBeiShu.Split('|').Index())
            if (entry.Split(',') is [var factor, var moneyType, var price, ..])
                JiaSuBeiShuLimitList.Add(Cost(factor, moneyType, price, privileges.ElementAtOrDefault(index)));
        foreach (var entry in room.MultipleReward.Split('|'))
            if (entry.Split(',') is [var factor, var moneyType, var price, var privilege, ..])
                DuoBeiLingQuLimitList.Add(Cost(factor, moneyType, price, privilege));
        foreach (var entry in room.ZhuanShengXiShu.Split('|'))
            if (entry.Split(',') is [var rebirths, var factor, ..])
                ZhuanShengXiShu[ConvertExt.SafeConvertToInt32(rebirths)] = (float)CellParser.ParseDouble(factor);
        RewardGoods = Global.GetDummyGoodsData(room.RewardPreView);

        static NeiGongCostData Cost(string factor, string moneyType, string price, string? privilege) => new()
        {
            BeiShu = factor,
            CostType = ConvertExt.SafeConvertToInt32(moneyType),
            CostMoney = ConvertExt.SafeConvertToInt32(price),
            TeQuanID = Global.SafeConvertToInt32(privilege),
        };
    }
}

/// <summary>Rules of the training room.</summary>
public static class ConfigNeiGongTask
{
    private const int MaxSpeedText = 6015006;

    private static int Speed => Global.Data.roleData?.NeiGongTaskData.Multiple ?? 1;

    public static NeiGongTaskVO? GetNeiGongTaskVO() => ConfigTrainingRoom.Instance.Current;

    public static int GetLianGongFangMapCode() => GetNeiGongTaskVO()?.MapID ?? -1;

    /// <summary>Maximum experience that the player can collect in the training room.</summary>
    public static int GetLianGongFangMaxJingYan()
    {
        if (GetNeiGongTaskVO() is not { } room)
            return -1;
        return room.ZhuanShengXiShu.TryGetValue(Global.Data.roleData?.ChangeLifeCount ?? 0, out var factor)
            ? (int)MathF.Ceiling(room.MaxJingYan * factor)
            : room.MaxJingYan;
    }

    public static bool IsJiaShuMax() => FindNextSpeed() == null;

    /// <summary>Opens the window for the next speed, or shows why there is none.</summary>
    public static void LianGongFangJiaSuOnClick()
    {
        if (GetNeiGongTaskVO() == null)
            return;
        if (FindNextSpeed() == null)
            Super.HintMainText(LangVO.GetContent(MaxSpeedText));
        else if (Global.Data.roleData?.NeiGongTaskData is { IsAlreadyAward: true, NeiGongs: <= 0 })
            Super.HintMainText(Global.GetLang("今天的修炼已经结束"));
        else
            UIManager.Instance.OpenUI(UIDefine.NeiGongTaskJiaSuPart, false);
    }

    /// <summary>Returns the next higher speed, or null if the player has the highest.</summary>
    public static NeiGongCostData? FindNextSpeed() =>
        GetNeiGongTaskVO()?.JiaSuBeiShuLimitList.Find(static step => int.TryParse(step.BeiShu, CultureInfo.InvariantCulture, out var speed)
            && speed > Speed);
}
