namespace ZaVidaRideva.GameEngine.Logic;

// Which animation belongs to an action.
public static partial class Global
{
    /// <summary>Returns the animation for an action; empty while the data of the player's character is not loaded.</summary>
    public static string GetActionName(GSprite? sprite, GActions action, bool inSafeRegion, ref ClipWrapMode wrap)
    {
        wrap = ClipWrapMode.Loop;
        return sprite == null || Data.roleData == null
            ? "" : GetActionName(sprite, action, sprite.InWater, sprite.OnHorse, inSafeRegion, ref wrap);
    }

    public static string GetActionName(GSprite sprite, GActions action, bool inWater, bool onHorse, bool inSafeRegion,
        ref ClipWrapMode wrap)
    {
        var attackNum = sprite.GetAttackNum((int)action);
        if (action == GActions.Walk && sprite.IsFlying && !inSafeRegion) action = GActions.Run;
        (var name, wrap) = action switch
        {
            GActions.Stand => (IsOnGuard(sprite) ? "ActStand" : "Stand", ClipWrapMode.Loop),
            GActions.Walk => (sprite.SpriteType is GSpriteTypes.Leader or GSpriteTypes.Other ? "Run" : "Walk", ClipWrapMode.Loop),
            GActions.Run => ("Run", ClipWrapMode.Loop),
            GActions.Attack => (GetOccupation(sprite.Occupation, sprite.RoleSex, attackNum, sprite.WeaponState), ClipWrapMode.Once),
            GActions.Injured => (sprite.SpriteType == GSpriteTypes.Monster ? "Hit01" : "Hit", ClipWrapMode.Once),
            GActions.Magic => ("Stand", ClipWrapMode.Once),
            GActions.Death => ("Die", ClipWrapMode.Once),
            GActions.PreAttack => ("ActStand", ClipWrapMode.Once),
            GActions.IdleStand => ("Relax", ClipWrapMode.Once),
            GActions.Italic => ("Lean_Relax", ClipWrapMode.Loop),
            GActions.Wenhao => ("wenhao", ClipWrapMode.Once),
            GActions.Genwolai => ("guolai", ClipWrapMode.Once),
            GActions.Guzhang => ("guzhang", ClipWrapMode.Once),
            GActions.Huanhu => ("huanhu", ClipWrapMode.Once),
            GActions.Jushang => ("jushang", ClipWrapMode.Once),
            GActions.Xingli => ("xingli", ClipWrapMode.Once),
            GActions.Chongfeng => ("chongfeng", ClipWrapMode.Once),
            GActions.Mobai => ("mobai", ClipWrapMode.Once),
            GActions.Tiaoxin => ("tiaoxin", ClipWrapMode.Once),
            GActions.Zuoxia => ("zuoxia", ClipWrapMode.Once),
            GActions.Shuijiao => ("shuijiao", ClipWrapMode.Once),
            GActions.ChuSheng => ("Born", ClipWrapMode.Once),
            GActions.SoulTransmit => ("ChuanGong", ClipWrapMode.Loop),
            GActions.SoulTransmit1 => ("BeiChuanGong", ClipWrapMode.Loop),
            GActions.Collect or GActions.CollectDead => ("Collect", ClipWrapMode.Loop),
            GActions.CollectDig or GActions.CollectChuTou => ("CaiJi2", ClipWrapMode.Loop),
            GActions.Fishing => ("CaiJi3", ClipWrapMode.Loop),
            _ => ("Stand", ClipWrapMode.Loop),
        };
        return name;
    }

    /// <summary>Returns the attack animation of an occupation.</summary>
    public static string GetOccupation(int Occupation, int Sex, int attackNum, WeaponStates WeaponState) => Occupation switch
    {
        1 => "huoqiu",
        2 => "zhuifeng",
        3 => "Sheji",
        _ => "sanlian",
    } + attackNum;

    /// <summary>Returns the attack animation of a monster: that of its skill, or one of two common ones.</summary>
    public static string GetMonsterActionName(int currentMagic, ref ClipWrapMode wrap, bool isFix)
    {
        wrap = ClipWrapMode.Once;
        return ConfigMagicInfos.GetMaigcInfoVOByCode(currentMagic) is { SkillAction.Length: > 0 } skill ? skill.SkillAction
            : isFix || GetRandomNumber(0, 10) > 5 ? "Attack01" : "Attack02";
    }

    /// <summary>Whether a character stands on guard. All do so in combat, and other players always do in the arena.</summary>
    private static bool IsOnGuard(GSprite sprite) =>
        sprite.FightState >= 1 || sprite.SpriteType == GSpriteTypes.Other && CurrentSceneUIClass == SceneUIClasses.JingJiChang;
}
