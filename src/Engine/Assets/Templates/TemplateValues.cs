/*
 * Writes template text into the members of components and records by reflection. Fill passes each
 * attribute and nested element to Set, which finds the member, converts the value to its type and
 * assigns it. Attributes are converted by Parse; nested elements go to ReadInner, which builds a
 * record or list and calls Fill again for records. Conversion errors are thrown as exceptions and
 * reported by Set, so one bad value does not stop the others. The ids must be complete before the
 * first Fill, because references are resolved at once.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Xml;
using System.Xml.Linq;

namespace Dawnmere.Engine;

/// <summary>Sets the fields of components from attributes and nested elements. Lists of simple values are separated by '|', lists of curves
/// by '/'. Lists of records are nested elements inside an element named like the field.</summary>
internal sealed class TemplateValues(string path, Bundle? bundle, Dictionary<string, SceneObject> byId)
{
    private const BindingFlags MemberFlags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>
    /// The invariant culture keeps the point as decimal separator on every system. Spaces around a
    /// number are allowed, so "1, 2" can be split at the comma and read.
    /// </summary>
    public static float ReadFloat(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);

    /// <summary>
    /// The third number may be left out: "1,2" gives (1, 2, 0).
    /// </summary>
    public static Vector3 ReadVector3(string text)
    {
        var parts = ReadNumbers(text, 2, 3);
        return new Vector3(parts[0], parts[1], parts.Length > 2 ? parts[2] : 0);
    }

    public void Fill(object target, XElement element)
    {
        // The text is parsed inside the callback, because the type to parse it to is known only
        // once Set has found the member.
        foreach (var attribute in element.Attributes())
            Set(target, attribute.Name.LocalName, attribute, type => Parse(attribute.Value, type));
        foreach (var inner in element.Elements())
            Set(target, inner.Name.LocalName, inner, type => ReadInner(inner, type));
    }

    private void Set(object target, string name, XObject at, Func<Type, object?> read)
    {
        var (type, set) = FindMember(target, name);
        if (set == null)
        {
            Report(at, $"{target.GetType().Name} has no \"{name}\"");
            return;
        }
        // Covers both the conversion and the assignment. Reflection wraps what a property setter
        // throws, so the inner exception holds the useful message. A record handles its own
        // members' errors in its own Set calls, so it is still assigned when one of them is bad.
        try
        {
            set(read(type));
        }
        catch (Exception error) when (error is FormatException or ArgumentException or OverflowException or TargetInvocationException)
        {
            Report(at, $"{target.GetType().Name}.{name}: {(error.InnerException ?? error).Message}");
        }
    }

    /// <summary>Finds a member by its exact name, then ignoring case. In each class, fields come before properties. They may be
    /// private.</summary>
    private static (Type Type, Action<object?>? Set) FindMember(object target, string name)
    {
        // The whole class hierarchy is searched for the exact name first, so an exact match in a
        // base class beats a match in a derived class that differs in case. Going class by class
        // is needed because reflection does not return the private members of base classes from a
        // derived type.
        foreach (var compare in new[] { StringComparison.Ordinal, StringComparison.OrdinalIgnoreCase })
            for (var type = target.GetType(); type != null && type != typeof(object); type = type.BaseType)
            {
                foreach (var field in type.GetFields(MemberFlags | BindingFlags.DeclaredOnly))
                    if (field.Name.Equals(name, compare) && !field.IsInitOnly)
                        return (field.FieldType, SerializedFields.Of(target.GetType()).Contains(field)
                            ? value => field.SetValue(target, value)
                            : static _ => throw new FormatException("not copied to new objects, so it cannot be set here"));
                foreach (var property in type.GetProperties(MemberFlags | BindingFlags.DeclaredOnly))
                    if (property.Name.Equals(name, compare) && property.CanWrite)
                        return (property.PropertyType, value => property.SetValue(target, value));
            }
        return (typeof(object), null);
    }

    private object? ReadInner(XElement element, Type type)
    {
        // A type without an item type is no list, so the element describes one record.
        if (SerializedFields.ItemType(type) is not { } item)
        {
            var record = Activator.CreateInstance(type, nonPublic: true)!;
            Fill(record, element);
            return record;
        }
        var items = new List<object?>();
        foreach (var inner in element.Elements())
            if (inner.Attribute("value") is { } value && inner.Attributes().Count() == 1 && !inner.HasElements && !IsRecord(item))
                items.Add(Parse(value.Value, item));
            else
                items.Add(ReadInner(inner, item));
        return ToList(items, type, item);
    }

    private object? Parse(string text, Type type)
    {
        // Empty text means null here; anything else is parsed as the underlying type.
        if (Nullable.GetUnderlyingType(type) is { } inner)
            return text.Length == 0 ? null : Parse(text, inner);
        if (type == typeof(string))
            return text;
        if (type == typeof(bool))
            return bool.Parse(text);
        // Flags enums are exempt from the check for defined values, because a combination such as
        // "A, B" needs no name of its own.
        if (type.IsEnum)
            // Enum.Parse also accepts numbers that are not defined.
            return Enum.Parse(type, text, ignoreCase: true) is var value
                && (Enum.IsDefined(type, value) || type.IsDefined(typeof(FlagsAttribute), false))
                ? value : throw new FormatException($"\"{text}\" is none of {string.Join(", ", Enum.GetNames(type))}");
        // Text that does not fit the type, such as "300" for a byte, throws an OverflowException,
        // which Set reports.
        if (type.IsPrimitive)
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        if (type == typeof(Vector2))
            return new Vector2(ReadNumbers(text, 2, 2));
        if (type == typeof(Vector3))
            return ReadVector3(text);
        if (type == typeof(Vector4))
            return new Vector4(ReadNumbers(text, 4, 4));
        if (type == typeof(Quaternion))
            return Angles.FromEuler(ReadVector3(text));
        if (type == typeof(Color))
            return ParseColor(text);
        if (type == typeof(Curve))
            return ReadCurve(text);
        if (type == typeof(TemplateCall))
            return ParseCall(text);
        if (typeof(EngineObject).IsAssignableFrom(type) || type.IsInterface)
            return ResolveReference(text, type);
        if (SerializedFields.ItemType(type) is { } item)
        {
            // Splitting empty text would give one empty item, so it is turned into an empty list
            // here. Curves need '/' because '|' already separates their keys: "0,0|1,1/0,1" is one
            // curve with two keys and one with a single key.
            var parts = text.Length == 0 ? [] : text.Split(item == typeof(Curve) ? '/' : '|');
            return ToList([.. parts.Select(part => Parse(part.Trim(), item))], type, item);
        }
        throw new FormatException($"a {type.Name} cannot be written as an attribute");
    }

    /// <summary>
    /// Empty text clears the reference. Text with '#' names an object of this template, and other
    /// text an asset in the bundle. Only shaders have a second source, Shader.Find.
    /// </summary>
    private object? ResolveReference(string text, Type type)
    {
        if (text.Length == 0)
            return null;
        if (text[0] != '#')
            return bundle?.Resolve(text, type) ?? (type == typeof(Shader) ? Shader.Find(text) : null) ??
                throw new FormatException($"\"{text}\" does not exist");
        if (!byId.TryGetValue(text[1..], out var target))
            throw new FormatException($"no object has the id \"{text[1..]}\"");
        // True for SceneObject and for any base class or interface of it. For other types the
        // object's component is wanted.
        if (type.IsAssignableFrom(typeof(SceneObject)))
            return target;
        return target.GetComponent(type) ?? throw new FormatException($"{text} has no {type.Name}");
    }

    private TemplateCall ParseCall(string text)
    {
        // The first dot ends the id, so an id used in a call cannot contain one, while the
        // argument can.
        var dot = text.IndexOf('.');
        if (dot < 0)
            throw new FormatException("a call is written #id.Method or #id.Method(text)");
        var target = (SceneObject?)ResolveReference(text[..dot], typeof(SceneObject));
        var call = new TemplateCall { Target = target, Method = text[(dot + 1)..] };
        var open = call.Method.IndexOf('(');
        if (open < 0)
            return call;
        // "#door.Open(fast)" gives the method "Open" and the argument "fast". The argument has to
        // be cut out first, because the next line shortens the text it comes from. Without a
        // parenthesis the argument stays null.
        call.Argument = call.Method[(open + 1)..].TrimEnd(')');
        call.Method = call.Method[..open];
        return call;
    }

    private static Color ParseColor(string text)
    {
        // Text without a comma is read as a hexadecimal colour. With commas it is three or four
        // numbers, and alpha defaults to 1: "1,0.5,0" gives (1, 0.5, 0, 1).
        if (!text.Contains(','))
            return Color.TryParse(text, out var color) ? color : throw new FormatException($"\"{text}\" is no colour (RRGGBB or RRGGBBAA)");
        var parts = ReadNumbers(text, 3, 4);
        return new Color(parts[0], parts[1], parts[2], parts.Length > 3 ? parts[3] : 1);
    }

    /// <summary>Parses keys separated by '|': time, value and optionally the slopes before and after, as in "0,0,0,0|1,1,2,2".</summary>
    public static Curve ReadCurve(string text) => new([.. text.Split('|').Select(static key =>
    {
        // Slopes that are left out are 0, so "0,1" is a flat key at time 0 with value 1.
        var parts = ReadNumbers(key, 2, 4);
        return new CurveKey(parts[0], parts[1], parts.Length > 2 ? parts[2] : 0, parts.Length > 3 ? parts[3] : 0);
    })]);

    /// <summary>
    /// Both bounds are inclusive: with 2 and 3, "1,2,3,4" is refused. Empty text fails as well,
    /// because it splits into one empty part that is no number.
    /// </summary>
    private static float[] ReadNumbers(string text, int least, int maximum)
    {
        float[] numbers = [.. text.Split(',').Select(ReadFloat)];
        return numbers.Length >= least && numbers.Length <= maximum ? numbers
            : throw new FormatException($"{(least == maximum ? least : $"{least} to {maximum}")} numbers are needed, not {numbers.Length}");
    }

    /// <summary>
    /// TemplateCall carries the attribute too, but is left out because ParseCall reads it from
    /// text.
    /// </summary>
    private static bool IsRecord(Type type) =>
        type.IsDefined(typeof(SerializableRecordAttribute), inherit: true) && type != typeof(TemplateCall);

    private static object ToList(List<object?> items, Type type, Type item)
    {
        if (type.IsArray)
        {
            var array = Array.CreateInstance(item, items.Count);
            for (var i = 0; i < items.Count; i++)
                array.SetValue(items[i], i);
            return array;
        }
        // The count is passed to the constructor, which for a List is only the capacity, so the
        // list starts empty and is filled by Add.
        var list = (IList)Activator.CreateInstance(type, items.Count)!;
        foreach (var value in items)
            list.Add(value);
        return list;
    }

    private void Report(XObject at, string what) => Template.Report(path, ((IXmlLineInfo)at).LineNumber, what);
}
