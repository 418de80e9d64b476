using System.Numerics;
using Dawnmere.Scripts.Tutorials;

namespace Dawnmere.Scripts.Home;

/// <summary>Opens and closes one window, from the level on that the window is for.</summary>
public sealed class MenuButton : Behaviour
{
    private const double GlowTime = 3;

    public GButton Button = null!;
    public UISprite Icon = null!;
    public SceneObject Key = null!, Glow = null!;
    public UILabel KeyName = null!;

    private SystemOpenVO _row = null!;
    private bool _isOpen;
    private double _nextLook, _glowsUntil;

    /// <summary>Whether the hero is old enough for it.</summary>
    public bool IsOpen => Functions.IsOpen(_row);

    public void Show(SystemOpenVO row, string key)
    {
        (_row, Icon.spriteName, KeyName.text) = (row, row.ImageOne, key);
        Key.SetActive(key.Length > 0);
        RedDots.Mark(this, RedDots.Of((UIDefine)row.UIID), new Vector2(15, 15));
        Host.GetOrAddComponent<TooltipText>().Say = () =>
            TooltipText.Of(Global.GetLang(row.Name), key, _isOpen ? Global.GetLang(row.Description) : $"[{TextColour.Bad}]{Functions.WhyNot(row)}[-]");
        Button.OnClick = _ => WindowDock.Switch((UIDefine)row.UIID);
        Allow(IsOpen);
    }

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextLook))
            return;
        if (IsOpen != _isOpen)
        {
            Allow(!_isOpen);
            // Only what opens during play is new to the player.
            if (_isOpen)
            {
                _glowsUntil = GameTime.RealTime + GlowTime;
                Functions.TellNew(_row);
            }
        }
        Glow.SetActive(GameTime.RealTime < _glowsUntil);
    }

    /// <summary>A grey one can be clicked: it says from when on it opens. An occasion is absent until then, and comes in its colours.</summary>
    private void Allow(bool isOpen)
    {
        _isOpen = isOpen;
        Button.GetComponent<UISprite>()!.GrayScale = Icon.GrayScale = !isOpen && _row.PosType == Menu.InMenu;
    }
}
