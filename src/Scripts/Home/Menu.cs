using System.Numerics;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>A grid of round buttons that open windows, as listed in the table of functions. The main menu shows all of its buttons, the one
/// beside the minimap only those that are unlocked.</summary>
public sealed class Menu : Behaviour
{
    public const int MainMenu = 1;

    private const int ButtonSpacing = 50, ButtonsPerRow = 6;

    /// <summary>Which menu this is. It shows the rows of <see cref="SystemOpenVO"/> with the same value.</summary>
    public int PosType = MainMenu;

    /// <summary>Vertical distance to the next row; negative for rows below.</summary>
    public int RowOffset = ButtonSpacing;

    /// <summary>The key of each window, whichever menu contains its button.</summary>
    private static readonly Dictionary<UIDefine, Key> WindowKeys = new()
    {
        [UIDefine.eCharactor] = Key.C,
        [UIDefine.eBackPack] = Key.B,
        [UIDefine.eSkillPart] = Key.K,
        [UIDefine.eTaskPart] = Key.L,
        [UIDefine.eWorldNavigationPart] = Key.M,
        [UIDefine.eTeamPart] = Key.P,
    };

    /// <summary>Copied for the other buttons.</summary>
    public MenuButton FirstButton = null!;

    /// <summary>In seconds: the button for red envelopes stays visible for this time after another player was last in sight, or online in
    /// the team.</summary>
    private const double EnvelopeButtonTime = 120;

    private static readonly PerRole<double> EnvelopeButtonEnd = new();

    private readonly Dictionary<UIDefine, MenuButton> _buttons = [];
    private double _nextUpdate;

    public bool Has(UIDefine window) => _buttons.ContainsKey(window);

    /// <summary>The button of a window, or the first button if it has none.</summary>
    public Transform ButtonOf(UIDefine window) => _buttons.GetValueOrDefault(window, FirstButton).Transform;

    protected override void OnStarted()
    {
        var setting = UIManager.Instance.Setting;
        if (PosType == MainMenu)
        {
            foreach (var (window, key) in WindowKeys)
                if (setting.TryGetUIData((int)window, out _)) KeyBindings.Add(key, () => WindowDock.Toggle(window));
            KeyBindings.Add(Key.H, Riding.ToggleMount);
            KeyBindings.Add(Key.R, LootNotificationsPart.AcceptFirstOffer);
        }

        var rows = ConfigSystemOpen.GetSystemOpenVOList().Where(row => row.PosType == PosType && setting.TryGetUIData(row.UIID, out _))
            .OrderBy(static row => row.PosIndex).ToList();
        // The last button of each row is at the corner, also if the row is not full.
        var corner = FirstButton.Transform.LocalPosition;
        for (var i = 0; i < rows.Count; i++)
        {
            var button = i == 0 ? FirstButton : UITools.AddChild(Host, FirstButton.Host).GetComponent<MenuButton>()!;
            var window = (UIDefine)rows[i].UIID;
            _buttons[window] = button;
            var fromCorner = Math.Min(ButtonsPerRow, rows.Count - i / ButtonsPerRow * ButtonsPerRow) - 1 - i % ButtonsPerRow;
            button.Transform.LocalPosition = corner + new Vector3(-fromCorner * ButtonSpacing, i / ButtonsPerRow * RowOffset, 0);
            button.Show(rows[i], KeyNameOf(window));
        }
    }

    private static string KeyNameOf(UIDefine window)
    {
        if (window == UIDefine.eSystemSettingPart)
            return "Esc";
        return WindowKeys.TryGetValue(window, out var key) ? $"{key}" : "";
    }

    protected override void OnUpdate()
    {
        if (PosType == MainMenu || !UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        if (Global.Data.OtherRoles.Count > 0 || TeamState.HasOnlineMates) EnvelopeButtonEnd.Value = GameTime.RealTime + EnvelopeButtonTime;
        var isAlone = GameTime.RealTime >= EnvelopeButtonEnd.Value;
        foreach (var (window, button) in _buttons)
            button.Host.SetActive(button.IsUnlocked && !(isAlone && window == UIDefine.eSendRedEnvelopPart));
    }
}
