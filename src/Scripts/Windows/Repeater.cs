using System.Numerics;

namespace Dawnmere.Scripts.Windows;

/// <summary>Shows copies of a template in rows and columns.</summary>
public sealed class Repeater : Behaviour
{
    public SceneObject Template = null!;
    public int Columns = 1, Width, Height;

    private readonly List<SceneObject> _copies = [];
    private int _visibleCount;
    private bool _isChanged;

    /// <summary>Scrolls to the beginning. Call it when a different list is shown.</summary>
    public void ScrollToTop() => GetComponentInParent<UIScrollView>()?.ResetPosition();

    /// <summary>Shows `count` copies and returns their components. Creates missing copies and hides the others.</summary>
    public List<T> Show<T>(int count) where T : Component
    {
        var start = Template.Transform.LocalPosition;
        while (_copies.Count < count)
        {
            var copy = _copies.Count == 0 ? Template : UITools.AddChild(Host, Template);
            copy.Transform.LocalPosition = start + new Vector3(_copies.Count % Columns * Width, -(_copies.Count / Columns) * Height, 0);
            _copies.Add(copy);
        }
        Template.SetActive(count > 0);
        for (var i = 0; i < _copies.Count; i++) _copies[i].SetActive(i < count);
        _isChanged = _isChanged || count != _visibleCount;
        _visibleCount = count;
        return [.. _copies.Take(count).Select(static item => item.GetComponent<T>()!)];
    }

    /// <summary>Updates the scroll view after the owner has filled the copies.</summary>
    protected override void OnLateUpdate()
    {
        if (!_isChanged)
            return;
        _isChanged = false;
        GetComponentInParent<UIScrollView>()?.OnContentResized();
    }
}
