using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Effects of the sprite's skills, on itself and on its targets.</remarks>
public partial class GSprite
{
    // Where the table attaches an effect. With any other value it appears at the position of the sprite, with the same rotation.
    private const int HangOnRoot = 1, HangOnPart = 3, HangUnrotated = 5, HangOnBody = 6;

    private const int ChainedSkill = 401, LongestChain = 8;

    /// <summary>The effect of the last cast.</summary>
    public FxPlayController? MagicEffect;

    private bool IsLeader => SpriteType == GSpriteTypes.Leader;

    private bool IsMonster => SpriteType == GSpriteTypes.Monster;

    private bool IsPlayer => SpriteType is GSpriteTypes.Leader or GSpriteTypes.Other;

    /// <summary>Where the attack begins. The body may still be on its way there.</summary>
    private Vector3 AttackOrigin => CurrTrans!.LocalPosition + (IsDisplaced ? BodyOffset : Vector3.Zero);

    /// <summary>Shows the effects of the current skill.</summary>
    /// <param name="id">Negative for the current skill, else a single effect to show.</param>
    public void DoMagicDecoration(int id)
    {
        MagicInfoVO? skill = null;
        if (id < 0)
        {
            if (CurrentMagic < 1 || !CurrTrans.Exists() || (skill = ConfigMagicInfos.GetMaigcInfoVOByCode(CurrentMagic)) == null)
                return;
            id = skill.MagicCodeVec.First;
        }
        if (id >= 0)
            ShowCast(id);
        if (skill == null)
            return;
        if (skill.FlyDecorationVec.First is >= 0 and var flying)
        {
            if (ConfigDecoration.GetDecorationVOByCode(flying) is not { ResName.Length: > 0 } row)
                OBDebug.LogError(" cachingDecoConfig == null  | decorationID |  " + flying);
            else if (row.HangPos != HangOnRoot && !CurrTrans.Exists())
                return;
            else
                Load(CreateProjectileRequest(row), FxLoadComplete);
        }
        SkillMoveType = (GSkillMoveType)skill.MoveType;
        if (!IsLeader || skill.UIDecoration < 1)
            return;
        var place = skill.UIDecorationPos.Split(',');
        UIManager.Instance.OpenUI(UIDefine.SkillDecorationPart, skill.UIDecoration, ConvertExt.SafeConvertToInt32(place[0]),
            ConvertExt.SafeConvertToInt32(place.ElementAtOrDefault(1) ?? ""));
    }

    /// <summary>Shows the effects that belong to another effect.</summary>
    public void OtherAttackEffect(int[]? codes)
    {
        foreach (var code in codes ?? [])
            if (ConfigDecoration.GetDecorationVOByCode(code) is { ResName.Length: > 0 } row)
                Load(AttachEffect(CreateRequest(row), row, body: null), MagicEffectCom);
    }

    /// <summary>Returns the position of a skill in its chain, or -1 if it belongs to none.</summary>
    public int GetChiXueLongYuRotate(int skillID)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { SkillType: ChainedSkill } skill)
            return -1;
        var steps = 0;
        for (var at = skill; at is { ParentMagicID: >= 1 }
            && steps < LongestChain; at = ConfigMagicInfos.GetMaigcInfoVOByCode(at.ParentMagicID))
            steps++;
        return steps;
    }

    /// <summary>Whether hits on this sprite are not shown, because it is hidden. Hidden monsters still show them, except those to
    /// gather.</summary>
    private bool HidesHits => !Visiblity && (!IsMonster || MonsterType is MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime);

    /// <summary>Shows how a skill of the leader hits this sprite. It is his own effect, so the quality settings do not limit it.</summary>
    internal void ShowHitBy(MagicInfoVO? skill)
    {
        if (HidesHits)
            return;
        if (IsMonster) InvokeBodyFlash();
        if (skill == null || skill.TargetDecoration == -1 || ConfigDecoration.GetDecorationVOByCode(skill.TargetDecoration) is not { } row)
            return;
        if (row.ResName.Length == 0)
            return;
        var data = new FxResLoaderData { assetName = row.ResName, isLeader = true, magicID = row.Code };
        if (row.HangPos == HangOnRoot)
            data.parent = row.DecoPart.Length > 0 ? FindPart(row.DecoPart) ?? CurrTrans : CurrTrans;
        else if (row.HangPos == 0 && CurrTrans is { } own)
            data.localPosition = own.LocalPosition;
        Load(data, null);
    }

    private void ShowCast(int id)
    {
        var row = ConfigDecoration.GetDecorationVOByCode(id);
        if (row is { ResName.Length: > 0 })
        {
            var data = CreateRequest(row);
            data.decorationID = id;
            data.duration = row.Duration;
            data.isLimited &= MonsterType != MonsterTypes.Boss;
            AttachEffect(data, row, BodyObject.OrNull()?.Transform);
            if (GetChiXueLongYuRotate(CurrentMagic) is >= 0 and var steps)
                data.localRotation = Angles.FromEuler(Angles.ToEuler(Rotation) + new Vector3(0, steps * 45, 0));
            Load(data, MagicEffectCom);
            OtherAttackEffect(row.AddDecos);
        }
        PlayAttackSoundEffect(row);
    }

    public void MagicEffectCom(FxResLoaderData data, SceneObject? effect)
    {
        if (effect == null)
            return;
        if (effect.GetComponent<FxPlayController>() is { } player)
        {
            MagicEffect = player;
            if (data.duration > 0) player.SetDuration(data.duration);
            if (IsPlayer && !data.parent.Exists()
                && ConfigMagicInfos.GetMaigcInfoVOByCode(data.magicID) is { DamageDelay: > 0 and var delay })
                effect.GetOrAddComponent<FxFollowCaster>().Begin(this, AttackingSprite, delay * 0.001f);
        }
        else
            OBDebug.Log("怪物特效没有挂FxPlayController脚本");
        FxLoadComplete(data, effect);
    }

    private FxResLoaderData CreateRequest(DecorationVO row) => new()
    {
        assetName = row.ResName,
        isLimited = row.Limit && !IsLeader,
        isLeader = IsLeader,
        magicID = CurrentMagic,
    };

    private FxResLoaderData AttachEffect(FxResLoaderData data, DecorationVO row, Transform? body)
    {
        data.parent = row.HangPos switch
        {
            HangOnBody => body,
            HangOnPart => FindPart(row.DecoPart) ?? CurrTrans,
            HangOnRoot => CurrTrans,
            _ => null,
        };
        if (data.parent.Exists() || !CurrTrans.Exists())
            return data;
        data.localPosition = AttackOrigin;
        if (row.HangPos != HangUnrotated) data.localRotation = IsMonster ? MonsterAttackEffect : Rotation;
        return data;
    }

    private Transform? FindPart(string name) => EngineUtils.FindChildInHierarchy(CurrTrans, name);

    private static void Load(FxResLoaderData data, OnLoadFxResComplete? completed) => _ = new FxResLoader(data, completed);
}
