namespace Dawnmere.Game;

/// <remarks>Changes to another map. The player may have to agree to a download, or to choose a team.</remarks>
public partial class BasePlayZone
{
    /// <summary>Called when the leader enters a portal. The scripts can prevent the change.</summary>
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

    /// <summary>Goes through a portal without a question.</summary>
    public void KyMapConversion(GTeleport teleport) => scene.ToMapConversionByTeleportCode(teleport);

    /// <summary>Runs an action if the player has agreed, unless another change of map has begun meanwhile.</summary>
    private static void RunIfAgreed(bool agreed, Action action)
    {
        if (agreed && !Global.Data.WaitingForMapChange) action();
    }
}
