using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Occasions;

/// <summary>The medal that the hero raises with his renown.</summary>
public sealed class MedalPart : WorkWindow
{
    public AdendaPropertyViewController Medal = null!;
    public AdendaModalHelper Look = null!;
    public AdendaLevelupExtraPropertyController Together = null!;
    public GButton RaiseBtn = null!, MoreBtn = null!;

    public override void SetDepth(int depth)
    {
        base.SetDepth(depth);
        Together.GetComponent<UIPanel>()!.depth = depth + 2;
    }

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        Medal.Init();
        Redraw();
        Ask(TCPGameServerCmds.CMD_SPR_PRESTIGE_MEDAL_INFO);
    }

    public override void OnEscape()
    {
        if (Together.Host.ActiveSelf) Together.Host.SetActive(false);
        else base.OnEscape();
    }

    /// <summary>The server has said how it stands.</summary>
    internal void Redraw(bool isRaised = false)
    {
        var state = Global.Data.adendaData;
        Medal.Host.SetActive(state != null);
        RaiseBtn.isEnabled = state is { Prestige: > 0 } && state.PrestigeLeft >= state.Prestige && Global.Data.roleData!.UserMoney >= state.Diamond;
        if (state == null)
            return;
        // When all are full, the last one is shown.
        var medal = AdendaPropertyViewController.GetXElementByID(state.MedalID) == null ? state.MedalID - 1 : state.MedalID;
        Look.ShowMedalModalByID(medal, scale: 1, move: false, destroyDisplay: false, softClip: false, rotationMode: 0);
        Medal.SetStarVisible(false);
        Medal.RefreshNewPropertiesByMedalID(medal);
        Medal.RefreshAvailablePrestigeField();
        Medal.RefreshAvailableDiamondField();
        Together.SetLevelupExtraProperty();
        if (!isRaised)
            return;
        Medal.PlayBurstEffectByType(0);
        // One click goes as far as the renown; diamonds are spent one step at a time.
        if (RaiseBtn.isEnabled && state.Diamond == 0) Raise();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        MoreBtn.OnClick = _ => Together.Host.SetActive(!Together.Host.ActiveSelf);
        RaiseBtn.OnClick = _ => Raise();
    }

    private void Raise()
    {
        RaiseBtn.isEnabled = false;
        Ask(TCPGameServerCmds.CMD_SPR_PRESTIGE_MEDAL_UP);
    }

    private static void Ask(TCPGameServerCmds command) => GameInstance.Game.Send(command, $"{Global.Data.roleData!.RoleID}", inWorld: true);
}
