namespace Dawnmere.Scripts.Notifications;

/// <summary>The edge of the screen breathes red while the hero has a tenth of his life left.</summary>
public sealed class LowLifePart : DefaultPanel
{
    private const int LowLifeDivisor = 10;
    private const double PulseSpeed = 3;

    public UISprite Edge = null!;

    /// <summary>Opens and closes it as the hero's life wants it.</summary>
    public static void UpdateVisibility()
    {
        var isLow = Global.Data.roleData is { LifeV: > 0 } role && role.LifeV * LowLifeDivisor <= role.MaxLifeV;
        if (isLow == UIManager.Instance.UIIsOpen(UIDefine.eRoleLowLifePart))
            return;
        if (isLow) UIManager.Instance.OpenUI(UIDefine.eRoleLowLifePart);
        else UIManager.Close(UIDefine.eRoleLowLifePart);
    }

    /// <summary>It is drawn once before its first step.</summary>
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
