using System.Collections.Concurrent;
using System.Reflection;

namespace Dawnmere.Engine;

/// <summary>The fields of a class that templates fill and copies take over: public ones and those marked <see cref="BoundAttribute"/>.</summary>
internal static class BoundFields
{
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> Known = new();

    public static FieldInfo[] Of(Type type) => Known.GetOrAdd(type, static type =>
    {
        var fields = new List<FieldInfo>();
        for (var at = type; at != null && at != typeof(object); at = at.BaseType)
            foreach (var field in at.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic |
                BindingFlags.DeclaredOnly))
                if (!field.IsInitOnly && !typeof(Delegate).IsAssignableFrom(field.FieldType) &&
                    (field.IsPublic && !field.IsDefined(typeof(NotBoundAttribute)) || field.IsDefined(typeof(BoundAttribute))))
                    fields.Add(field);
        return [.. fields];
    });
}
