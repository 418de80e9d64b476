using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Activities;

/// <summary>A wheel with eight prizes. The server has drawn before the light runs, and the prize lies in the bag already.</summary>
public sealed class WheelPart : DockedWindow
{
    private const float SpinTime = 4;
    private const int SpinRounds = 4;

    public GoLuckDraw Wheel = null!;
    public GoodsSlot[] Prizes = [];
    public UILabel Price = null!, Coins = null!, WonText = null!;
    public GButton SpinBtn = null!;

    private WheelPrizeVO? _wonPrize;
    private bool _isSpinning;

    /// <summary>How many lay in each pile of the hero's before he turned.</summary>
    private readonly Dictionary<long, int> _countsBeforeSpin = [];

    /// <summary>Whoever cannot wait means the wheel, and not the chat.</summary>
    public override bool HandlesEnter => _isSpinning || base.HandlesEnter;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        for (var i = 0; i < Prizes.Length; i++)
        {
            Prizes[i].IsReadOnly = true;
            Prizes[i].Show(ConfigWheel.Prizes.ElementAtOrDefault(i) is { } prize ? new GoodsData { GoodsID = prize.GoodsID, GCount = prize.Count } : null);
        }
        StopSpinning();
        WonText.text = "";
    }

    /// <summary>Who does not wait is told at once. Who has logged out finds it in his bag.</summary>
    public override void OnExit()
    {
        base.OnExit();
        if (Global.Data.roleData != null) ShowPrize();
    }

    /// <summary>How many of a pile the hero has only just won: as long as the wheel turns, nothing else tells of them.</summary>
    internal static int HiddenCountOf(GoodsData pile) =>
        UIManager.Instance.TryGetUI<WheelPart>(out var wheel) && wheel._isSpinning && (wheel._wonPrize?.GoodsID ?? pile.GoodsID) == pile.GoodsID
        ? Math.Max(0, pile.GCount - wheel._countsBeforeSpin.GetValueOrDefault(pile.Id)) : 0;

    /// <param name="reason">0 when the wheel turns.</param>
    /// <param name="place">Where it stops, from 0.</param>
    internal void OnSpinResult(int reason, int place)
    {
        if (reason != 0)
        {
            StopSpinning();
            return;
        }
        _wonPrize = ConfigWheel.Prizes.ElementAtOrDefault(place);
        // It stops one box before the number that it is given.
        Wheel.StartLuckDraw(0, place + 1, SpinTime, SpinRounds);
    }

    /// <summary>The light lies where the pointer points now, and not already where it is going.</summary>
    protected override void OnLateUpdate()
    {
        var turned = (int)MathF.Round(-Wheel.LookAtEffect!.LocalEulerAngles.Z * Prizes.Length / 360);
        Wheel.SelectEffect!.LocalPosition = Prizes[(turned % Prizes.Length + Prizes.Length) % Prizes.Length].Transform.LocalPosition;
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => ShowCoins());
        Wheel.DPSelectedItem = (_, _) => ShowPrize();
        SpinBtn.OnClick = _ =>
        {
            _isSpinning = true;
            WonText.text = "";
            _countsBeforeSpin.Clear();
            foreach (var pile in Global.Data.roleData!.GoodsDataList ?? []) _countsBeforeSpin[pile.Id] = pile.GCount;
            ShowCoins();
            GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_XINGYUNCHOUJIANG, $"{Global.Data.roleData!.RoleID}", inWorld: true);
        };
    }

    private void ShowCoins()
    {
        var coins = Global.Data.roleData!.Money1;
        var price = ConfigWheel.PricePerSpin;
        Coins.text = $"{coins:N0}";
        (Price.text, Price.color) = (string.Format(Global.GetLang("一次 {0}"), $"{price:N0}"), coins >= price ? TextColour.Muted : TextColour.Bad);
        SpinBtn.isEnabled = !_isSpinning && coins >= price;
    }

    private void StopSpinning()
    {
        _isSpinning = false;
        ShowCoins();
    }

    private void ShowPrize()
    {
        StopSpinning();
        if (_wonPrize is not { } prize || ConfigGoods.GetGoodsXmlNodeByID(prize.GoodsID) is not { } row)
            return;
        _wonPrize = null;
        WonText.text = $"[{row.GoodsColor}]{Global.GetLang(row.Title)}[-] ×{prize.Count}";
        UIEventCenter.Instance.Execute(EventType.RefreshGoodsCount);
        LootNotificationsPart.Notify(row, prize.Count);
        KyAudioManager.Instance.PlaySound("ui_reward");
    }
}
