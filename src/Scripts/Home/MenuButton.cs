using System.Numerics;
using Dawnmere.Scripts.Tutorials;

namespace Dawnmere.Scripts.Home;

/// <summary>Opens or closes a window. Locked until the hero reaches the level for it.</summary>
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

    /// <summary>Whether the hero has the level for the window.</summary>
    public bool IsUnlocked => Functions.IsOpen(_row);

    public void Show(SystemOpenVO row, string key)
    {
        _row = row;
        Icon.spriteName = row.ImageOne;
        KeyName.text = key;
        KeyPlate.SetActive(key.Length > 0);
        RedDots.Attach(this, RedDots.DotOf((UIDefine)row.UIID), new Vector2(15, 15));
        Host.GetOrAddComponent<TooltipText>().GetText = () =>
            TooltipText.Format(Global.GetLang(row.Name), key, _wasUnlocked
                ? Global.GetLang(row.Description) : $"[{TextColour.Bad}]{Functions.LockReasonOf(row)}[-]");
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
            // It was locked until now.
            if (_wasUnlocked)
            {
                _glowEnd = GameTime.RealTime + GlowTime;
                Functions.AnnounceUnlock(_row);
            }
        }
        Glow.SetActive(GameTime.RealTime < _glowEnd);
    }

    /// <summary>In the main menu a locked button is grey, but can be clicked to see when it unlocks. Other menus hide locked
    /// buttons.</summary>
    private void SetUnlocked(bool isUnlocked)
    {
        _wasUnlocked = isUnlocked;
        Button.GetComponent<UISprite>()!.GrayScale = Icon.GrayScale = !isUnlocked && _row.PosType == Menu.MainMenu;
    }
}
