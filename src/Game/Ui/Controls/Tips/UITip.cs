using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The red dot of a button. It is visible while one of its notification types is active and unlocked.</summary>
public class UITip : BaseComponent
{
    /// <summary>The notification types that the dot shows.</summary>
    public int[]? Types;

    /// <summary>Depth of the dot among the widgets.</summary>
    public int Depth = 29;

    /// <summary>The dot. Null until it is loaded.</summary>
    public SceneObject? TipObj;

    [NotSerialized] public bool IsShow;

    public virtual void LoadTipObj()
    {
        TipObj = LoadSceneObject("Prefabs/UI/Common/UITip");
        if (!TipObj.Exists())
            return;
        EngineUtils.AddChild(Host, TipObj, takeOldTransform: false);
        SetDepth(Depth);
    }

    public void SetTipObjPosAndDepth(Vector3 pos, int depth)
    {
        if (!TipObj.Exists())
            LoadTipObj();
        if (!TipObj.Exists())
            return;
        TipObj.Transform.LocalPosition = pos;
        SetDepth(depth);
    }

    public void UpdateTypes() => SetTypes(Types);

    public virtual void SetTypes(int type) => SetTypes([type]);

    public virtual void SetTypes(int[]? types)
    {
        if (types == null)
            return;
        EngineUtils.SetActive(TipObj, false);
        UnregisterTypes();
        Types = types;
        foreach (var type in types)
            ActivityTipManager_Main.RegActivityTipItem(type, ActivityTipEventHandler);
    }

    public void ActivityTipEventHandler(int type, ActivityTipItem item)
    {
        IsShow = Types?.Any(static type => ActivityTipManager_Main.GetActivityTipItem(type) is { IsActive: true } &&
            ConfigActivityTipTypes.IsSystemOpen(type)) == true;
        EngineUtils.SetActive(TipObj, IsShow);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!TipObj.Exists())
            LoadTipObj();
        EngineUtils.SetActive(TipObj, false);
        SetTypes(Types);
    }

    protected override void OnDestroyed()
    {
        UnregisterTypes();
        base.OnDestroyed();
    }

    private void UnregisterTypes()
    {
        foreach (var type in Types ?? [])
            ActivityTipManager_Main.UnRegActivityTipItem(type, ActivityTipEventHandler);
        Types = null;
    }

    private void SetDepth(int depth)
    {
        if (TipObj!.GetComponentsInChildren<UISprite>(includeInactive: true) is [var sprite, ..])
            sprite.depth = depth;
    }
}
