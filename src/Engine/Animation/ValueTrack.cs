using System.Numerics;
using System.Reflection;

namespace Dawnmere.Engine;

/// <summary>Animates one number of an object. `Object` is its path below the object with the <see cref="ClipPlayer"/>. `Value` is "x", "y",
/// "z", "turn" or "scale", or a float or bool of a component, such as "UIWidget.alpha".</summary>
public sealed record ValueTrack(string Object, string Value, Curve Curve)
{
    private const BindingFlags MemberFlags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>Returns a function that sets the value. Returns null, and logs an error, if there is no such object or value.</summary>
    internal Action<float>? Bind(SceneObject player)
    {
        var place = Object.Length == 0 ? player.Transform : player.Transform.Find(Object);
        var write = place == null ? null : Value switch
        {
            "x" => value => place.LocalPosition = place.LocalPosition with { X = value },
            "y" => value => place.LocalPosition = place.LocalPosition with { Y = value },
            "z" => value => place.LocalPosition = place.LocalPosition with { Z = value },
            "turn" => value => place.LocalEulerAngles = new Vector3(0, 0, value),
            "scale" => value => place.LocalScale = new Vector3(value),
            _ => BindMember(place.Host),
        };
        if (write == null)
            EngineLog.Error($"a clip changes \"{Value}\" of \"{Object}\", which does not exist in {player.Name}");
        return write;
    }

    private Action<float>? BindMember(SceneObject sceneObject)
    {
        var dot = Value.IndexOf('.');
        if (dot < 0 || ComponentTypes.Find(Value[..dot]) is not { } type || sceneObject.GetComponent(type) is not { } component)
            return null;
        var name = Value[(dot + 1)..];
        for (var current = component.GetType(); current != null; current = current.BaseType)
        {
            if (current.GetProperty(name, MemberFlags)?.SetMethod is { } setter)
                return BindProperty(component, setter);
            if (current.GetField(name, MemberFlags) is { } field)
                return BindField(component, field);
        }
        return null;
    }

    private static Action<float>? BindProperty(Component component, MethodInfo setter)
    {
        var type = setter.GetParameters()[0].ParameterType;
        if (type == typeof(float))
            return setter.CreateDelegate<Action<float>>(component);
        if (type != typeof(bool))
            return null;
        var set = setter.CreateDelegate<Action<bool>>(component);
        return value => set(value >= 0.5f);
    }

    private static Action<float>? BindField(Component component, FieldInfo field)
    {
        if (field.FieldType == typeof(float))
            return value => field.SetValue(component, value);
        if (field.FieldType == typeof(bool))
            return value => field.SetValue(component, value >= 0.5f);
        return null;
    }
}
