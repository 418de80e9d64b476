namespace Dawnmere.Game;

/// <summary>A tip whose background is as high as its text.</summary>
public class ShowTipsCtrl : UserControl
{
    public UILabel? AttribTxt;
    public UISprite? Bak;

    /// <summary>The margin above and below.</summary>
    public int pading = 10;

    public void Resize()
    {
        if (!AttribTxt.Exists() || !Bak.Exists())
            return;
        Bak.height = AttribTxt.height + 2 * pading;
        Bak.Refresh();
    }
}
