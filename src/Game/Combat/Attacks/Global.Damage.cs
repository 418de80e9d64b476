using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// Attacks without the usual cast, and damage numbers.
public static partial class Global
{
    private const int OwnSideStyle = -1;

    /// <summary>Sends an attack at a position to the server. The leader's hits are predicted at once.</summary>
    public static void DoInjure(GSprite attacker, GSprite? enemy, Point targetPos, int magicCode)
    {
        var aim = enemy?.Coordinate ?? targetPos;
        var direction = GetDirectionByTan(aim.X, aim.Y, attacker.cx, attacker.cy);
        GameInstance.Game.SpriteAction(GActions.Magic, attacker.Coordinate, targetPos, attacker.YAngle, magicCode,
            enemy?.RoleID ?? -1, 1, direction, enemy?.cx ?? -1, enemy?.cy ?? -1);
        if (attacker.RoleID == Data.RoleID) Data.GameScene?.DoSkill(magicCode, new Vector2(targetPos.X, targetPos.Y));
    }

    /// <summary>Shows a number that rises from a sprite. Numbers on the player's own side have another style.</summary>
    public static void ShowDmgText(GSprite? attacker, GSprite? targetSprite, int numVal, int dmgType, bool plusSymbol, int Yuan = 0,
        string YuanType = "")
    {
        if (targetSprite?.CurrTrans is not { } place)
            return;
        var isOwn = targetSprite.SpriteType is GSpriteTypes.Leader or GSpriteTypes.Hero
            || targetSprite.MonsterType is MonsterTypes.SV_ShenShou or MonsterTypes.SV_KuLou;
        var position = place.Position + Vector3.UnitY * GScene.ChestHeightOf(targetSprite);
        var sign = plusSymbol ? 1 : 0;
        DamageInfoManager.Instance?.AddDmgInfo(position, dmgType, numVal, sign, isOwn ? OwnSideStyle : 0, Yuan, YuanType);
    }
}
