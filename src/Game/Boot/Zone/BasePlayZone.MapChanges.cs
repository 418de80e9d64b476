namespace Dawnmere.Game;

/// <remarks>The ways to another map. A telephone is asked before it fetches a land, and some lands are entered with a party.</remarks>
public partial class BasePlayZone
{
    /// <summary>The leader steps through a gate, unless the scripts hold him back.</summary>
    public void MapConversion(object? sender, MapConversionByTeleportCodeEventArgs e)
    {
        if (Global.Data.WaitingForMapChange || e.Teleport is not { } gate || PlayZone.OnPreChangeMap_Proxy(gate.To, 0))
            return;
        if (DownLoadUtils.NeedTipForDownLoadMap(gate.To))
            DownLoadUtils.ShowMsgBox(gate.To, agreed => RunIfAgreed(agreed, () => KyMapConversion(gate)));
        else if (gate.TeleportType == 0 && CrossServerExpeditionUtils.IsCrossServerMap(gate.To))
            Global.ZuDuiFuBenTeam((_, choice) => RunIfAgreed(choice.ID == 0, () => KyMapConversion(gate)));
        else
            KyMapConversion(gate);
    }

    /// <summary>For the scripts: to a place of another map without a gate.</summary>
    /// <param name="relife">Above 0 the role gets there healed.</param>
    public void MapConversion(int toMapCode, int mapX, int mapY, int direction, int relife)
    {
        if (Global.Data.WaitingForMapChange)
            return;
        if (DownLoadUtils.NeedTipForDownLoadMap(toMapCode))
            DownLoadUtils.ShowMsgBox(toMapCode, agreed => RunIfAgreed(agreed, Go));
        else
            Go();

        void Go() => scene.ToMapConversionByMapCode(toMapCode, mapX, mapY, direction, relife);
    }

    /// <summary>Through a gate without any question.</summary>
    public void KyMapConversion(GTeleport teleport) => scene.ToMapConversionByTeleportCode(teleport);

    /// <summary>While the player thought about it, the role may have gone elsewhere.</summary>
    private static void RunIfAgreed(bool agreed, Action go)
    {
        if (agreed && !Global.Data.WaitingForMapChange) go();
    }
}
