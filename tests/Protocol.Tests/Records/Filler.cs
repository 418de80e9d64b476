/*
 * Creates records whose sent fields are filled, and finds the first field that a round trip has
 * changed. Both tasks walk through nested objects and ask SentFields which fields count, so a
 * field left out there is neither filled nor compared. Fill starts a counter that CreateValue
 * hands on by reference, which gives the same values in each run and different ones to
 * neighbouring numbers and texts.
 */
using System.Collections;
using System.Reflection;
using ProtoBuf;
using Vrel.Contract;

namespace Dawnmere.Protocol.Tests.Records;

/// <summary>Fills records with test values that differ from field to field, and compares records.</summary>
internal static class Filler
{
    /// <summary>Fields of messages that are never sent. Such fields of records have no field number.</summary>
    private static readonly string[] UnsentFields = ["Goodsid", "WakeUpTick", "isRemoveAnother", "IsShowShenShouAni"];

    /// <summary>
    /// A new field of a message counts unless its name is added to UnsentFields. A field of another
    /// record counts only with the ProtoMember attribute.
    /// </summary>
    public static IEnumerable<FieldInfo> SentFields(Type record) => record.GetFields().Where(field =>
        record.IsAssignableTo(typeof(IProtoBuffData)) ? !UnsentFields.Contains(field.Name)
            : field.IsDefined(typeof(ProtoMemberAttribute)));

    public static object Fill(Type record)
    {
        var next = 1;
        return CreateValue(record, ref next);
    }

    /// <summary>Returns the path to the first difference between the sent fields, or null if there is none.</summary>
    /// <param name="isReceived">Whether the other record was deserialized. Then its lists begin with the default entries of a new
    /// record.</param>
    public static string? FindDifference(object? expected, object? actual, bool isReceived, string path = "")
    {
        // Null differs from an empty list or text. The comparison is by reference, so it holds
        // only if both are null.
        if (expected is null || actual is null)
            return expected == actual ? null : $"{path}: {expected ?? "null"} became {actual ?? "null"}";
        if (expected is IProtoBuffData || expected.GetType().IsDefined(typeof(ProtoContractAttribute)))
        {
            var fresh = Activator.CreateInstance(expected.GetType());
            return SentFields(expected.GetType()).Select(field =>
            {
                var value = field.GetValue(actual);
                // Deserializing appends to a list that the constructor has filled. If a new record
                // starts with 2 entries and 2 were sent, 4 arrive and the first 2 are skipped.
                if (isReceived && field.GetValue(fresh) is IList { Count: > 0 } start && value is IList list)
                    value = list.Cast<object>().Skip(start.Count).ToList();
                return FindDifference(field.GetValue(expected), value, isReceived, $"{path}.{field.Name}");
            }).FirstOrDefault(difference => difference != null);
        }
        // Must come before the check for IEnumerable, because a dictionary is one too, but its
        // order does not matter.
        if (expected is IDictionary map)
        {
            var other = (IDictionary)actual;
            if (map.Count != other.Count) return $"{path}: {map.Count} entries became {other.Count}";
            // With equal counts it is enough to look up the expected keys. A missing key gives
            // null and is reported.
            return map.Keys.Cast<object>()
                .Select(key => FindDifference(map[key], other[key], isReceived, $"{path}[{key}]"))
                .FirstOrDefault(difference => difference != null);
        }
        if (expected is IEnumerable items and not string)
        {
            var others = ((IEnumerable)actual).Cast<object>().ToList();
            var list = items.Cast<object>().ToList();
            if (list.Count != others.Count) return $"{path}: {list.Count} items became {others.Count}";
            return list.Select((item, i) => FindDifference(item, others[i], isReceived, $"{path}[{i}]"))
                .FirstOrDefault(difference => difference != null);
        }
        // Needs the same type and the exact value, also for double.
        return expected.Equals(actual) ? null : $"{path}: {expected} became {actual}";
    }

    private static object CreateValue(Type type, ref int next)
    {
        var number = next++;
        if (type == typeof(string)) return $"第{number} text";
        if (type == typeof(bool)) return true;
        if (type == typeof(DateTime)) return new DateTime(2024, 2, 29).AddSeconds(number);
        // Lies outside 32 bits and is negative, so a value cut to an int is noticed.
        if (type == typeof(long)) return -(1L << 40) - number;
        if (type == typeof(double)) return number + 0.1;
        if (type.IsEnum) return Enum.GetValues(type).GetValue(number % Enum.GetValues(type).Length)!;
        // Gives 1 to 100, which fits into a byte and is never the zero that messages omit. The
        // types bool, long and double are primitive too, so they must be handled above.
        if (type.IsPrimitive) return Convert.ChangeType(number % 100 + 1, type);
        if (type.IsArray)
        {
            var array = Array.CreateInstance(type.GetElementType()!, 2);
            for (var i = 0; i < array.Length; i++) array.SetValue(CreateValue(type.GetElementType()!, ref next), i);
            return array;
        }

        var value = Activator.CreateInstance(type)!;
        if (type.IsGenericType)
        {
            // Add takes one argument for a list and two for a dictionary, whose keys must differ
            // or Add throws.
            var add = type.GetMethod("Add")!;
            for (var i = 0; i < 2; i++)
            {
                var arguments = new object[type.GetGenericArguments().Length];
                for (var a = 0; a < arguments.Length; a++)
                    arguments[a] = CreateValue(type.GetGenericArguments()[a], ref next);
                add.Invoke(value, arguments);
            }
            return value;
        }
        // Replaces lists that the constructor made. The recursion ends only if no record contains
        // its own type through sent fields.
        foreach (var field in SentFields(type)) field.SetValue(value, CreateValue(field.FieldType, ref next));
        return value;
    }
}
