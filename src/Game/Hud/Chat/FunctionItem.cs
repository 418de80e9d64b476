namespace Dawnmere.Game;

/// <summary>A clickable text in a menu.</summary>
public class FunctionItem : Behaviour
{
    public delegate void Click();

    public Click? OnClick;
    public UILabel lbl_content = null!;

    /// <summary>Highlight, visible while the pointer is over the text.</summary>
    public UISprite spr_select = null!;

    protected override void OnStarted()
    {
        var pointer = UIEventListener.Get(Host);
        pointer.onHover += (_, isOver) => spr_select.Host.SetActive(isOver);
        pointer.onClick += _ => OnClick?.Invoke();
    }

    protected override void OnDisabled() => spr_select.Host.SetActive(false);
}
