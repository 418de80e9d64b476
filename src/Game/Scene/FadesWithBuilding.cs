using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Tells of a building that is put together from several things, so that they make way together: what hangs below this object belongs to the nearest
/// part of the land whose name begins so.</summary>
public sealed class FadesWithBuilding : Behaviour
{
    public string Building = "";

    /// <summary>Parts of the land that belong to it as well, by how their names begin.</summary>
    public string Parts = "";

    protected override void OnStarted()
    {
        if (Transform.Parent is not { } scene)
            return;
        var land = scene.Host.GetComponentsInChildren<MeshRenderer>(includeInactive: true);
        var turns = GetComponent<FxRotation>() != null;
        var buildings = land.FindAll(part => part.Name.StartsWith(Building, StringComparison.Ordinal));
        foreach (var part in Host.GetComponentsInChildren<Renderer>(includeInactive: true)) Join(part);
        if (Parts.Length > 0)
            foreach (var part in land.FindAll(part => part.Name.StartsWith(Parts, StringComparison.Ordinal))) Join(part);

        void Join(Renderer part) => part.JoinBuilding(buildings.MinBy(building => Vector3.DistanceSquared(building.Transform.Position, part.Transform.Position))!, turns);
    }
}
