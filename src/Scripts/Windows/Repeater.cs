using System.Numerics;

namespace Dawnmere.Scripts.Windows;

/// <summary>Rows, cards or slots that are made like the first one and stand below and beside it.</summary>
public sealed class Repeater : Behaviour
{
    public SceneObject First = null!;
    public int Columns = 1, Width, Height;

    private readonly List<SceneObject> _all = [];
    private int _shown;
    private bool _isChanged;

    /// <summary>What is shown now is another list: it begins with the first.</summary>
    public void ShowFirst() => GetComponentInParent<UIScrollView>()?.ResetPosition();

    /// <summary>Makes what is missing and hides what is not needed.</summary>
    public List<T> Show<T>(int count) where T : Component
    {
        var start = First.Transform.LocalPosition;
        while (_all.Count < count)
        {
            var next = _all.Count == 0 ? First : UITools.AddChild(Host, First);
            next.Transform.LocalPosition = start + new Vector3(_all.Count % Columns * Width, -(_all.Count / Columns) * Height, 0);
            _all.Add(next);
        }
        First.SetActive(count > 0);
        for (var i = 0; i < _all.Count; i++) _all[i].SetActive(i < count);
        _isChanged = _isChanged || count != _shown;
        _shown = count;
        return [.. _all.Take(count).Select(static thing => thing.GetComponent<T>()!)];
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
