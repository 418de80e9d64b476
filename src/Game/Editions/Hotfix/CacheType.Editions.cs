using System.Reflection;

namespace XIL;

public sealed partial class CacheType
{
    /// <summary>Fields that <see cref="FieldSerializer"/> stores.</summary>
    public FieldInfo[] serializes => field ??= ScriptFields.GetStoredFields(type);
}
