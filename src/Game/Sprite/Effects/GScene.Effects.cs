using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

/// <summary>An effect is there.</summary>
public delegate void OnLoadFxComplete(SceneObject effect);

// Effects that hang on beings and on other things. A being has each of them once, under its number.
public partial class GScene
{
    // Where the row of an effect hangs it; else it stands where its owner does.
    private const int OnRoot = 1, OnBuffPoint = 2, OnNamedPoint = 3, OnWatched = 4;

    private const string BuffPoint = "buff", HitPoint = "mingzhong";
    private const int ShieldSkill = 31, DrunkSkill = 12, Mage = 1;

    /// <summary>How many effects show now what blows do.</summary>
    public int hitDecoCount => PooledEffect.Playing;

    /// <summary>Shows what a skill does to a being until its time is over; 0 seconds stand for the skill's own. Gives the number of the
    /// effect, or -1 when there is none to show, or too many are shown.</summary>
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

    /// <summary>Shows on somebody what hits him, turned away from the attacker; after it comes what the skill leaves on him.</summary>
    public void AddPoolingHitDecoration(int enemy, int magicCode, Quaternion rotation, int Attacker)
    {
        if (enemy == -1 || hitDecoCount > QdQualityManager.MaxSkillEffectCount / 2 || ObjectsManager.FindSprite(enemy) is not { } sprite
            || ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is not { } skill)
            return;
        // What holds him has no time of its own, for the server tells it: one web more does not take the first one off.
        var left = ConvertExt.SafeConvertToInt32(skill.MagicTime) is > 0 and var span ? AddPoolingDelayDeco(sprite, magicCode, Global.GetCorrectLocalTime(), span) : -1;
        if (skill.TargetDecoration < 0 || skill.TargetDecoration == left || ConfigDecoration.GetDecorationVOByCode(skill.TargetDecoration) is not { ResName.Length: > 0 } row)
            return;
        var data = Ask(row, sprite);
        data.isLeader = Attacker == Leader?.RoleID;
        switch (row.HangPos)
        {
            // The leader sees whom he hits: nothing covers the wound.
            case OnNamedPoint when data.isLeader:
            case OnWatched when Global.WatchSprite != sprite.Name:
                return;
            case OnRoot:
                data.parent = sprite.CurrTrans;
                break;
            case OnBuffPoint:
                data.parent = EngineUtils.FindChildInHierarchy(sprite.CurrTrans, BuffPoint);
                break;
            case OnNamedPoint:
                data.parent = EngineUtils.FindChildInHierarchy(sprite.CurrTrans, HitPoint) ?? sprite.CurrTrans;
                break;
            case 0 or OnWatched:
                data.localPosition = sprite.CurrTrans?.LocalPosition ?? Vector3.Zero;
                break;
        }
        if (row.HangPos == OnWatched) Global.WatchSprite = null;
        // What hangs on a body turns with it.
        var turned = data.parent.Exists() && sprite.CurrTrans is { } body ? Angles.ToEuler(body.LocalRotation).Y : 0;
        data.localRotation = Angles.FromEuler(Angles.ToEuler(rotation) - Vector3.UnitY * turned);
        sprite.StatusEffects.Flash(row.Code, data, isHit: true);
    }

    /// <summary>The same on the ground.</summary>
    public void AddPoolingHitDecoration(int enemyX, int enemyY, int magicCode)
    {
        var left = AddPoolingDelayDeco(enemyX, enemyY, magicCode);
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(magicCode) is { TargetDecoration: >= 0 and var code }
            && code != left && ConfigDecoration.GetDecorationVOByCode(code) is { ResName.Length: > 0 } row)
            _ = new FxResLoader(new FxResLoaderData
            {
                assetName = row.ResName,
                isLimited = row.Limit,
                localPosition = EngineUtils.GetGroundPosition2(enemyX / 100f, enemyY / 100f, 0)
            }, null);
    }

    /// <summary>Shows the effect of a buff on a being until the buff is over.</summary>
    public void AddPoolingDeco(GSprite sprite, int buffCode, long startTicks, float slotSeconds, bool isLeaderParent) =>
        sprite.StatusEffects.Show(buffCode, startTicks + (long)(slotSeconds * 1000), onRoot: true);

    /// <summary>Hangs an effect on a being for as long as it plays.</summary>
    /// <param name="isDestroy">It is destroyed at its end, and another one may hang beside it.</param>
    /// <param name="callback">Gets the effect once it is there, or null when it cannot be had.</param>
    public void AddRoleDeco(GSprite? sprite, int decorationID, bool isDestroy, Vector3 offset, Action<SceneObject?>? callback)
    {
        if (sprite == null || FindOwnEffect(decorationID) is not { } row)
            return;
        var data = Ask(row, sprite);
        data.parent = row.HangPos switch
        {
            OnNamedPoint => Point(sprite.CurrTrans, row.DecoPart),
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
            Keep(effect, isDestroy, () => sprite.RemoveChild(name));
            if (!isDestroy) sprite.AddChild(name, effect);
            callback?.Invoke(effect);
        });
    }

    /// <summary>The same for any other thing.</summary>
    public void AddRoleDeco(SceneObject? hookRoot, int decorationID, bool isDestroy, Action<SceneObject?>? callback)
    {
        if (!hookRoot.Exists() || FindOwnEffect(decorationID) is not { } row)
            return;
        _ = new FxResLoader(new FxResLoaderData { assetName = row.ResName, isLimited = row.Limit, parent = hookRoot.Transform }, (_, effect) =>
        {
            if (!effect.Exists() || !hookRoot.Exists())
            {
                ManagedObject.RemoveObject(effect);
                callback?.Invoke(null);
                return;
            }
            EngineUtils.ReplaceLayerInChildren(effect, hookRoot.Layer);
            if (!isDestroy)
            {
                ManagedObject.RemoveObject(hookRoot.Transform.Find($"{decorationID}")?.Host);
                effect.Name = $"{decorationID}";
            }
            Keep(effect, isDestroy, null);
            callback?.Invoke(effect);
        });
    }

    /// <summary>Shows an effect in a panel.</summary>
    public static void AddUIEffect(int decorationID, SceneObject? go, OnLoadFxComplete? onComplete)
    {
        if (!go.Exists() || FindOwnEffect(decorationID) is not { } row)
            return;
        LoadIntoPanel(row, go, row.HangPos == OnNamedPoint ? Point(go.Transform, row.DecoPart) ?? go.Transform : go.Transform, onComplete);
    }

    /// <summary>The shield that mages wear.</summary>
    public void AddFSHuDunDec(GSprite sprite, RoleData roleData)
    {
        if (sprite.Occupation == Mage && roleData.FSHuDunStart > 0) AddPoolingDelayDeco(sprite, ShieldSkill, roleData.FSHuDunStart, roleData.FSHuDunSeconds);
    }

    public void AddZuiJiuEffect(GSprite? sprite, long startTicks, int seconds)
    {
        if (sprite != null) AddPoolingDelayDeco(sprite, DrunkSkill, startTicks, seconds);
    }

    /// <summary>Plays to its own end, whatever time the server gives.</summary>
    public void AddJingYuanJiNengEffect(GSprite? sprite, long startTicks, int seconds, int tag) => AddRoleDeco(sprite, tag, isDestroy: true, Vector3.Zero, null);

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

    private static void Keep(SceneObject effect, bool isDestroy, Action? ended)
    {
        if (effect.GetComponent<FxPlayController>() is not { } player)
            return;
        if (isDestroy) player.autoDestory = true;
        else if (ended != null) player.onEnd = (_, _) => ended();
    }

    private static FxResLoaderData Ask(DecorationVO row, GSprite sprite) => new() { assetName = row.ResName, isLimited = row.Limit && sprite.SpriteType != GSpriteTypes.Leader };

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
