namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What is attached to the sprite: effects by name, and other objects of the map.</remarks>
public partial class GSprite
{
    /// <summary>Name of the level-up effect. A new one may replace the old one; all other names must be free.</summary>
    private const string UpLevel = "UpLevel";

    private readonly Dictionary<string, SceneObject> _childGameObjects = [];
    private readonly Dictionary<string, IObject> _childrenObjectsDict = [];

    /// <summary>Attaches an object under a name, in place of the previous one.</summary>
    public void AddChild(string key, SceneObject child)
    {
        if (_childGameObjects.TryGetValue(key, out var old) && old != child) ManagedObject.RemoveObject(old);
        _childGameObjects[key] = child;
        // The object becomes visible together with the sprite.
        if (IsHidden) EngineUtils.SetActive(child, false);
    }

    public void RemoveChild(string name)
    {
        if (_childGameObjects.Remove(name, out var child)) ManagedObject.RemoveObject(child);
    }

    public void ShowAllChild() => SetChildrenActive(true);

    public void HideAllChild() => SetChildrenActive(false);

    public void RemoveAllChild()
    {
        // Copy the list, because the end of an effect may remove the effect from it.
        var children = _childGameObjects.Values.ToArray();
        _childGameObjects.Clear();
        foreach (var child in children) ManagedObject.RemoveObject(child);
    }

    public IObject? FindName(string name) => _childrenObjectsDict.GetValueOrDefault(name);

    /// <summary>Attaches an object of the map to the sprite.</summary>
    public void Add(IObject obj)
    {
        if (!TryAddObject(obj))
            return;
        obj.Parent = CurrTrans;
        obj.Tag = this;
    }

    /// <summary>Attaches an effect to a part of the model.</summary>
    public void Add(IObject? obj, string hangPoint)
    {
        if (obj is not GDecoration)
        {
            OBDebug.LogError("GSprite.Add 函数不能添加非GDecoration对象!");
            return;
        }
        if (!TryAddObject(obj))
            return;
        if (The3DGameObject.Exists())
        {
            if (FindPart(hangPoint) is not { } place)
            {
                _childrenObjectsDict.Remove(obj.Name);
                obj.Destroy();
                OBDebug.LogError(BodyObject.Exists() ? $"{BodyObject.Name} 上不存在挂点 {hangPoint} 加载失败" : $"不存在挂点 {hangPoint} 加载失败");
                return;
            }
            obj.Parent = place;
        }
        obj.Tag = this;
    }

    /// <summary>Removes an attached object and destroys it.</summary>
    public void Remove(IObject child)
    {
        if (!_childrenObjectsDict.Remove(child.Name))
            return;
        child.The3DGameObject.OrNull()?.GetComponentInChildren<ManagedObject>(includeInactive: true)?.Release();
        child.Destroy();
    }

    /// <summary>Removes and destroys the first attached object whose name contains a text, else the last one whose model does.</summary>
    public void Remove(string partOfName)
    {
        if (partOfName.Length == 0)
            return;
        IObject? found = null;
        foreach (var (name, child) in _childrenObjectsDict)
        {
            if (name.Contains(partOfName, StringComparison.Ordinal))
            {
                found = child;
                break;
            }
            if (child.The3DGameObject.OrNull() is { Transform.ChildCount: > 0 } model
                && model.Transform.GetChild(0).Host.Name.Contains(partOfName, StringComparison.Ordinal))
                found = child;
        }
        if (found == null)
            return;
        _childrenObjectsDict.Remove(found.Name);
        found.Destroy();
    }

    /// <summary>Attaches all objects to a new parent.</summary>
    public void SetParentAgain(Transform parent)
    {
        foreach (var child in _childrenObjectsDict.Values) (child.Parent, child.Tag) = (parent, this);
    }

    public void ClearAllNoParentChildrenObjects()
    {
        var children = _childrenObjectsDict.Values.ToArray();
        _childrenObjectsDict.Clear();
        foreach (var obj in children) obj.Destroy();
    }

    private bool TryAddObject(IObject obj)
    {
        if (obj.Name != UpLevel && _childrenObjectsDict.ContainsKey(obj.Name))
        {
            OBDebug.LogError("GSprite.Add 函数执行重复的对象添加!");
            return false;
        }
        _childrenObjectsDict[obj.Name] = obj;
        if (IsHidden) EngineUtils.SetActive(obj.The3DGameObject, false);
        return true;
    }

    private void SetChildrenActive(bool on)
    {
        foreach (var child in _childGameObjects.Values) EngineUtils.SetActive(child, on);
        foreach (var child in _childrenObjectsDict.Values) EngineUtils.SetActive(child.The3DGameObject, on);
    }
}
