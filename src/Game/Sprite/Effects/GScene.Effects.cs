using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

/// <summary>Called when an effect is loaded.</summary>
public delegate void OnLoadFxComplete(SceneObject effect);

// Effects that are attached to sprites and other objects.
public partial class GScene
{
    // Where the table attaches an effect. With 0 it appears at the position of the sprite.
    private const int HangOnRoot = 1, HangOnBuffPoint = 2, HangOnNamedPoint = 3, HangOnWatched = 4;

    private const string BuffPoint = "buff", HitPoint = "mingzhong";
    private const int ShieldSkill = 31, DrunkSkill = 12, MageOccupation = 1;

    /// <summary>Number of visible effects that belong to hits.</summary>
    public int hitDecoCount => PooledEffect.Playing;

    /// <summary>Shows what a skill does to a sprite, for as long as it lasts. Returns the id of the effect; -1 if there is none, if it is
    /// over already, or if too many are visible.</summary>
    /// <param name="slotSeconds">Duration in seconds; 0 for that of the skill.</param>
    public int AddPoolingDelayDeco(GSprite sprite, int magicCode, long startTicks, int slotSeconds)
    {
        if (magicCode < 0)
            return -1;
        var skill = ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode);
        var code = skill?.DelayDecoration ?? magicCode;
        if (slotSeconds == 0) slotSeconds = skill == null ? -1 : ConvertExt.SafeConvertToInt32(skill.MagicTime);
        if (ConfigDecoration.GetDecorationVOByCode(code) == null)
            return -1;
        var until = startTicks + slotSeconds * 1000L;
        if (Global.GetCorrectLocalTime() >= until)
        {
            sprite.StatusEffects.End(code);
            return -1;
        }
        if (hitDecoCount > QdQualityManager.MaxSkillEffectCount / 2)
            return -1;
        sprite.StatusEffects.Show(code, until, isHit: true);
        return code;
    }

    /// <summary>Shows a hit on a sprite, turned away from the attacker, and what the skill leaves on the sprite.</summary>
    public void AddPoolingHitDecoration(int enemy, int magicCode, Quaternion rotation, int Attacker)
    {
        if (enemy == -1 || hitDecoCount > QdQualityManager.MaxSkillEffectCount / 2 || ObjectsManager.FindSprite(enemy) is not { } sprite
            || ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is not { } skill)
            return;
        // Skills that root a sprite have no duration here, because the server reports it. Without this check another hit would end the
        // effect of the first one.
        var left = ConvertExt.SafeConvertToInt32(skill.MagicTime) is > 0 and var duration
            ? AddPoolingDelayDeco(sprite, magicCode, Global.GetCorrectLocalTime(), duration) : -1;
        if (skill.TargetDecoration < 0 || skill.TargetDecoration == left
            || ConfigDecoration.GetDecorationVOByCode(skill.TargetDecoration) is not { ResName.Length: > 0 } row)
            return;
        var data = CreateRequest(row, sprite);
        data.isLeader = Attacker == Leader?.RoleID;
        switch (row.HangPos)
        {
            // No effect for the leader's own hits, because nothing may cover his target at the point of the hit.
            case HangOnNamedPoint when data.isLeader:
            case HangOnWatched when Global.WatchSprite != sprite.Name:
                return;
            case HangOnRoot:
                data.parent = sprite.CurrTrans;
                break;
            case HangOnBuffPoint:
                data.parent = EngineUtils.FindChildInHierarchy(sprite.CurrTrans, BuffPoint);
                break;
            case HangOnNamedPoint:
                data.parent = EngineUtils.FindChildInHierarchy(sprite.CurrTrans, HitPoint) ?? sprite.CurrTrans;
                break;
            case 0 or HangOnWatched:
                data.localPosition = sprite.CurrTrans?.LocalPosition ?? Vector3.Zero;
                break;
        }
        if (row.HangPos == HangOnWatched) Global.WatchSprite = null;
        // An attached effect already turns with the body.
        var turned = data.parent.Exists() && sprite.CurrTrans is { } body ? Angles.ToEuler(body.LocalRotation).Y : 0;
        data.localRotation = Angles.FromEuler(Angles.ToEuler(rotation) - Vector3.UnitY * turned);
        sprite.StatusEffects.PlayOnce(row.Code, data, isHit: true);
    }

    /// <summary>Shows a hit on the ground.</summary>
    /// <param name="isOwn">Whether the leader has cast the skill. Then the quality settings do not limit the effect.</param>
    internal void ShowGroundHit(int enemyX, int enemyY, int magicCode, bool isOwn)
    {
        var left = AddPoolingDelayDeco(enemyX, enemyY, magicCode);
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is { TargetDecoration: >= 0 and var code }
            && code != left && ConfigDecoration.GetDecorationVOByCode(code) is { ResName.Length: > 0 } row)
            _ = new FxResLoader(new FxResLoaderData
            {
                assetName = row.ResName,
                isLimited = row.Limit && !isOwn,
                isLeader = isOwn,
                localPosition = EngineUtils.GetGroundPosition2(enemyX / 100f, enemyY / 100f, 0)
            }, null);
    }

    /// <summary>Shows the effect of a buff on a sprite until the buff ends.</summary>
    public void AddPoolingDeco(GSprite sprite, int buffCode, long startTicks, float slotSeconds, bool isLeaderParent) =>
        sprite.StatusEffects.Show(buffCode, startTicks + (long)(slotSeconds * 1000), onRoot: true);

    /// <summary>Attaches an effect to a sprite for as long as it plays.</summary>
    /// <param name="isDestroy">Whether the effect is destroyed at its end. Then the sprite may have several of them.</param>
    /// <param name="callback">Receives the loaded effect; null if it was not attached.</param>
    public void AddRoleDeco(GSprite? sprite, int decorationID, bool isDestroy, Vector3 offset, Action<SceneObject?>? callback)
    {
        if (sprite == null || FindOwnEffect(decorationID) is not { } row)
            return;
        var data = CreateRequest(row, sprite);
        data.parent = row.HangPos switch
        {
            HangOnNamedPoint => Point(sprite.CurrTrans, row.DecoPart),
            _ => sprite.CurrTrans,
        };
        if (!data.parent.Exists())
            return;
        var name = $"{decorationID}";
        _ = new FxResLoader(data, (_, effect) =>
        {
            if (!effect.Exists() || !data.parent.Exists() || isDestroy && sprite.IsHidden)
            {
                ManagedObject.RemoveObject(effect);
                callback?.Invoke(null);
                return;
            }
            EngineUtils.ReplaceLayerInChildren(effect, data.parent.Host.Layer);
            effect.Transform.LocalPosition = offset;
            SetEndBehavior(effect, isDestroy, () => sprite.RemoveChild(name));
            if (!isDestroy) sprite.AddChild(name, effect);
            callback?.Invoke(effect);
        });
    }

    /// <summary>Shows an effect in a panel.</summary>
    public static void AddUIEffect(int decorationID, SceneObject? go, OnLoadFxComplete? onComplete)
    {
        if (!go.Exists() || FindOwnEffect(decorationID) is not { } row)
            return;
        LoadIntoPanel(row, go, row.HangPos == HangOnNamedPoint
            ? Point(go.Transform, row.DecoPart) ?? go.Transform : go.Transform, onComplete);
    }

    /// <summary>Shows the shield of a mage.</summary>
    public void AddFSHuDunDec(GSprite sprite, RoleData roleData)
    {
        if (sprite.Occupation == MageOccupation && roleData.FSHuDunStart > 0)
            AddPoolingDelayDeco(sprite, ShieldSkill, roleData.FSHuDunStart, roleData.FSHuDunSeconds);
    }

    public void AddZuiJiuEffect(GSprite? sprite, long startTicks, int seconds)
    {
        if (sprite != null) AddPoolingDelayDeco(sprite, DrunkSkill, startTicks, seconds);
    }

    /// <summary>Shows the effect once, whatever duration the server has sent.</summary>
    public void AddJingYuanJiNengEffect(GSprite? sprite, long startTicks, int seconds, int tag) =>
        AddRoleDeco(sprite, tag, isDestroy: true, Vector3.Zero, null);

    private static void LoadIntoPanel(DecorationVO row, SceneObject owner, Transform place, OnLoadFxComplete? onComplete) =>
        _ = new FxResLoader(new FxResLoaderData { assetName = row.ResName, isLimited = row.Limit, parent = place }, (_, effect) =>
        {
            if (!effect.Exists())
                return;
            if (!owner.Exists())
            {
                ManagedObject.RemoveObject(effect);
                return;
            }
            effect.Transform.LocalScale = Vector3.One;
            EngineUtils.ReplaceLayerInChildren(effect, owner.Layer);
            onComplete?.Invoke(effect);
        });

    private static void SetEndBehavior(SceneObject effect, bool isDestroy, Action? ended)
    {
        if (effect.GetComponent<FxPlayController>() is not { } player)
            return;
        if (isDestroy) player.autoDestory = true;
        else if (ended != null) player.onEnd = (_, _) => ended();
    }

    private static FxResLoaderData CreateRequest(DecorationVO row, GSprite sprite) =>
        new() { assetName = row.ResName, isLimited = row.Limit && sprite.SpriteType != GSpriteTypes.Leader };

    private static DecorationVO? FindOwnEffect(int code)
    {
        var row = ConfigDecoration.GetDecorationVOByCode(code);
        if (row == null) OBDebug.LogError($"原技能表中没有该特效 {code}");
        return row;
    }

    private static Transform? Point(Transform? owner, string name)
    {
        var point = EngineUtils.FindChildInHierarchy(owner, name);
        if (point == null) OBDebug.LogError("没有挂载点：" + name);
        return point;
    }
}
