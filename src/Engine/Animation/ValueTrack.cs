using System.Numerics;
using System.Reflection;

namespace Dawnmere.Engine;

/// <summary>One number of an object that changes over the time of a clip. The object is named by its path below the player.
/// The value is "x", "y", "z", "turn" or "scale" of its place, or a number or switch of one of its components:
/// "UIWidget.alpha".</summary>
public sealed record ValueTrack(string Object, string Value, Curve Curve)
{
    private const BindingFlags MemberFlags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>What writes the number, or null, with a line in the log, where there is no such object or value.</summary>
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
            EngineLog.Error($"a clip moves \"{Value}\" of \"{Object}\", which {player.Name} does not have");
        return write;
    }

    private Action<float>? BindMember(SceneObject thing)
    {
        var dot = Value.IndexOf('.');
        if (dot < 0 || ComponentTypes.Find(Value[..dot]) is not { } type || thing.GetComponent(type) is not { } component)
            return null;
        var name = Value[(dot + 1)..];
        for (var at = component.GetType(); at != null; at = at.BaseType)
        {
            if (at.GetProperty(name, MemberFlags)?.SetMethod is { } set)
                return set.GetParameters()[0].ParameterType == typeof(float) ? set.CreateDelegate<Action<float>>(component)
                    : set.GetParameters()[0].ParameterType == typeof(bool) && set.CreateDelegate<Action<bool>>(component) is { } turn ? value => turn(value >= 0.5f)
                    : null;
            if (at.GetField(name, MemberFlags) is { } field)
                return field.FieldType == typeof(float) ? value => field.SetValue(component, value)
                    : field.FieldType == typeof(bool) ? value => field.SetValue(component, value >= 0.5f)
                    : null;
        }
        return null;
    }
}
