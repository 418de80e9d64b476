namespace ZaVidaRideva.GameEngine.Logic;

// What movement shows an action.
public static partial class Global
{
    /// <summary>Empty before the player's role is known.</summary>
    public static string GetActionName(GSprite? sprite, GActions action, bool inSafeRegion, ref ClipWrap wrap)
    {
        wrap = ClipWrap.Loop;
        return sprite == null || Data.roleData == null ? "" : GetActionName(sprite, action, sprite.InWater, sprite.OnHorse, inSafeRegion, ref wrap);
    }

    public static string GetActionName(GSprite sprite, GActions action, bool inWater, bool onHorse, bool inSafeRegion, ref ClipWrap wrap)
    {
        var attackNum = sprite.GetAttackNum((int)action);
        if (action == GActions.Walk && sprite.IsFlying && !inSafeRegion) action = GActions.Run;
        (var name, wrap) = action switch
        {
            GActions.Stand => (IsOnGuard(sprite) ? "ActStand" : "Stand", ClipWrap.Loop),
            GActions.Walk => (sprite.SpriteType is GSpriteTypes.Leader or GSpriteTypes.Other ? "Run" : "Walk", ClipWrap.Loop),
            GActions.Run => ("Run", ClipWrap.Loop),
            GActions.Attack => (GetOccupation(sprite.Occupation, sprite.RoleSex, attackNum, sprite.WeaponState), ClipWrap.Once),
            GActions.Injured => (sprite.SpriteType == GSpriteTypes.Monster ? "Hit01" : "Hit", ClipWrap.Once),
            GActions.Magic => ("Stand", ClipWrap.Once),
            GActions.Death => ("Die", ClipWrap.Once),
            GActions.PreAttack => ("ActStand", ClipWrap.Once),
            GActions.IdleStand => ("Relax", ClipWrap.Once),
            GActions.Italic => ("Lean_Relax", ClipWrap.Loop),
            GActions.Wenhao => ("wenhao", ClipWrap.Once),
            GActions.Genwolai => ("guolai", ClipWrap.Once),
            GActions.Guzhang => ("guzhang", ClipWrap.Once),
            GActions.Huanhu => ("huanhu", ClipWrap.Once),
            GActions.Jushang => ("jushang", ClipWrap.Once),
            GActions.Xingli => ("xingli", ClipWrap.Once),
            GActions.Chongfeng => ("chongfeng", ClipWrap.Once),
            GActions.Mobai => ("mobai", ClipWrap.Once),
            GActions.Tiaoxin => ("tiaoxin", ClipWrap.Once),
            GActions.Zuoxia => ("zuoxia", ClipWrap.Once),
            GActions.Shuijiao => ("shuijiao", ClipWrap.Once),
            GActions.ChuSheng => ("Born", ClipWrap.Once),
            GActions.SoulTransmit => ("ChuanGong", ClipWrap.Loop),
            GActions.SoulTransmit1 => ("BeiChuanGong", ClipWrap.Loop),
            GActions.Collect or GActions.CollectDead => ("Collect", ClipWrap.Loop),
            GActions.CollectDig or GActions.CollectChuTou => ("CaiJi2", ClipWrap.Loop),
            GActions.Fishing => ("CaiJi3", ClipWrap.Loop),
            _ => ("Stand", ClipWrap.Loop),
        };
        return name;
    }

    /// <summary>The blow of a calling.</summary>
    public static string GetOccupation(int Occupation, int Sex, int attackNum, WeaponStates WeaponState) => Occupation switch
    {
        1 => "huoqiu",
        2 => "zhuifeng",
        3 => "Sheji",
        _ => "sanlian",
    } + attackNum;

    /// <summary>The blow of a monster: that of its skill, or one of two.</summary>
    public static string GetMonsterActionName(int currentMagic, ref ClipWrap wrap, bool isFix)
    {
        wrap = ClipWrap.Once;
        return ConfigMagicInfos.GetMaigcInfoVOByCode(currentMagic) is { SkillAction.Length: > 0 } skill ? skill.SkillAction
            : isFix || GetRandomNumber(0, 10) > 5 ? "Attack01" : "Attack02";
    }

    /// <summary>In a fight, and in the arena, nobody stands at ease.</summary>
    private static bool IsOnGuard(GSprite sprite) => sprite.FightState >= 1 || sprite.SpriteType == GSpriteTypes.Other && CurrentSceneUIClass == SceneUIClasses.JingJiChang;
}
