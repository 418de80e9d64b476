namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What hangs on it: effects under names that their owners choose, and things of the map.</remarks>
public partial class GSprite
{
    /// <summary>The one name that a new thing may take from an old one.</summary>
    private const string UpLevel = "UpLevel";

    private readonly Dictionary<string, SceneObject> _childGameObjects = [];
    private readonly Dictionary<string, IObject> _childrenObjectsDict = [];

    /// <summary>Keeps an object under a name; one that had it goes.</summary>
    public void AddChild(string key, SceneObject thing)
    {
        if (_childGameObjects.TryGetValue(key, out var old) && old != thing) ManagedObject.RemoveObject(old);
        _childGameObjects[key] = thing;
        // It comes forward with its owner.
        if (IsHidden) EngineUtils.SetActive(thing, false);
    }

    public void RemoveChild(string name)
    {
        if (_childGameObjects.Remove(name, out var thing)) ManagedObject.RemoveObject(thing);
    }

    public void ShowAllChild() => SwitchChildren(true);

    public void HideAllChild() => SwitchChildren(false);

    public void RemoveAllChild()
    {
        // What ends an effect may take it off.
        var things = _childGameObjects.Values.ToArray();
        _childGameObjects.Clear();
        foreach (var thing in things) ManagedObject.RemoveObject(thing);
    }

    public IObject? FindName(string name) => _childrenObjectsDict.GetValueOrDefault(name);

    /// <summary>Hangs a thing of the map on it.</summary>
    public void Add(IObject obj)
    {
        if (!Keep(obj))
            return;
        obj.Parent = CurrTrans;
        obj.Tag = this;
    }

    /// <summary>Hangs an effect on a part of its model.</summary>
    public void Add(IObject? obj, string hangPoint)
    {
        if (obj is not GDecoration)
        {
            OBDebug.LogError("GSprite.Add 函数不能添加非GDecoration对象!");
            return;
        }
        if (!Keep(obj))
            return;
        if (The3DGameObject.Exists())
        {
            if (Part(hangPoint) is not { } place)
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

    /// <summary>Takes off a thing that hangs on it; the thing ends.</summary>
    public void Remove(IObject child)
    {
        if (!_childrenObjectsDict.Remove(child.Name))
            return;
        child.The3DGameObject.OrNull()?.GetComponentInChildren<ManagedObject>(includeInactive: true)?.Release();
        child.Destroy();
    }

    /// <summary>The same for the first whose name has a text in it, or else the last whose model has.</summary>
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
            if (child.The3DGameObject.OrNull() is { Transform.ChildCount: > 0 } model && model.Transform.GetChild(0).Host.Name.Contains(partOfName, StringComparison.Ordinal))
                found = child;
        }
        if (found == null)
            return;
        _childrenObjectsDict.Remove(found.Name);
        found.Destroy();
    }

    /// <summary>Hangs everything on the new model.</summary>
    public void SetParentAgain(Transform parent)
    {
        foreach (var child in _childrenObjectsDict.Values) (child.Parent, child.Tag) = (parent, this);
    }

    public void ClearAllNoParentChildrenObjects()
    {
        var things = _childrenObjectsDict.Values.ToArray();
        _childrenObjectsDict.Clear();
        foreach (var thing in things) thing.Destroy();
    }

    private bool Keep(IObject obj)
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

    private void SwitchChildren(bool on)
    {
        foreach (var thing in _childGameObjects.Values) EngineUtils.SetActive(thing, on);
        foreach (var child in _childrenObjectsDict.Values) EngineUtils.SetActive(child.The3DGameObject, on);
    }
}
