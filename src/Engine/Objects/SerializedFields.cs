using System.Collections.Concurrent;
using System.Reflection;

namespace Dawnmere.Engine;

/// <summary>The fields of a class that copies take over: what a template can write, and what is marked for it. Everything else a copy makes for itself.</summary>
internal static class SerializedFields
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Known = new();

    public static FieldInfo[] Of(Type type) => Known.GetOrAdd(type, static type =>
    {
        var fields = new List<FieldInfo>();
        for (var at = type; at != null && at != typeof(object); at = at.BaseType)
            foreach (var field in at.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic |
                BindingFlags.DeclaredOnly))
                if (!field.IsInitOnly && (field.IsDefined(typeof(SerializedAttribute)) ||
                    field.IsPublic && !field.IsDefined(typeof(NotSerializedAttribute)) && IsWritten(field.FieldType)))
                    fields.Add(field);
        return [.. fields];
    });

    /// <summary>Plain values, texts, curves, engine objects and records that are marked for it, alone or in lists.</summary>
    private static bool IsWritten(Type type) =>
        type.IsValueType || type.IsInterface || type == typeof(string) || type == typeof(Curve) ||
        typeof(EngineObject).IsAssignableFrom(type) || type.IsDefined(typeof(SerializableRecordAttribute), inherit: true) ||
        ItemType(type) is { } item && IsWritten(item);

    /// <summary>What a list or array holds, null for anything else.</summary>
    public static Type? ItemType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
        : null;
}
