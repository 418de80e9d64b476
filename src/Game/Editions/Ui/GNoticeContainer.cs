namespace Dawnmere.Game;

/// <summary>A place for notices that older screens know; it shows none.</summary>
public class GNoticeContainer : UserControl
{
    public void resetPosition(double pos)
    {
    }

    public void AddNotice(Canvas? canvas, string text, uint color)
    {
    }
}
