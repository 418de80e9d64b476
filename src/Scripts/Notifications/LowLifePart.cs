namespace Dawnmere.Scripts.Notifications;

/// <summary>Red pulsing edge of the screen while the hero has 10 % of his health or less.</summary>
public sealed class LowLifePart : DefaultPanel
{
    private const int LowLifeDivisor = 10;
    private const double PulseSpeed = 3;

    public UISprite Edge = null!;

    /// <summary>Opens or closes the warning according to the hero's health.</summary>
    public static void UpdateVisibility()
    {
        var isLow = Global.Data.roleData is { LifeV: > 0 } role && role.LifeV * LowLifeDivisor <= role.MaxLifeV;
        if (isLow == UIManager.Instance.UIIsOpen(UIDefine.eRoleLowLifePart))
            return;
        if (isLow) UIManager.Instance.OpenUI(UIDefine.eRoleLowLifePart);
        else UIManager.Close(UIDefine.eRoleLowLifePart);
    }

    // Begin invisible, because the first frame is drawn before the first update.
    public override void OnEnter(object?[] args) => Edge.alpha = 0;

    public override void OpenSound()
    {
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var size = UIManager.Instance.mUISize;
        if (Edge.width != (int)size.X + 2 || Edge.height != (int)size.Y + 2) Edge.Resize((int)size.X + 2, (int)size.Y + 2);
        Edge.alpha = 0.62f + 0.28f * (float)Math.Sin(GameTime.RealTime * PulseSpeed);
    }
}
