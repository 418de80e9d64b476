/*
 * Finds a territory's map code; IDs count from 1, others give 0.
 */
namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static int GetMapCodeByLingDiID(int lingDiID) => Territories.ElementAtOrDefault(lingDiID - 1);
}
