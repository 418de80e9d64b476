using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Activities;

/// <summary>A wheel with eight prizes. The server has drawn before the light runs, and the prize lies in the bag already.</summary>
public sealed class WheelPart : DockedWindow
{
    private const float Seconds = 4;
    private const int Rounds = 4;

    public GoLuckDraw Wheel = null!;
    public GoodsSlot[] Prizes = [];
    public UILabel Price = null!, Coins = null!, Won = null!;
    public GButton TurnBtn = null!;

    private WheelPrizeVO? _drawn;
    private bool _isTurning;

    /// <summary>How many lay in each pile of the hero's before he turned.</summary>
    private readonly Dictionary<long, int> _before = [];

    /// <summary>Whoever cannot wait means the wheel, and not the chat.</summary>
    public override bool HandlesEnter => _isTurning || base.HandlesEnter;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        for (var i = 0; i < Prizes.Length; i++)
        {
            Prizes[i].IsForeign = true;
            Prizes[i].Show(ConfigWheel.Prizes.ElementAtOrDefault(i) is { } prize ? new GoodsData { GoodsID = prize.GoodsID, GCount = prize.Count } : null);
        }
        Stop();
        Won.text = "";
    }

    /// <summary>Who does not wait is told at once. Who has logged out finds it in his bag.</summary>
    public override void OnExit()
    {
        base.OnExit();
        if (Global.Data.roleData != null) TellPrize();
    }

    /// <summary>How many of a pile the hero has only just won: as long as the wheel turns, nothing else tells of them.</summary>
    internal static int Hidden(GoodsData pile) =>
        UIManager.Instance.TryGetUI<WheelPart>(out var wheel) && wheel._isTurning && (wheel._drawn?.GoodsID ?? pile.GoodsID) == pile.GoodsID
        ? Math.Max(0, pile.GCount - wheel._before.GetValueOrDefault(pile.Id)) : 0;

    /// <param name="reason">0 when the wheel turns.</param>
    /// <param name="place">Where it stops, from 0.</param>
    internal void Run(int reason, int place)
    {
        if (reason != 0)
        {
            Stop();
            return;
        }
        _drawn = ConfigWheel.Prizes.ElementAtOrDefault(place);
        // It stops one box before the number that it is given.
        Wheel.StartLuckDraw(0, place + 1, Seconds, Rounds);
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
        Wheel.DPSelectedItem = (_, _) => TellPrize();
        TurnBtn.OnClick = _ =>
        {
            _isTurning = true;
            Won.text = "";
            _before.Clear();
            foreach (var pile in Global.Data.roleData!.GoodsDataList ?? []) _before[pile.Id] = pile.GCount;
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
        TurnBtn.isEnabled = !_isTurning && coins >= price;
    }

    private void Stop()
    {
        _isTurning = false;
        ShowCoins();
    }

    private void TellPrize()
    {
        Stop();
        if (_drawn is not { } prize || ConfigGoods.GetGoodsXmlNodeByID(prize.GoodsID) is not { } row)
            return;
        _drawn = null;
        Won.text = $"[{row.GoodsColor}]{Global.GetLang(row.Title)}[-] ×{prize.Count}";
        UIEventCenter.Instance.Execute(EventType.RefreshGoodsCount);
        LootNotificationsPart.Tell(row, prize.Count);
        KyAudioManager.Instance.PlaySound("ui_reward");
    }
}
