using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Page indicator for a list: one mark per page, with the current one highlighted. A click on a mark opens its page.</summary>
public class GScrollBarPageList : UIScrollBar
{
    public enum GScrollType { Hide, PageRadio }

    public GScrollType ScrollType = GScrollType.PageRadio;

    /// <summary>Size of one mark's cell.</summary>
    public Vector3 ItemSize = new(24, 24, 0);

    /// <summary>Template for the marks, and the mark for the current page.</summary>
    public UISprite? background, foreground;

    private readonly List<UISprite> _marks = [];
    private bool _isShown, _isTurningPage;
    private int _page;

    [field: Serialized] public int ItemPerPage { get; set { field = Math.Max(1, value); Resize(); } } = 3;

    [field: Serialized] public int ItemCount { get; set { field = value; Resize(); } }

    /// <summary>Number of pages. By default it follows from the number of items.</summary>
    public int PageCount { get; set { field = Math.Max(1, value); ShowMarks(); } } = 1;

    /// <summary>Centre of the marks.</summary>
    public Vector3 LocalLocation { set => Transform.LocalPosition = value; }

    /// <summary>The current page. Setting it scrolls the list. The last page is always full.</summary>
    public int Page
    {
        get => _page;
        set
        {
            _page = value;
            _isTurningPage = true;
            var before = ItemCount - (PageCount - value) * ItemPerPage;
            this.value = ItemPerPage < ItemCount ? Math.Clamp((float)before / (ItemCount - ItemPerPage), 0, 1) : 0;
            ForceUpdate();
            _isTurningPage = false;
        }
    }

    /// <summary>Scroll position of the list. Setting it selects the nearest page.</summary>
    public float scrollValue
    {
        get => value;
        set => Page = (int)MathF.Round(Math.Clamp(value, 0, 1) * (PageCount - 1));
    }

    public bool IsEnabled { set => EngineUtils.EnableCollider(Host, value); }

    public void GotoPage(int page) => Page = Math.Clamp(page, 0, PageCount - 1);

    public void Resize() => PageCount = (ItemCount - 1) / ItemPerPage + 1;

    public override void ForceUpdate()
    {
        // The player dragged the list.
        if (!_isTurningPage && ItemPerPage < ItemCount)
            _page = value <= 0 ? 0 : (int)MathF.Round(PageCount - (ItemCount - value * (ItemCount - ItemPerPage)) / ItemPerPage);
        if (!foreground.Exists())
            return;
        foreground.Host.SetActive(PageCount > 1 && ScrollType == GScrollType.PageRadio);
        foreground.Transform.LocalPosition = PlaceOf(Math.Clamp(Page, 0, PageCount - 1));
    }

    public override void OnPress(bool pressed)
    {
        if (pressed)
            FollowPointer();
    }

    protected override void FollowPointer() => GotoPage((int)(PointerPosition() * PageCount));

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _isShown = true;
        Resize();
    }

    private void ShowMarks()
    {
        barSize = 1f / PageCount;
        if (Page >= PageCount)
            GotoPage(Page);
        if (!_isShown || !background.Exists())
            return;
        for (var i = _marks.Count; i < PageCount; i++)
            _marks.Add(UITools.AddChild(Host, background.Host).GetComponent<UISprite>()!);
        for (var i = 0; i < _marks.Count; i++)
        {
            _marks[i].Host.SetActive(i < PageCount && PageCount > 1 && ScrollType == GScrollType.PageRadio);
            _marks[i].Transform.LocalPosition = PlaceOf(i);
        }
        background.Host.SetActive(false);
        backgroundWidget.OrNull()?.Resize((int)ItemSize.X * PageCount, (int)ItemSize.Y);
        GotoPage(Page);
    }

    private Vector3 PlaceOf(int page) => new((page - (PageCount - 1) / 2f) * ItemSize.X, 0, 0);
}
