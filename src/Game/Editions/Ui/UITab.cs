namespace Dawnmere.Game;

/// <summary>A tab bar made of the buttons below its object. The button of the current tab is highlighted.</summary>
public class UITab : Behaviour
{
    public delegate void TabClickHandler(SceneObject? sender, int index);

    /// <summary>The buttons, identified by their <see cref="GButton.TagIndex"/>.</summary>
    [NotSerialized] public GButton[] tabBtns = [];

    /// <summary>Label colours of the current tab and of the others.</summary>
    public Color m_HotTextColor = Color.White, m_NorMalTextColor = new(0, 1, 1);

    /// <summary>Sprites of the other tabs and of the current one. An empty name changes nothing.</summary>
    public string NormalImage = "", SelectedImage = "";
    public bool m_bIsSetTextColor;

    /// <summary>Whether the label of the current tab has no shadow.</summary>
    public bool m_btnEffectStyle = true;

    /// <summary>Called before a click selects another tab. Returning false keeps the current one.</summary>
    [NotSerialized] public DPSelectedItemBoolEventHandler? PreChangeTabCallback;

    private int _TabIndex = -1;

    /// <summary>Raised when a tab is selected, even if it already was.</summary>
    public event TabClickHandler? TabClick;

    public int TabIndex { get => _TabIndex; set => SetTab(value); }

    public GButton? this[int index] => Array.Find(tabBtns, button => button.TagIndex == index);

    public void InitEvent()
    {
        foreach (var button in tabBtns)
            button.MouseLeftButtonUp = SetTab;
    }

    /// <summary>Handles a click on a tab.</summary>
    public void SetTab(object? sender, MouseEvent e)
    {
        if ((sender as SceneObject).OrNull()?.GetComponent<GButton>() is not { } button)
        {
            OBDebug.Log("btn为null");
            return;
        }
        if (PreChangeTabCallback?.Invoke(sender, new DPSelectedItemEventArgs { ID = button.TagIndex }) != false)
            SetTab(button.TagIndex);
    }

    public void SetTab(int index)
    {
        if (tabBtns.Length == 0) _TabIndex = index;
        SetTabBtn(tabBtns, index);
        TabClick?.Invoke(null, index);
    }

    public void SetTabBtn(GButton[]? buttons, int index)
    {
        foreach (var button in buttons ?? [])
        {
            var isCurrent = button.TagIndex == index;
            if (isCurrent)
                _TabIndex = index;
            button.Pressed = isCurrent;
            if (m_bIsSetTextColor && button.GetComponentInChildren<UILabel>(includeInactive: true) is { } label)
            {
                label.color = isCurrent ? m_HotTextColor : m_NorMalTextColor;
                if (m_btnEffectStyle || !isCurrent)
                    label.effectStyle = UITextEffect.None;
            }
            var image = isCurrent ? SelectedImage : NormalImage;
            if (image.Length > 0) button.normalSprite = button.hoverSprite = image;
            button.Refresh();
        }
    }

    protected override void OnCreated()
    {
        tabBtns = [.. Host.GetComponentsInChildren<GButton>()];
        InitEvent();
        // The tab can have changed while the bar was hidden.
        if (_TabIndex >= 0) SetTabBtn(tabBtns, _TabIndex);
    }
}
