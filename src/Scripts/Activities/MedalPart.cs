using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Activities;

/// <summary>Window of the medals, which the player upgrades with prestige.</summary>
public sealed class MedalPart : DockedWindow
{
    /// <summary>The first quest that gives renown: to defeat Old Tusker.</summary>
    private const int FirstRenownQuest = 1013;

    public AdendaPropertyViewController Medal = null!;
    public AdendaModalHelper Model = null!;
    public AdendaLevelupExtraPropertyController TotalBonus = null!;
    public GButton UpgradeBtn = null!, TotalBonusBtn = null!;

    /// <summary>The stat bonuses of all medals together.</summary>
    public UILabel TotalStats = null!;

    /// <summary>ID of the medal that the player's last click upgrades. Its next steps follow automatically; the next medal needs another
    /// click.</summary>
    private int _upgradedMedal;

    /// <summary>The medal whose model is shown. Loading the model again at each step would make it flicker.</summary>
    private int _shownModel;

    public override void SetDepth(int depth)
    {
        base.SetDepth(depth);
        TotalBonus.GetComponent<UIPanel>()!.depth = depth + 2;
    }

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        Medal.Init();
        Redraw();
        SendRequest(TCPGameServerCmds.CMD_SPR_PRESTIGE_MEDAL_INFO);
    }

    public override void OnEscape()
    {
        if (TotalBonus.Host.ActiveSelf) TotalBonus.Host.SetActive(false);
        else base.OnEscape();
    }

    /// <summary>Shows the state that the server has sent.</summary>
    /// <param name="isUpgrade">Whether the server has sent the state because of an upgrade.</param>
    internal void Redraw(bool isUpgrade = false)
    {
        var state = Global.Data.adendaData;
        Medal.Host.SetActive(state != null);
        UpgradeBtn.isEnabled = state is { Prestige: > 0 } && state.PrestigeLeft >= state.Prestige
            && Global.Data.roleData!.UserMoney >= state.Diamond;
        if (state == null)
            return;
        // The server names the next medal to upgrade. When all are full, there is none: show the last.
        var medal = AdendaPropertyViewController.GetXElementByID(state.MedalID) == null ? state.MedalID - 1 : state.MedalID;
        if (medal != _shownModel)
            Model.ShowMedalModalByID(_shownModel = medal, scale: 1, move: false, destroyDisplay: false, softClip: false, rotationMode: 0);
        Medal.SetStarVisible(false);
        Medal.RefreshNewPropertiesByMedalID(medal);
        if (medal == state.MedalID && AdendaPropertyViewController.GetXElementByID(medal) is { } full)
            Medal.SetMedalItemCompletePercent(state.LifeAdd / (float)full.GetAttributeInt("LifeV", 1));
        Medal.RefreshAvailablePrestigeField();
        Medal.RefreshAvailableDiamondField();
        ShowUpgradeCost(state);
        if (state is { MedalID: 1, LifeAdd: 0 } && !IsOldTuskerDefeated()) TotalStats.text = Global.GetLang("声望来自任务，最早的一份来自“老獠牙”。");
        else
        {
            TotalStats.text = string.Format(Global.GetLang("所有勋章：生命+{0}  攻击+{1}  防御+{2}  命中+{3}"),
                state.LifeAdd + SumOfEarlierMedals("LifeV"), state.AttackAdd + SumOfEarlierMedals("AddAttack"),
                state.DefenseAdd + SumOfEarlierMedals("AddDefense"), state.HitAdd + SumOfEarlierMedals("HitV"));
        }
        TotalBonus.SetLevelupExtraProperty();
        if (!isUpgrade)
            return;
        Medal.PlayBurstEffectByType(0);
        if (UpgradeBtn.isEnabled && state.Diamond == 0 && state.MedalID == _upgradedMedal) Upgrade();

        // All medals before the current one are fully upgraded, so their whole bonus counts.
        int SumOfEarlierMedals(string column) =>
            AdendaPropertyViewController.Rows.Where(row => row.GetAttributeInt("ID", 0) is >= 1 and var id && id < state.MedalID)
            .Aggregate(0, (sum, row) => sum + row.GetAttributeInt(column, 0));
    }

    private static bool IsOldTuskerDefeated() => Global.Data.roleData!.CompletedMainTaskID >= FirstRenownQuest
        || QuestLog.CurrentQuests().Any(static quest => quest is { Row.ID: FirstRenownQuest, IsDone: true });

    /// <summary>Shows cost and gain of the next click. With prestige alone it upgrades as often as the player can pay, at most until the
    /// medal is full. With diamonds it is one step.</summary>
    private void ShowUpgradeCost(PrestigeMedalData state)
    {
        if (state is not { Diamond: 0, Prestige: > 0 } || AdendaPropertyViewController.GetXElementByID(state.MedalID) is not { } row)
            return;
        int[] gains = [.. row.GetAttributeStr("QiangHua").Split('|')[0].Split(',').Skip(1)
            .Select(static gain => Global.SafeConvertToInt32(gain))];
        var steps = Math.Clamp(state.PrestigeLeft / state.Prestige, 1,
            Math.Max(1, (row.GetAttributeInt("LifeV", 0) - state.LifeAdd) / Math.Max(1, gains[0])));
        Medal.prestigeLabel.text = $"{steps * state.Prestige:N0}";
        foreach (var (label, gain) in new[] { Medal.hpItem, Medal.attackItem, Medal.defenceItem, Medal.hitItem }.Zip(gains))
            label.additionField.text = $"[{TextColour.Good}]{steps * gain}[-]";
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        TotalBonusBtn.OnClick = _ => TotalBonus.Host.SetActive(!TotalBonus.Host.ActiveSelf);
        UpgradeBtn.OnClick = _ => Upgrade();
    }

    private void Upgrade()
    {
        UpgradeBtn.isEnabled = false;
        _upgradedMedal = Global.Data.adendaData!.MedalID;
        SendRequest(TCPGameServerCmds.CMD_SPR_PRESTIGE_MEDAL_UP);
    }

    private static void SendRequest(TCPGameServerCmds command) =>
        GameInstance.Game.Send(command, $"{Global.Data.roleData!.RoleID}", inWorld: true);
}
