namespace Dawnmere.Scripts.News;

/// <summary>Something that has just come into the bag.</summary>
public sealed class GainRow : Behaviour
{
    public UISprite Ground = null!, Plate = null!, Icon = null!;
    public UILabel Title = null!, Count = null!;
    public GButton WearBtn = null!;

    public GoodVO? Row { get; private set; }

    /// <summary>When the player has begun to see it; not while the pointer rests on it.</summary>
    public double Since { get; set; }

    private int _count;

    public void Show(GoodVO row, int count, bool isBetter)
    {
        _count = row == Row ? _count + count : count;
        (Row, Since) = (row, GameTime.RealTime);
        (Plate.spriteName, Icon.spriteName) = ($"quality_{row.GoodsQuality + 1}", row.IconCode);
        (Title.text, Title.color) = (Global.GetLang(row.Title), UITools.ParseColor(row.GoodsColor));
        Count.text = _count > 1 ? $"×{_count}" : "";
        WearBtn.Host.SetActive(isBetter);
        Host.SetActive(true);
    }

    public void Forget()
    {
        Row = null;
        Host.SetActive(false);
    }
}
