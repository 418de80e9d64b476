using System.Numerics;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Something that has just come into the bag. A click on it wears what is offered, and sends the rest away.</summary>
public sealed class LootNotification : Behaviour, IPointerTarget
{
    /// <summary>Beside a window there is so much less room. Nothing is offered there: the name has the cross's place, too.</summary>
    private const int NarrowReduction = 66, CloseButtonWidth = 12;

    /// <summary>How high the name stands above a number or a button. Beside a window it has room for two lines, and the number makes way.</summary>
    private const int TitleOffset = 16, OneLineHeight = 20, TwoLineHeight = 40, NarrowOffset = 8;

    public SceneObject IconArea = null!;
    public UISprite Background = null!, QualityFrame = null!, Icon = null!;
    public UILabel Title = null!, Count = null!;
    public GButton EquipBtn = null!, DismissBtn = null!;

    /// <summary>On the offer that the key accepts.</summary>
    public SceneObject KeyHint = null!;

    public GoodVO? Row { get; private set; }

    /// <summary>When the player has begun to see it; not while the pointer rests on it.</summary>
    public double ShownAt { get; set; }

    /// <summary>When it came into the bag, whether he could see it or not.</summary>
    public double ReceivedAt { get; private set; }

    /// <summary>It would make the hero stronger: it waits until he has time for it.</summary>
    public bool IsOffer => EquipBtn.Host.ActiveSelf;

    internal bool IsDismissed { get; private set; }

    private int _count;
    private bool _isNarrow;

    public void Show(GoodVO row, int count, bool isBetter)
    {
        // The best piece is offered, and its stars are not those of the others that came.
        _count = isBetter ? 1 : row == Row ? _count + count : count;
        Row = row;
        ShownAt = GameTime.RealTime;
        ReceivedAt = GameTime.RealTime;
        IsDismissed = false;
        (QualityFrame.spriteName, Icon.spriteName) = ($"quality_{row.GoodsQuality + 1}", row.IconCode);
        Title.color = UITools.ParseColor(row.GoodsColor);
        Count.text = _count > 1 ? $"×{_count}" : "";
        EquipBtn.Host.SetActive(isBetter);
        UpdateTexts();
        Arrange();
        if (Host.ActiveSelf)
            return;
        Background.alpha = 0; // it is drawn once before it is told how much of it can be seen
        Host.SetActive(true);
    }

    /// <summary>An offer stays while the player chooses another language.</summary>
    private void UpdateTexts()
    {
        if (Row is not { } row)
            return;
        var isCalled = GoodsInfo.IsPet(row) || GoodsInfo.EquipSlotOf(row) == GoodsInfo.Companion;
        Title.text = GoodsInfo.TitleOf(row, IsOffer ? GearScore.FindUpgrade(row) : null);
        EquipBtn.Text = Global.GetLang(GoodsInfo.IsMount(row) ? "骑上" : isCalled ? "召唤" : "穿戴");
    }

    protected override void OnCreated() => Global.LanguageChanged += UpdateTexts;

    protected override void OnDestroyed() => Global.LanguageChanged -= UpdateTexts;

    /// <summary>Its right edge stays where it is.</summary>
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
        var first = _isNarrow ? TitleOffset - NarrowOffset : TitleOffset;
        Title.Transform.LocalPosition = Title.Transform.LocalPosition with { Y = _count > 1 || IsOffer ? first : 0 };
    }

    /// <summary>After a log-out he is not asked again.</summary>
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
