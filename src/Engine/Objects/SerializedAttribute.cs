namespace Dawnmere.Engine;

/// <summary>Marks a private field that templates may fill and copies take over, as they do with every public one.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SerializedAttribute : Attribute;

/// <summary>Marks a public field that belongs to one instance alone: copies do not take it over.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotSerializedAttribute : Attribute;

/// <summary>Marks a plain class whose instances belong to the component that holds them: a copy gets its own.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class SerializableRecordAttribute : Attribute;
