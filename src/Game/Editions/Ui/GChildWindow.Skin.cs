namespace Dawnmere.Game;

// Sizes of the window frame, for scripts that draw one.
public partial class GChildWindow
{
    public double HeadLeft, HeadTop, HeadWidth, HeadHeight;
    public double HeadLeftCornerLeft, HeadLeftCornerTop, HeadLeftCornerWidth, HeadLeftCornerHeight;
    public double HeadCenterLeft, HeadCenterTop, HeadCenterWidth, HeadCenterHeight;
    public double HeadRightCornerLeft, HeadRightCornerTop, HeadRightCornerWidth, HeadRightCornerHeight;
    public double BodyLeft, BodyTop, BodyWidth, BodyHeight;
    public double LeftBorderWidth, LeftBorderHeight, RightBorderLeft, RightBorderWidth, RightBorderHeight;
    public double LeftCornerLeft, LeftCornerTop, LeftCornerWidth, LeftCornerHeight;
    public double BottomBorderLeft, BottomBorderTop, BottomBorderWidth, BottomBorderHeight;
    public double RightCornerLeft, RightCornerTop, RightCornerWidth, RightCornerHeight;
    public double CloseButtonLeft, CloseButtonTop, CloseButtonWidth, CloseButtonHeight;
    public string CloseButtonTip = "";
}
