using System.Collections;
using System.Reflection;
using ProtoBuf;
using Vrel.Contract;

namespace Dawnmere.Protocol.Tests.Records;

/// <summary>Fills records with values that differ from field to field, and tells where two of them differ.</summary>
internal static class Filler
{
    /// <summary>Fields of messages that only the client keeps; those of records have no number.</summary>
    private static readonly string[] KeptFields = ["Goodsid", "WakeUpTick", "isRemoveAnother", "IsShowShenShouAni"];

    public static IEnumerable<FieldInfo> SentFields(Type record) => record.GetFields().Where(field =>
        record.IsAssignableTo(typeof(IProtoBuffData)) ? !KeptFields.Contains(field.Name)
            : field.IsDefined(typeof(ProtoMemberAttribute)));

    public static object Fill(Type record)
    {
        var next = 1;
        return Value(record, ref next);
    }

    /// <summary>The path to the first difference in what is sent, or null when there is none.</summary>
    /// <param name="received">Whether the other record was received: then its lists start with what a new record
    /// holds already.</param>
    public static string? Difference(object? expected, object? actual, bool received, string path = "")
    {
        if (expected is null || actual is null)
            return expected == actual ? null : $"{path}: {expected ?? "null"} became {actual ?? "null"}";
        if (expected is IProtoBuffData || expected.GetType().IsDefined(typeof(ProtoContractAttribute)))
        {
            var fresh = Activator.CreateInstance(expected.GetType());
            return SentFields(expected.GetType()).Select(field =>
            {
                var value = field.GetValue(actual);
                if (received && field.GetValue(fresh) is IList { Count: > 0 } start && value is IList list)
                    value = list.Cast<object>().Skip(start.Count).ToList();
                return Difference(field.GetValue(expected), value, received, $"{path}.{field.Name}");
            }).FirstOrDefault(difference => difference != null);
        }
        if (expected is IDictionary map)
        {
            var other = (IDictionary)actual;
            if (map.Count != other.Count) return $"{path}: {map.Count} entries became {other.Count}";
            return map.Keys.Cast<object>()
                .Select(key => Difference(map[key], other[key], received, $"{path}[{key}]"))
                .FirstOrDefault(difference => difference != null);
        }
        if (expected is IEnumerable items and not string)
        {
            var others = ((IEnumerable)actual).Cast<object>().ToList();
            var list = items.Cast<object>().ToList();
            if (list.Count != others.Count) return $"{path}: {list.Count} items became {others.Count}";
            return list.Select((item, i) => Difference(item, others[i], received, $"{path}[{i}]"))
                .FirstOrDefault(difference => difference != null);
        }
        return expected.Equals(actual) ? null : $"{path}: {expected} became {actual}";
    }

    private static object Value(Type type, ref int next)
    {
        var number = next++;
        if (type == typeof(string)) return $"第{number} text";
        if (type == typeof(bool)) return true;
        if (type == typeof(DateTime)) return new DateTime(2024, 2, 29).AddSeconds(number);
        if (type == typeof(long)) return -(1L << 40) - number;
        if (type == typeof(double)) return number + 0.1;
        if (type.IsEnum) return Enum.GetValues(type).GetValue(number % Enum.GetValues(type).Length)!;
        if (type.IsPrimitive) return Convert.ChangeType(number % 100 + 1, type);
        if (type.IsArray)
        {
            var array = Array.CreateInstance(type.GetElementType()!, 2);
            for (var i = 0; i < array.Length; i++) array.SetValue(Value(type.GetElementType()!, ref next), i);
            return array;
        }

        var made = Activator.CreateInstance(type)!;
        if (type.IsGenericType)
        {
            var add = type.GetMethod("Add")!;
            for (var i = 0; i < 2; i++)
            {
                var arguments = new object[type.GetGenericArguments().Length];
                for (var a = 0; a < arguments.Length; a++)
                    arguments[a] = Value(type.GetGenericArguments()[a], ref next);
                add.Invoke(made, arguments);
            }
            return made;
        }
        foreach (var field in SentFields(type)) field.SetValue(made, Value(field.FieldType, ref next));
        return made;
    }
}
