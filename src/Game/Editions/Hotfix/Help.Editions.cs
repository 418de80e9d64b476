/*
 * Answers questions about types for the field serializers and returns the serialized fields kept
 * in the entry that GetOrCreate supplies for a type.
 */
using System.Reflection;

namespace XIL.IL;

public static partial class Help
{
    public static bool IsBaseType(Type type) => BaseTypes.Contains(type);

    /// <summary>
    /// True only for real subclasses: a type is not its own subclass, and interfaces do not count.
    /// </summary>
    public static bool isType(Type type, Type parent) => type.IsSubclassOf(parent);

    /// <summary>
    /// Matches List&lt;int&gt; but not a class derived from it.
    /// </summary>
    public static bool isListType(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);

    public static Type GetElementByList(FieldInfo field) => GetElementByList(field.FieldType);

    public static Type GetElementByList(Type type) => type.GetGenericArguments()[0];

    public static FieldInfo[] GetSerializeField(Type type) => GetOrCreate(type).serializes;

    public static FieldInfo[] GetSerializeField(object instance) => GetSerializeField(instance.GetType());
}
