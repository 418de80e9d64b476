using System.Numerics;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Notification about a new item in the bag. If the item is better than the hero's gear, a click equips it; otherwise a click
/// dismisses the notification.</summary>
public sealed class LootNotification : Behaviour, IPointerTarget
{
    /// <summary>Beside a window the notification is narrower by this width.</summary>
    private const int NarrowReduction = 66;

    /// <summary>Space of the close button. The notification has none beside a window, so the title gets this space.</summary>
    private const int CloseButtonWidth = 12;

    /// <summary>Height of the title above the count or button. Beside a window the title may take two lines, and everything moves down a
    /// little.</summary>
    private const int TitleOffset = 16, OneLineHeight = 20, TwoLineHeight = 40, NarrowOffset = 8;

    public SceneObject IconArea = null!;
    public UISprite Background = null!, QualityFrame = null!, Icon = null!;
    public UILabel Title = null!, Count = null!;
    public GButton EquipBtn = null!, DismissBtn = null!;

    /// <summary>The key that accepts the offer. Only shown on the first offer.</summary>
    public SceneObject KeyHint = null!;

    public GoodVO? Row { get; private set; }

    /// <summary>Start of the display time. Moved forward while the player cannot read the notification or points at it.</summary>
    public double ShownAt { get; set; }

    /// <summary>When <see cref="Show"/> was last called, in <see cref="GameTime.RealTime"/>.</summary>
    public double ReceivedAt { get; private set; }

    /// <summary>Whether the item is better than the hero's gear and can be equipped here.</summary>
    public bool IsOffer => EquipBtn.Host.ActiveSelf;

    internal bool IsDismissed { get; private set; }

    private int _count;
    private bool _isNarrow;

    public void Show(GoodVO row, int count, bool isBetter)
    {
        // An offer is for one item, the best. Others of the same kind have different affixes, so do not count them.
        if (isBetter) _count = 1;
        else _count = row == Row ? _count + count : count;
        Row = row;
        ShownAt = GameTime.RealTime;
        ReceivedAt = GameTime.RealTime;
        IsDismissed = false;
        QualityFrame.spriteName = $"quality_{row.GoodsQuality + 1}";
        Icon.spriteName = row.IconCode;
        Title.color = UITools.ParseColor(row.GoodsColor);
        Count.text = _count > 1 ? $"×{_count}" : "";
        EquipBtn.Host.SetActive(isBetter);
        UpdateTexts();
        Arrange();
        if (Host.ActiveSelf)
            return;
        Background.alpha = 0; // the first frame is drawn before the first update
        Host.SetActive(true);
    }

    /// <summary>Also called for a change of language, because an offer can stay for a minute.</summary>
    private void UpdateTexts()
    {
        if (Row is not { } row)
            return;
        var isSummoned = GoodsInfo.IsPet(row) || GoodsInfo.EquipSlotOf(row) == GoodsInfo.Companion;
        Title.text = GoodsInfo.TitleOf(row, IsOffer ? GearScore.FindUpgrade(row) : null);
        if (GoodsInfo.IsMount(row)) EquipBtn.Text = Global.GetLang("骑上");
        else EquipBtn.Text = Global.GetLang(isSummoned ? "召唤" : "穿戴");
    }

    protected override void OnCreated() => Global.LanguageChanged += UpdateTexts;

    protected override void OnDestroyed() => Global.LanguageChanged -= UpdateTexts;

    /// <summary>Makes the notification narrower or wider. Its right edge stays in place.</summary>
    internal void SetNarrow(bool isNarrow)
    {
        if (isNarrow == _isNarrow)
            return;
        _isNarrow = isNarrow;
        var change = isNarrow ? NarrowReduction : -NarrowReduction;
        Background.width -= change;
        Title.width -= isNarrow ? NarrowReduction - CloseButtonWidth : CloseButtonWidth - NarrowReduction;
        Title.height = isNarrow ? TwoLineHeight : OneLineHeight;
        Count.Transform.LocalPosition -= new Vector3(0, isNarrow ? NarrowOffset : -NarrowOffset, 0);
        Arrange();
        GetComponent<BoxCollider>()!.Size -= new Vector3(change, 0, 0);
        Transform.LocalPosition += new Vector3(change / 2f, 0, 0);
        IconArea.Transform.LocalPosition += new Vector3(change / 2f, 0, 0);
    }

    private void Arrange()
    {
        var offset = _isNarrow ? TitleOffset - NarrowOffset : TitleOffset;
        Title.Transform.LocalPosition = Title.Transform.LocalPosition with { Y = _count > 1 || IsOffer ? offset : 0 };
    }

    /// <summary>Whether the player has dismissed an offer of this item. Saved, so that it is not offered again after the next
    /// login.</summary>
    internal static bool WasDeclined(GoodVO row) => LocalStorage.GetIntValue(DeclinedKey(row)) != 0;

    private static string DeclinedKey(GoodVO row) => $"Refused_{Global.Data.roleData!.RoleID}_{row.ID}";

    protected override void OnStarted() => DismissBtn.OnClick = _ =>
    {
        if (IsOffer) LocalStorage.SetInt(DeclinedKey(Row!), 1);
        IsDismissed = true;
    };

    bool IPointerTarget.TakesClick => true;

    void IPointerTarget.OnClick()
    {
        if (IsOffer) EquipBtn.Press();
        else IsDismissed = true;
    }

    public void Clear()
    {
        Row = null;
        Host.SetActive(false);
    }
}
