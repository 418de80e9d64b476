namespace Dawnmere.Game;

// Lists of rewards. Each shows a name or an icon and an amount.
public static partial class UIHelper
{
    /// <summary>Template that shows an icon instead of a name.</summary>
    private const string IconTemplate = "CTextAwards2";
    /// <summary>Template without a background. Only <see cref="AddAwardData"/> fills in icons.</summary>
    private const string PlainIconTemplate = "CTextAwards3";

    /// <summary>Adds one reward to a list. Returns null if the template does not exist.</summary>
    public static CText? AddTextAwards(ObservableCollection ItemCollection, AwardsTypes awardstype, long value, string template)
    {
        if (AddAward(ItemCollection, awardstype, template, template == IconTemplate) is not { } item)
            return null;
        item.Value = value;
        item.FontSize = 18;
        return item;
    }

    public static void SetTextAwards(CText item, AwardsTypes awardstype, long value)
    {
        if (awardstype != AwardsTypes.None)
            item.Name = GetAwardsName(awardstype, item.type);
        item.Value = value;
    }

    /// <summary>Adds all rewards of a task to a list, in one centred row.</summary>
    /// <param name="ExpChange">The part of the experience that is shown as a bonus.</param>
    /// <param name="hideBg">True shows the backgrounds, if the template has them. False hides them.</param>
    public static void AddAwardData(ObservableCollection ItemCollection, TaskAwardsData? taskAwards, string template, long ExpChange,
        bool hideBg)
    {
        if (taskAwards == null)
            return;
        var last = (CText?)null;
        foreach (var (kind, amount) in GetAmounts(taskAwards).Concat((taskAwards.TaskawardList ?? [])
            .Select(static goods => (AwardsTypes.ZhongShenSuiPian, (long)goods.GoodsNum))))
        {
            if (AddAward(ItemCollection, kind, template, template is IconTemplate or PlainIconTemplate) is not { } item)
                return;
            EngineUtils.SetActive(item._Back.OrNull()?.Host, hideBg && template != PlainIconTemplate);
            var bonus = kind == AwardsTypes.Exp ? ExpChange : 0;
            item.Value = amount - Math.Max(0, bonus);
            item.AddVal = bonus;
            item.FontSize = 16;
            last = item;
        }
        if (last?.Transform.Parent?.Host.GetComponent<ListBox>() is { } list) list.isCentred = true;
    }

    /// <summary>Adds all rewards of a task except items. From a rate of 2 on, the rate is shown as "amount x rate".</summary>
    public static void AddAwardDataRate(ObservableCollection ItemCollection, TaskAwardsData? taskAwards, int Rate, string template)
    {
        if (taskAwards == null)
            return;
        foreach (var (kind, amount) in GetAmounts(taskAwards))
            if (AddAward(ItemCollection, kind, template, template == IconTemplate) is { } item)
                (item.Text, item.FontSize) = (Rate < 2 ? amount.ToString() : $"{amount} x {Rate}", 18);
    }

    private static CText? AddAward(ObservableCollection items, AwardsTypes kind, string template, bool hasIcon)
    {
        if (EngineUtils.NEW<CText>(template, false) is not { } item)
            return null;
        items.AddNoUpdate(item);
        item.type = hasIcon ? 1 : 0;
        item.Name = GetAwardsName(kind, item.type);
        return item;
    }

    private static IEnumerable<(AwardsTypes Kind, long Amount)> GetAmounts(TaskAwardsData awards) =>
        new (AwardsTypes, long Amount)[]
        {
            (AwardsTypes.Exp, awards.Experienceaward),
            (AwardsTypes.BindJinBi, awards.Moneyaward),
            (AwardsTypes.JinBi, awards.YinLiangaward),
            (AwardsTypes.BindZuanShi, awards.BindYuanBaoaward),
            (AwardsTypes.None, awards.ZhenQiaward),
            (AwardsTypes.None, awards.LieShaaward),
            (AwardsTypes.None, awards.WuXingaward),
            (AwardsTypes.ZhanGong, awards.JunGongaward),
            (AwardsTypes.ChengJiu, awards.RongYuaward),
            (AwardsTypes.MoJing, awards.MoJingaward),
            (AwardsTypes.XingHun, awards.XingHunaward),
            (AwardsTypes.FenMo, awards.FenMoAward),
            (AwardsTypes.ShengWang, awards.ShengwangAward),
        }.Where(static award => award.Amount > 0);
}
