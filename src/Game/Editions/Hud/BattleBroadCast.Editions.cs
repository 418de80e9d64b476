/*
 * Maps a flag to an effect path under BattleEffectFolder, which only 1 and 2 have.
 */
namespace Dawnmere.Game;

public sealed partial class BattleBroadCast
{
    public static string GetTeXiaoName(int flag) =>
        flag switch { 2 => BattleEffectFolder + "huode_dierming", 1 => BattleEffectFolder + "huodde_disanming", _ => "" };
}
