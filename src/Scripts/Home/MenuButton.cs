using System.Numerics;
using Dawnmere.Scripts.Tutorials;

namespace Dawnmere.Scripts.Home;

/// <summary>Opens and closes one window, from the level on that the window is for.</summary>
public sealed class MenuButton : Behaviour
{
    private const double GlowTime = 3;

    public GButton Button = null!;
    public UISprite Icon = null!;
    public SceneObject KeyPlate = null!, Glow = null!;
    public UILabel KeyName = null!;

    private SystemOpenVO _row = null!;
    private bool _wasUnlocked;
    private double _nextUpdate, _glowEnd;

    /// <summary>Whether the hero is old enough for it.</summary>
    public bool IsUnlocked => Functions.IsOpen(_row);

    public void Show(SystemOpenVO row, string key)
    {
        (_row, Icon.spriteName, KeyName.text) = (row, row.ImageOne, key);
        KeyPlate.SetActive(key.Length > 0);
        RedDots.Attach(this, RedDots.DotOf((UIDefine)row.UIID), new Vector2(15, 15));
        Host.GetOrAddComponent<TooltipText>().GetText = () =>
            TooltipText.Format(Global.GetLang(row.Name), key, _wasUnlocked ? Global.GetLang(row.Description) : $"[{TextColour.Bad}]{Functions.LockReasonOf(row)}[-]");
        Button.OnClick = _ => WindowDock.Toggle((UIDefine)row.UIID);
        SetUnlocked(IsUnlocked);
    }

    protected override void OnUpdate()
    {
        if (!UpdateThrottle.IsDue(ref _nextUpdate))
            return;
        if (IsUnlocked != _wasUnlocked)
        {
            SetUnlocked(!_wasUnlocked);
            // Only what opens during play is new to the player.
            if (_wasUnlocked)
            {
                _glowEnd = GameTime.RealTime + GlowTime;
                Functions.AnnounceUnlock(_row);
            }
        }
        Glow.SetActive(GameTime.RealTime < _glowEnd);
    }

    /// <summary>A grey one can be clicked: it says from when on it opens. An occasion is absent until then, and comes in its colours.</summary>
    private void SetUnlocked(bool isOpen)
    {
        _wasUnlocked = isOpen;
        Button.GetComponent<UISprite>()!.GrayScale = Icon.GrayScale = !isOpen && _row.PosType == Menu.MainMenu;
    }
}
