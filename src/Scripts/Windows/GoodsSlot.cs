using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Guides;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Windows;

/// <summary>A place for goods, in the bag or on the body. A right click does the obvious with what lies there.</summary>
public sealed class GoodsSlot : Behaviour, IPointerTarget
{
    private static readonly Color Usable = Color.White, Missing = new(0.2f, 0.32f, 0.33f, 0.7f);

    public UISprite Plate = null!, Icon = null!, Frame = null!, Rest = null!;

    /// <summary>Says that the player has not seen it yet, or that something better is there. Slots of a shop have none.</summary>
    public SceneObject? Dot;
    public UILabel Count = null!, Seconds = null!;

    /// <summary>With Shift a click shows goods to others.</summary>
    internal static bool IsShowing => Input.IsHeld(Key.Shift);

    /// <summary>The slot under the pointer, or null.</summary>
    public static GoodsSlot? Hovered => UIPointer.hoveredObject?.GetComponent<GoodsSlot>();

    public GoodsData? Item { get; private set; }

    public GoodVO? Row { get; private set; }

    /// <summary>The place on the body that it stands for, null in the bag.</summary>
    public int? Place { get; set; }

    /// <summary>What a left click does, and its name; without it the click keeps the tip open.</summary>
    internal GoodsDeed? Clicked { get; set; }

    /// <summary>Set for goods that are not the hero's.</summary>
    internal GoodsDeed? RightClicked { get; set; }

    /// <summary>Somebody else shows what he has: there is nothing to do with it.</summary>
    internal bool IsForeign { get; set; }

    /// <summary>The obvious one first.</summary>
    internal List<GoodsDeed> Deeds => IsForeign ? [] : RightClicked != null ? [RightClicked] : Item != null ? GoodsDeed.Of(Item, Row!) : [];

    /// <param name="item">What lies there, null for nothing.</param>
    /// <param name="otherwise">The picture of what could lie there.</param>
    public void Show(GoodsData? item, string otherwise = "")
    {
        Row = ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0);
        Item = Row == null ? null : item;
        Plate.Host.SetActive(Row != null);
        Icon.Host.SetActive(Row != null || otherwise.Length > 0);
        Count.text = Item is { GCount: > 1 } ? $"{Item.GCount}" : "";
        Icon.spriteName = Row?.IconCode ?? otherwise;
        Icon.color = Row == null ? Missing : Global.CanUseGoodsByOcc(Row, hint: false) ? Usable : Tone.Shade;
        if (Row != null) Plate.spriteName = $"quality_{Row.GoodsQuality + 1}";
        Dot.OrNull()?.SetActive(!IsForeign && (Place is { } place ? RedDots.HasBetter(place) : RedDots.IsNews(Item)));
    }

    void IPointerTarget.OnClick()
    {
        if (Item != null && IsShowing) ChatWriter.Show(Item);
        else Clicked?.Do();
    }

    protected override void OnUpdate()
    {
        var hovered = Hovered;
        var isMeant = Place != null && hovered is { Place: null, Row: { } row } && GoodsKind.PlaceOf(row) == Place;
        Frame.Host.SetActive(isMeant || hovered == this);
        Frame.spriteName = isMeant ? "slot_on" : "slot_hover";
        if (hovered == this && Item != null && RedDots.See(Item)) Dot.OrNull()?.SetActive(RedDots.IsNews(Item));
        if (hovered == this && Item != null && Input.IsButtonDown(1)) Deeds.FirstOrDefault()?.Do();
        RestMark.ShowGoods(Rest, Seconds, Row?.ID ?? 0);
    }
}
