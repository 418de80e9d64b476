using System.Collections.Concurrent;
using System.Reflection;

namespace Dawnmere.Engine;

/// <summary>Finds the serialized fields of a class: those that templates can set and copies take over.</summary>
internal static class SerializedFields
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Known = new();

    public static FieldInfo[] Of(Type type) => Known.GetOrAdd(type, static type =>
    {
        var fields = new List<FieldInfo>();
        for (var current = type; current != null && current != typeof(object); current = current.BaseType)
            foreach (var field in current.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic |
                BindingFlags.DeclaredOnly))
                if (!field.IsInitOnly && (field.IsDefined(typeof(SerializedAttribute)) ||
                    field.IsPublic && !field.IsDefined(typeof(NotSerializedAttribute)) && IsWritten(field.FieldType)))
                    fields.Add(field);
        return [.. fields];
    });

    /// <summary>Whether fields of this type are serialized: value types, interfaces, strings, curves, engine objects, serializable records,
    /// and lists of these.</summary>
    private static bool IsWritten(Type type) =>
        type.IsValueType || type.IsInterface || type == typeof(string) || type == typeof(Curve) ||
        typeof(EngineObject).IsAssignableFrom(type) || type.IsDefined(typeof(SerializableRecordAttribute), inherit: true) ||
        ItemType(type) is { } item && IsWritten(item);

    /// <summary>Returns the item type of a list or array, or null for other types.</summary>
    public static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
        : null;
}
