namespace Dawnmere.Game;

public partial class BasePlayZone
{
    /// <summary>Moves the character to a position on another map without a portal. Kept for the scripts.</summary>
    /// <param name="relife">Above 0 the character is healed.</param>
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
}
