namespace Dawnmere.Game;

/// <summary>A tooltip whose background follows the height of its text.</summary>
public class ShowTipsCtrl : UserControl
{
    public UILabel? AttribTxt;
    public UISprite? Bak;

    /// <summary>Margin above and below the text.</summary>
    public int pading = 10;

    public void Resize()
    {
        if (!AttribTxt.Exists() || !Bak.Exists())
            return;
        Bak.height = AttribTxt.height + 2 * pading;
        Bak.Refresh();
    }
}
