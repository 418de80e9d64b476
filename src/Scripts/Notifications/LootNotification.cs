using System.Numerics;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Something that has just come into the bag. A click on it wears what is offered, and sends the rest away.</summary>
public sealed class LootNotification : Behaviour, IPointerTarget
{
    /// <summary>Beside a window there is so much less room. Nothing is offered there: the name has the cross's place, too.</summary>
    private const int Less = 66, Cross = 12;

    /// <summary>How high the name stands above a number or a button. Beside a window it has room for two lines, and the number makes way.</summary>
    private const int FirstLine = 16, OneLine = 20, TwoLines = 40, Lower = 8;

    public SceneObject Thing = null!;
    public UISprite Ground = null!, Plate = null!, Icon = null!;
    public UILabel Title = null!, Count = null!;
    public GButton WearBtn = null!, RefuseBtn = null!;

    /// <summary>On the offer that the key accepts.</summary>
    public SceneObject KeyPlate = null!;

    public GoodVO? Row { get; private set; }

    /// <summary>When the player has begun to see it; not while the pointer rests on it.</summary>
    public double Since { get; set; }

    /// <summary>When it came into the bag, whether he could see it or not.</summary>
    public double Came { get; private set; }

    /// <summary>It would make the hero stronger: it waits until he has time for it.</summary>
    public bool IsOffer => WearBtn.Host.ActiveSelf;

    internal bool IsSeen { get; private set; }

    private int _count;
    private bool _isNarrow;

    public void Show(GoodVO row, int count, bool isBetter)
    {
        // The best piece is offered, and its stars are not those of the others that came.
        _count = isBetter ? 1 : row == Row ? _count + count : count;
        Row = row;
        Since = GameTime.RealTime;
        Came = GameTime.RealTime;
        IsSeen = false;
        (Plate.spriteName, Icon.spriteName) = ($"quality_{row.GoodsQuality + 1}", row.IconCode);
        Title.color = UITools.ParseColor(row.GoodsColor);
        Count.text = _count > 1 ? $"×{_count}" : "";
        WearBtn.Host.SetActive(isBetter);
        Write();
        Arrange();
        if (Host.ActiveSelf)
            return;
        Ground.alpha = 0; // it is drawn once before it is told how much of it can be seen
        Host.SetActive(true);
    }

    /// <summary>An offer stays while the player chooses another language.</summary>
    private void Write()
    {
        if (Row is not { } row)
            return;
        var isCalled = GoodsKind.IsPet(row) || GoodsKind.PlaceOf(row) == GoodsKind.Companion;
        Title.text = GoodsKind.TitleOf(row, IsOffer ? GearScore.FindBetter(row) : null);
        WearBtn.Text = Global.GetLang(GoodsKind.IsMount(row) ? "骑上" : isCalled ? "召唤" : "穿戴");
    }

    protected override void OnCreated() => Global.LanguageChanged += Write;

    protected override void OnDestroyed() => Global.LanguageChanged -= Write;

    /// <summary>Its right edge stays where it is.</summary>
    internal void Fit(bool isNarrow)
    {
        if (isNarrow == _isNarrow)
            return;
        _isNarrow = isNarrow;
        var change = isNarrow ? Less : -Less;
        Ground.width -= change;
        Title.width -= isNarrow ? Less - Cross : Cross - Less;
        Title.height = isNarrow ? TwoLines : OneLine;
        Count.Transform.LocalPosition -= new Vector3(0, isNarrow ? Lower : -Lower, 0);
        Arrange();
        GetComponent<BoxCollider>()!.Size -= new Vector3(change, 0, 0);
        Transform.LocalPosition += new Vector3(change / 2f, 0, 0);
        Thing.Transform.LocalPosition += new Vector3(change / 2f, 0, 0);
    }

    private void Arrange()
    {
        var first = _isNarrow ? FirstLine - Lower : FirstLine;
        Title.Transform.LocalPosition = Title.Transform.LocalPosition with { Y = _count > 1 || IsOffer ? first : 0 };
    }

    /// <summary>After a log-out he is not asked again.</summary>
    internal static bool WasRefused(GoodVO row) => LocalStorage.GetIntValue(Key(row)) != 0;

    private static string Key(GoodVO row) => $"Refused_{Global.Data.roleData!.RoleID}_{row.ID}";

    protected override void OnStarted() => RefuseBtn.OnClick = _ =>
    {
        if (IsOffer) LocalStorage.SetInt(Key(Row!), 1);
        IsSeen = true;
    };

    bool IPointerTarget.TakesClick => true;

    void IPointerTarget.OnClick()
    {
        if (IsOffer) WearBtn.Press();
        else IsSeen = true;
    }

    public void Forget()
    {
        Row = null;
        Host.SetActive(false);
    }
}
