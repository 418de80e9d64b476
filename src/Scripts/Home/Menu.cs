using System.Numerics;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>Round buttons in a row, one for each window that the table of functions puts there: the menu in the corner, and beside the map the occasions,
/// which are absent until their level.</summary>
public sealed class Menu : Behaviour
{
    public const int InMenu = 1;

    private const int Step = 50, InRow = 6;

    /// <summary>As the table counts the places.</summary>
    public int PosType = InMenu;

    /// <summary>Where the next row stands: above or below.</summary>
    public int NextRow = Step;

    /// <summary>Windows whose button stands elsewhere have a key here too.</summary>
    private static readonly Dictionary<UIDefine, Key> KeysOf = new()
    {
        [UIDefine.eCharactor] = Key.C,
        [UIDefine.eBackPack] = Key.B,
        [UIDefine.eSkillPart] = Key.K,
        [UIDefine.eTaskPart] = Key.L,
        [UIDefine.eWorldNavigationPart] = Key.M,
        [UIDefine.eTeamPart] = Key.P,
    };

    /// <summary>The others are made like it.</summary>
    public MenuButton First = null!;

    private readonly Dictionary<UIDefine, MenuButton> _buttons = [];
    private double _nextLook;

    public bool Has(UIDefine window) => _buttons.ContainsKey(window);

    /// <summary>Where a window is opened; its neighbour's place when it has no button.</summary>
    public Transform ButtonOf(UIDefine window) => _buttons.GetValueOrDefault(window, First).Transform;

    protected override void OnStarted()
    {
        var setting = UIManager.Instance.Setting;
        if (PosType == InMenu)
        {
            foreach (var (window, key) in KeysOf)
                if (setting.TryGetUIData((int)window, out _)) Keys.Add(key, () => WindowDock.Switch(window));
            Keys.Add(Key.H, Riding.Ride);
            Keys.Add(Key.R, LootNotificationsPart.Accept);
        }

        var rows = ConfigSystemOpen.GetSystemOpenVOList().Where(row => row.PosType == PosType && setting.TryGetUIData(row.UIID, out _))
            .OrderBy(static row => row.PosIndex).ToList();
        // The first six keep their places, whatever is added behind them.
        var corner = First.Transform.LocalPosition;
        for (var i = 0; i < rows.Count; i++)
        {
            var button = i == 0 ? First : UITools.AddChild(Host, First.Host).GetComponent<MenuButton>()!;
            var window = (UIDefine)rows[i].UIID;
            _buttons[window] = button;
            var fromCorner = Math.Min(InRow, rows.Count - i / InRow * InRow) - 1 - i % InRow;
            button.Transform.LocalPosition = corner + new Vector3(-fromCorner * Step, i / InRow * NextRow, 0);
            button.Show(rows[i], window == UIDefine.eSystemSettingPart ? "Esc" : KeysOf.TryGetValue(window, out var key) ? $"{key}" : "");
        }
    }

    protected override void OnUpdate()
    {
        if (PosType == InMenu || !UpdateThrottle.IsDue(ref _nextLook))
            return;
        foreach (var button in _buttons.Values) button.Host.SetActive(button.IsOpen);
    }
}
