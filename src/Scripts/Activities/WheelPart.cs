using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Activities;

/// <summary>Prize wheel. The server draws the prize and puts it into the bag before the wheel turns. So that it stays a surprise, no other
/// display shows it until the wheel stops.</summary>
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

    /// <summary>Size of each item stack in the bag before the spin, by <see cref="GoodsData.Id"/>.</summary>
    private readonly Dictionary<long, int> _countsBeforeSpin = [];

    /// <summary>While the wheel turns, Enter does nothing. Otherwise an impatient player would open the chat.</summary>
    public override bool HandlesEnter => _isSpinning || base.HandlesEnter;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        for (var i = 0; i < Prizes.Length; i++)
        {
            Prizes[i].IsReadOnly = true;
            Prizes[i].Show(ConfigWheel.Prizes.ElementAtOrDefault(i) is { } prize
                ? new GoodsData { GoodsID = prize.GoodsID, GCount = prize.Count } : null);
        }
        StopSpinning();
        WonText.text = "";
    }

    /// <summary>Shows the prize at once if the window closes during the spin. After a logout there is no hero to show it to.</summary>
    public override void OnExit()
    {
        base.OnExit();
        if (Global.Data.roleData != null) ShowPrize();
    }

    /// <summary>How many items of this stack the spinning wheel has just won. Other displays leave them out until it stops.</summary>
    internal static int UnrevealedPrizeCount(GoodsData stack) =>
        UIManager.Instance.TryGetUI<WheelPart>(out var wheel) && wheel._isSpinning
            && (wheel._wonPrize?.GoodsID ?? stack.GoodsID) == stack.GoodsID
        ? Math.Max(0, stack.GCount - wheel._countsBeforeSpin.GetValueOrDefault(stack.Id)) : 0;

    /// <param name="error">0 if the server accepted the spin.</param>
    /// <param name="prizeIndex">Index of the prize.</param>
    internal void OnSpinResult(int error, int prizeIndex)
    {
        if (error != 0)
        {
            StopSpinning();
            return;
        }
        _wonPrize = ConfigWheel.Prizes.ElementAtOrDefault(prizeIndex);
        // StartLuckDraw counts the prizes from 1.
        Wheel.StartLuckDraw(0, prizeIndex + 1, SpinTime, SpinRounds);
    }

    /// <summary>Keeps the light on the prize that the pointer shows. By default the light is up to one prize ahead.</summary>
    protected override void OnLateUpdate()
    {
        var prizeIndex = (int)MathF.Round(-Wheel.LookAtEffect!.LocalEulerAngles.Z * Prizes.Length / 360);
        Wheel.SelectEffect!.LocalPosition = Prizes[(prizeIndex % Prizes.Length + Prizes.Length) % Prizes.Length].Transform.LocalPosition;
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
            foreach (var stack in Global.Data.roleData!.GoodsDataList ?? []) _countsBeforeSpin[stack.Id] = stack.GCount;
            ShowCoins();
            GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_XINGYUNCHOUJIANG, $"{Global.Data.roleData!.RoleID}", inWorld: true);
        };
    }

    private void ShowCoins()
    {
        var coins = Global.Data.roleData!.Money1;
        var price = ConfigWheel.PricePerSpin;
        Coins.text = $"{coins:N0}";
        Price.text = string.Format(Global.GetLang("一次 {0}"), $"{price:N0}");
        Price.color = coins >= price ? TextColour.Muted : TextColour.Bad;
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
