namespace Dawnmere;

/// <summary>Marks a member that another topic calls already and whose real body is still to come.</summary>
[AttributeUsage(AttributeTargets.All)]
internal sealed class PendingAttribute : Attribute;
