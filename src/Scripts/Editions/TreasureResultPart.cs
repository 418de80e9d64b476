namespace Dawnmere.Scripts.Activities;

/// <summary>Result of a treasure hunt: the winner and the chests that the hero has won.</summary>
public sealed class TreasureResultPart : ActivityPart
{
    public override void OnEnter(object?[] args)
    {
        if (args is not [Protocol_DuoBao_EndNotify result, ..])
            return;
        var chests = result.BoxList ?? [];
        Info.Title.text = Global.GetLang("寻宝结束");
        Info.Description.text = string.IsNullOrEmpty(result.BestName)
            ? "" : string.Format(Global.GetLang("赢家是{0}。"), TextSanitizer.ForLabel(result.BestName));
        Info.ShowText(string.Format(Global.GetLang("宝箱：{0}"), chests.Count));
        Info.NoRewardsLabel.text = "";
        var rows = ConfigDBQiBinBaoXiang.Instance.GetListDBQiBinBaoXiangVOCfg() ?? [];
        Info.ShowGoods([.. chests.GroupBy(id => rows.Find(row => row.ID == id)?.GoodsID ?? 0).Where(static group => group.Key > 0)
            .Select(static group => new GoodsData { GoodsID = group.Key, GCount = group.Count() })]);
    }
}
