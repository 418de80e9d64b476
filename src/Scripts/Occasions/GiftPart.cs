using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Occasions;

/// <summary>Something for each day, for levels and for growing strong. One button takes all that waits.</summary>
public sealed class GiftPart : WorkWindow
{
    public Copies Days = null!, Deeds = null!;
    public GButton TakeBtn = null!;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        Redraw();
        GiftBook.Ask();
    }

    internal void Redraw()
    {
        var days = ConfigGift.DailySignGiftList ?? [];
        foreach (var (cell, day) in Days.Show<GiftRow>(days.Count).Zip(days)) cell.Show(GiftKind.Day, day.day, string.Format(Global.GetLang("第{0}天"), day.day), [day.goodsData]);
        var deeds = ConfigUpLevelGifts.UpLevelList.Select(static gift => (GiftKind.Level, gift.id, string.Format(Global.GetLang("达到{0}级"), gift.level), gift.giftGoods))
            .Concat((ConfigGift.ZhanLiGiftList ?? []).Select(static gift => (GiftKind.Strength, gift.id, string.Format(Global.GetLang("战斗力达到{0}"), gift.needZhanli), gift.gifts))).ToList();
        foreach (var (row, (kind, id, name, goods)) in Deeds.Show<GiftRow>(deeds.Count).Zip(deeds)) row.Show(kind, id, name, goods ?? []);
        TakeBtn.isEnabled = GiftBook.AnyReady;
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        TakeBtn.OnClick = static _ => GiftBook.Take();
    }
}

/// <summary>What one gets, and for what. It glows while it waits, and has a tick when it was taken.</summary>
public sealed class GiftRow : Behaviour
{
    public UILabel Title = null!;
    public GoodsSlot[] Goods = [];
    public SceneObject Glow = null!, Tick = null!;

    internal void Show(GiftKind kind, int id, string title, GiftGoodData[] goods)
    {
        var (isTaken, isReady) = (GiftBook.IsTaken(kind, id), GiftBook.IsReady(kind, id));
        (Title.text, Title.color) = (title, isReady ? Tone.Good : isTaken ? Tone.Muted : Tone.Plain);
        for (var i = 0; i < Goods.Length; i++)
        {
            Goods[i].IsForeign = true;
            Goods[i].Host.SetActive(i < goods.Length);
            if (i < goods.Length) Goods[i].Show(new GoodsData { GoodsID = goods[i].goodID, GCount = goods[i].count });
        }
        Glow.SetActive(isReady);
        Tick.SetActive(isTaken);
    }
}
