using System.Numerics;

namespace Dawnmere.Scripts.Windows;

/// <summary>Rows, cards or slots that are made like the first one and stand below and beside it.</summary>
public sealed class Repeater : Behaviour
{
    public SceneObject Template = null!;
    public int Columns = 1, Width, Height;

    private readonly List<SceneObject> _copies = [];
    private int _visibleCount;
    private bool _isChanged;

    /// <summary>What is shown now is another list: it begins with the first.</summary>
    public void ScrollToTop() => GetComponentInParent<UIScrollView>()?.ResetPosition();

    /// <summary>Makes what is missing and hides what is not needed.</summary>
    public List<T> Show<T>(int count) where T : Component
    {
        var start = Template.Transform.LocalPosition;
        while (_copies.Count < count)
        {
            var next = _copies.Count == 0 ? Template : UITools.AddChild(Host, Template);
            next.Transform.LocalPosition = start + new Vector3(_copies.Count % Columns * Width, -(_copies.Count / Columns) * Height, 0);
            _copies.Add(next);
        }
        Template.SetActive(count > 0);
        for (var i = 0; i < _copies.Count; i++) _copies[i].SetActive(i < count);
        _isChanged = _isChanged || count != _visibleCount;
        _visibleCount = count;
        return [.. _copies.Take(count).Select(static thing => thing.GetComponent<T>()!)];
    }

    /// <summary>Once the owner has written them and put them into their places.</summary>
    protected override void OnLateUpdate()
    {
        if (!_isChanged)
            return;
        _isChanged = false;
        GetComponentInParent<UIScrollView>()?.OnContentResized();
    }
}
