using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Makes everything below this object fade together with a building that hides the leader. The building is the nearest part of the
/// map whose name begins with <see cref="Building"/>.</summary>
public sealed class FadesWithBuilding : Behaviour
{
    public string Building = "";

    /// <summary>Beginning of the names of map parts that fade with the building as well.</summary>
    public string ExtraParts = "";

    protected override void OnStarted()
    {
        if (Transform.Parent is not { } scene)
            return;
        var mapParts = scene.Host.GetComponentsInChildren<MeshRenderer>(includeInactive: true);
        var turns = GetComponent<FxRotation>() != null;
        var buildings = mapParts.FindAll(part => part.Name.StartsWith(Building, StringComparison.Ordinal));
        foreach (var part in Host.GetComponentsInChildren<Renderer>(includeInactive: true)) Join(part);
        if (ExtraParts.Length > 0)
            foreach (var part in mapParts.FindAll(part => part.Name.StartsWith(ExtraParts, StringComparison.Ordinal))) Join(part);

        void Join(Renderer part) => part.JoinBuilding(buildings
            .MinBy(building => Vector3.DistanceSquared(building.Transform.Position, part.Transform.Position))!, turns);
    }
}
