namespace Dawnmere.Game;

/// <summary>A container for notices in older windows. It shows nothing.</summary>
public class GNoticeContainer : UserControl
{
    public void resetPosition(double pos)
    {
    }

    public void AddNotice(Canvas? canvas, string text, uint color)
    {
    }
}
