/*
 * Selects by reflection the instance fields that take part in serialization: public ones or those
 * with SerializedAttribute, if their type can be stored. For types from the assembly in
 * hotMgr.appdomain, inherited fields are left out. Fields are grouped by declaring class and
 * sorted by metadata token, so the result does not depend on the order that reflection returns.
 */
using System.Reflection;
using XIL.IL;

namespace XIL;

/// <summary>Finds the fields of a script object that are serialized.</summary>
internal static class ScriptFields
{
    private const BindingFlags InstanceMembers = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>In the order of their declaration.</summary>
    public static FieldInfo[] GetStoredFields(Type type) => Help.isListType(type) ? [] :
        [.. type.GetFields(type.Assembly == hotMgr.appdomain ? InstanceMembers | BindingFlags.DeclaredOnly : InstanceMembers)
            .Where(static field => (field.IsPublic || field.IsDefined(typeof(SerializedAttribute))) && IsStored(field.FieldType))
            .GroupBy(static field => field.DeclaringType).SelectMany(static own => own.OrderBy(static field => field.MetadataToken))];

    private static bool IsStored(Type type)
    {
        // Without this test, a delegate type marked as serializable would pass below.
        if (type.IsSubclassOf(typeof(Delegate)))
            return false;
        var item = type.IsArray ? type.GetElementType()! : Help.isListType(type) ? Help.GetElementByList(type) : null;
        // Allows one level of collection: an array or list of simple items can pass, but int[][]
        // and List<int[]> are rejected.
        return item == null ? IsSimpleType(type) : !item.IsArray && !Help.isListType(item) && IsSimpleType(item);
    }

    /// <summary>
    /// The attribute must be on the type itself. A subclass does not get it from its base class.
    /// </summary>
    private static bool IsSimpleType(Type type) =>
        Help.IsBaseType(type) || typeof(EngineObject).IsAssignableFrom(type)
            || type.IsDefined(typeof(SerializableAttribute), inherit: false);
}
