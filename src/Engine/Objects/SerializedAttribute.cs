namespace Dawnmere.Engine;

/// <summary>Marks a private field as serialized: templates can set it and copies get its value. Public fields are serialized by
/// default.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SerializedAttribute : Attribute;

/// <summary>Marks a public field that is not serialized.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotSerializedAttribute : Attribute;

/// <summary>Marks a plain class that is serialized with the component that owns it. Each copy of the component gets its own
/// instance.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SerializableRecordAttribute : Attribute;
