using System.Collections;

namespace Dawnmere.Engine;

/// <summary>Copies object trees with all serialized fields. References within the tree point into the copy.</summary>
internal static class Cloner
{
    /// <summary>Returns a copy that is not yet in the scene.</summary>
    public static SceneObject CopyPrototype(SceneObject original)
    {
        var twins = new Dictionary<EngineObject, EngineObject>();
        var copy = CopyTree(original, null, twins);
        foreach (var (from, to) in twins)
            if (from is Component and not Engine.Transform)
                CopyFields(from, to, twins);
        return copy;
    }

    public static SceneObject Instantiate(SceneObject original, SceneObject? parent, string? name = null)
    {
        var copy = CopyPrototype(original);
        copy.Name = name ?? original.Name + "(Clone)";
        if (parent.Exists())
        {
            copy.Transform.SetParent(parent.Transform, keepWorld: false);
            copy.IsPrototype = false;
        }
        else
        {
            copy.IsPrototype = false;
            World.AddRoot(copy);
        }
        if (copy.ActiveInHierarchy)
            LifeCycle.RefreshActive(copy, was: false);
        return copy;
    }

    private static SceneObject CopyTree(SceneObject from, Transform? parent, Dictionary<EngineObject, EngineObject> twins)
    {
        var to = new SceneObject(from.Name, prototype: true) { Layer = from.Layer, Tag = from.Tag };
        to.SetActiveQuietly(from.ActiveSelf);
        to.Transform.SetLocal(from.Transform.LocalPosition, from.Transform.LocalRotation, from.Transform.LocalScale);
        twins[from] = to;
        twins[from.Transform] = to.Transform;
        if (parent != null)
            to.Transform.SetParent(parent, keepWorld: false);
        foreach (var component in from.Components)
            if (component is not Engine.Transform && !component.IsDestroyed)
            {
                var twin = (Component)Activator.CreateInstance(component.GetType(), nonPublic: true)!;
                twins[component] = twin;
                to.AddComponent(twin);
            }
        foreach (var child in from.Transform.ChildList)
            if (!child.IsDestroyed)
                CopyTree(child.Host, to.Transform, twins);
        // The root remains a prototype until all fields are copied, so that no component starts half-initialised.
        to.IsPrototype = parent == null;
        return to;
    }

    private static void CopyFields(object from, object to, Dictionary<EngineObject, EngineObject> twins)
    {
        foreach (var field in SerializedFields.Of(from.GetType()))
        {
            var value = field.GetValue(from);
            // An object behind an interface may belong to this component alone, so it is not shared.
            if (!field.FieldType.IsInterface || value is EngineObject)
                field.SetValue(to, CopyValue(value, twins));
        }
    }

    private static object? CopyValue(object? value, Dictionary<EngineObject, EngineObject> twins)
    {
        switch (value)
        {
            case null or string:
                return value;
            case EngineObject inner:
                return twins.GetValueOrDefault(inner, inner);
            case Array array when !array.GetType().GetElementType()!.IsPrimitive:
                var copy = (Array)array.Clone();
                if (array.Rank == 1)
                    for (var i = 0; i < copy.Length; i++)
                        copy.SetValue(CopyValue(copy.GetValue(i), twins), i);
                return copy;
            case Array array:
                return array.Clone();
            case IList list:
                var items = (IList)Activator.CreateInstance(list.GetType(), list.Count)!;
                foreach (var item in list)
                    items.Add(CopyValue(item, twins));
                return items;
        }
        if (!value.GetType().IsDefined(typeof(SerializableRecordAttribute), inherit: true))
            return value;
        var record = Activator.CreateInstance(value.GetType(), nonPublic: true)!;
        CopyFields(value, record, twins);
        return record;
    }
}
