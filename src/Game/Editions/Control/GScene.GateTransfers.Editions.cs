namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Creates the gates of the blood castle. Scripts pass whether to open them, but that is ignored.</summary>
    public void SetXueSeChengBaoTeleportActive(bool active)
    {
        Global.ShowTeleport = true;
        InitTeleports();
        Global.ShowTeleport = false;
    }

    /// <summary>Initializes the gates of a formation map with their destinations from the server.</summary>
    public void InitLinhaiFazhenTeleports(FazhenMapProtoData data)
    {
        if (data.SrcMapCode != MapCode || CurrentMapData == null)
            return;
        var destinations = (data.listTelegate ?? []).DistinctBy(static gate => gate.gateId)
            .ToDictionary(static gate => gate.gateId, static gate => gate.DestMapCode);
        var lookCodes = Global.GetLinhaiFazhenConfig()?.GetValueOrDefault(MapCode)?.DicMapToMen;
        foreach (var (plain, element) in GMapData.ReadTeleports(MapCode))
        {
            var gate = FindName(plain.Name) as GTeleport;
            if (destinations.TryGetValue(plain.Key, out var destination) && (gate != null || destination != 0))
            {
                Global.RemoveObject(gate, true);
                var look = lookCodes is { Count: > 1 } && lookCodes.TryGetValue($"{destination}", out var code)
                    ? ConvertExt.SafeConvertToInt32(code)
                    : 0;
                gate = Global.GetTeleport(element, look);
            }
            gate ??= plain;
            InitGate(gate);
            CurrentMapData.CurretMapTeleport[gate.Key] = gate;
        }
    }

    /// <summary>Asks the server to take the leader to a place on another map, without a gate.</summary>
    /// <param name="relife">Above 0 the leader arrives with full life and mana.</param>
    public void ToMapConversionByMapCode(int mapCode, int mapX, int mapY, int direction, int relife)
    {
        if (relife > 0 && Global.Data.roleData is { } role)
        {
            SetLife(role.RoleID, role.MaxLifeV);
            role.MagicV = role.MaxMagicV;
        }
        GameInstance.Game.SpriteMapConversion(-1, mapCode, mapX, mapY, direction);
    }
}
