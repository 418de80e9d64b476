namespace Dawnmere.Game;

/// <summary>Keeps the effects of a panel in their place among its widgets.</summary>
[Pending]
public partial class KyUIRendererPanel : Behaviour
{
    /// <summary>Shows the effects with a part of their own alpha.</summary>
    public void CloseRefreshApha(float alpha)
    {
    }
}
