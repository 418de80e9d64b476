using System.Numerics;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>Round buttons in a row, one for each window that the table of functions puts there: the menu in the corner, and beside the map the occasions,
/// which are absent until their level.</summary>
public sealed class Menu : Behaviour
{
    public const int MainMenu = 1;

    private const int ButtonSpacing = 50, ButtonsPerRow = 6;

    /// <summary>As the table counts the places.</summary>
    public int PosType = MainMenu;

    /// <summary>Where the next row stands: above or below.</summary>
    public int RowOffset = ButtonSpacing;

    /// <summary>Windows whose button stands elsewhere have a key here too.</summary>
    private static readonly Dictionary<UIDefine, Key> WindowKeys = new()
    {
        [UIDefine.eCharactor] = Key.C,
        [UIDefine.eBackPack] = Key.B,
        [UIDefine.eSkillPart] = Key.K,
        [UIDefine.eTaskPart] = Key.L,
        [UIDefine.eWorldNavigationPart] = Key.M,
        [UIDefine.eTeamPart] = Key.P,
    };

    /// <summary>The others are made like it.</summary>
    public MenuButton FirstButton = null!;

    private readonly Dictionary<UIDefine, MenuButton> _buttons = [];
    private double _nextUpdate;

    public bool Has(UIDefine window) => _buttons.ContainsKey(window);

    /// <summary>Where a window is opened; its neighbour's place when it has no button.</summary>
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
        // The first six keep their places, whatever is added behind them.
        var corner = FirstButton.Transform.LocalPosition;
        for (var i = 0; i < rows.Count; i++)
        {
            var button = i == 0 ? FirstButton : UITools.AddChild(Host, FirstButton.Host).GetComponent<MenuButton>()!;
            var window = (UIDefine)rows[i].UIID;
            _buttons[window] = button;
            var fromCorner = Math.Min(ButtonsPerRow, rows.Count - i / ButtonsPerRow * ButtonsPerRow) - 1 - i % ButtonsPerRow;
            button.Transform.LocalPosition = corner + new Vector3(-fromCorner * ButtonSpacing, i / ButtonsPerRow * RowOffset, 0);
            button.Show(rows[i], window == UIDefine.eSystemSettingPart ? "Esc" : WindowKeys.TryGetValue(window, out var key) ? $"{key}" : "");
        }
    }

    protected override void OnUpdate()
    {
        if (PosType == MainMenu || !UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        foreach (var button in _buttons.Values) button.Host.SetActive(button.IsUnlocked);
    }
}
