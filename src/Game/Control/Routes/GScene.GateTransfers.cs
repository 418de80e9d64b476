namespace ZaVidaRideva.GameEngine.Scene;

// Transfers to other maps through gates.
public partial class GScene
{
    private const int OrdinaryGate = 0;

    /// <summary>Asks the server to take the leader through a gate, into a dungeon or to another map.</summary>
    public void ToMapConversionByTeleportCode(GTeleport teleport)
    {
        if (teleport is not { TeleportType: OrdinaryGate, CanTeleport: true })
            return;
        if (DungeonAt(teleport.To) is { } dungeon)
            GameInstance.Game.SpriteEnterFuBen(dungeon.ID, 0);
        else
            GameInstance.Game.SpriteMapConversion(teleport.Key, teleport.To, (int)teleport.ToX, (int)teleport.ToY,
                (int)teleport.ToDirection);
    }

    private static FuBenVO? DungeonAt(int map) =>
        (MapTypes)Global.GetMapType(map) == MapTypes.NormalCopy ? ConfigFuBen.GetFuBenVOByMapCode(map) : null;

    /// <summary>Updates which gates are open. Called when the leader has completed a main quest, because this may open one.</summary>
    public void UpdateGates()
    {
        foreach (var gate in CurrentMapData?.CurretMapTeleport.Values ?? Enumerable.Empty<GTeleport>())
            if (ConfigChuanSongMen.Instance.ContainChuanSongMen(MapCode, gate.Key, out var condition))
                gate.IsShow = ConfigChuanSongMen.Instance.ConditionIsEnough(condition!);
    }

    private void InitGate(GTeleport gate)
    {
        // Two gates may have the same key. Both are shown, but the key belongs to the first one.
        if (FindName(gate.Name) is { } other && other != gate) gate.Name = ObjectsManager.GetAutoObjectName(gate.Name);
        Add(gate);
        gate.Start();
        CurrentMapData!.MarkTeleport(gate);
    }
}
