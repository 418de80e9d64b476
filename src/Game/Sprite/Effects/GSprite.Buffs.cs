using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Status effects of the sprite, and how they are shown.</remarks>
public partial class GSprite
{
    // Strength of the tint, and the effects that tint the body or belong to a shield.
    private const float TintStrength = 0.6f;
    private const int StunEffect = 3, GreyEffect = 7, PoisonEffect = 43, InvisibilityEffect = 54000, ShieldEffect = 13,
        BrokenShieldEffect = 14;

    private const int HangOnBuffPoint = 2, HangOverHead = 4;
    private const string BuffPoint = "buff", HitPoint = "mingzhong";

    /// <summary>The effect of the character's shield.</summary>
    private int _shieldEffect;

    /// <summary>Effects that are active on the sprite now.</summary>
    public StatusEffects StatusEffects => field ??= new StatusEffects(this);

    /// <summary>Whether the effect for a boss with little life is visible.</summary>
    public bool IsActiveBossLowLifeEffect { get; set; }

    /// <summary>Whether the sprite is stunned after a missed or interrupted attack. Then it cannot act, and takes double damage. False if a
    /// skill has frozen it.</summary>
    public bool IsStunned => StatusEffects.Has(StunEffect);

    /// <summary>The last special attack that the monster has announced.</summary>
    public AnnouncedAttack? AnnouncedAttack { get; internal set; }

    /// <summary>Whether a hit by a skill that costs magic would now interrupt the announced attack.</summary>
    public bool IsInterruptible => AnnouncedAttack is { IsInterruptible: true } && !IsStunned;

    // Names for scripts
    public void AddBuff(int buffCode, long endTicks) => StatusEffects.Show(buffCode, endTicks);
    public bool GetBuffIs(int buffCode) => StatusEffects.Has(buffCode);
    /// <summary>Returns the colour of all active effects.</summary>
    public Color GetColorByAllBuffs(out bool grey)
    {
        grey = StatusEffects.Has(StunEffect) || StatusEffects.Has(GreyEffect);
        var alpha = StatusEffects.Has(InvisibilityEffect) ? 0.5f : 1;
        return StatusEffects.Has(PoisonEffect) ? new Color(0.2f, 0.8f, 0.16f, alpha)
            : StatusEffects.Has(GScene.FrostEffect) ? new Color(0.25f, 0.65f, 1, alpha) : new Color(1, 1, 1, alpha);
    }

    /// <summary>Mixes the colour of the active effects into the colours of the body, so that the sprite stays recognizable.</summary>
    public void ShowColorByAllBuffs()
    {
        var color = GetColorByAllBuffs(out var grey);
        SetColor(Mixed(color.R), Mixed(color.G), Mixed(color.B), color.A, grey);

        static float Mixed(float part) => float.Lerp(1, part, TintStrength);
    }

    /// <summary>Shows the shield of a monster, or removes it.</summary>
    /// <param name="toZero">Whether the shield breaks now.</param>
    public void ManageMonsterHuDunEffect(bool toZero)
    {
        if (!IsMonster || !Global.Data.SystemMonsters.TryGetValue(RoleID, out var monster))
            return;
        if (monster.Hudun >= 1)
        {
            StatusEffects.Show(ShieldEffect, StatusEffects.Endless);
            return;
        }
        StatusEffects.End(ShieldEffect);
        if (toZero) DoMagicDecoration(BrokenShieldEffect);
    }

    public static BufferData? GetDefenseBuffByBufferDataList(List<BufferData>? buffs) =>
        buffs?.Find(static buff => buff.BufferID == ShieldEffect);

    /// <summary>Shows the shield that a character already has.</summary>
    public void LoadDefenseEffectBuffForLoadSprite()
    {
        if (GetDefenseBuffByBufferDataList(Record?.BufferDataList) is { } shield) AddDefenseEffectBuffForUpdateSprite(shield);
    }

    /// <summary>Called when the shield of a character has begun or changed.</summary>
    public void AddDefenseEffectBuffForUpdateSprite(BufferData buff)
    {
        if (buff is not { BufferID: ShieldEffect, BufferVal: >= 1 })
            return;
        var effect = (int)buff.BufferVal;
        var isNew = !StatusEffects.Has((int)buff.BufferVal);
        if (effect != _shieldEffect) StatusEffects.End(_shieldEffect);
        _shieldEffect = effect;
        StatusEffects.Show(effect, buff.StartTime + buff.BufferSecs * 1000L);
        if (isNew) PlayAttackSoundEffect(ConfigDecoration.GetDecorationVOByCode(effect));
    }

    internal static bool IsColorEffect(int buff) =>
        buff is StunEffect or GreyEffect or PoisonEffect or InvisibilityEffect or GScene.FrostEffect;

    internal void OnBuffEnded(int buff)
    {
        UIEventCenter.Instance.Execute(EventType.DelRoleStatusDataChanged, buff);
        if (IsMonster) ConfigJingYuanXiaoGuoIcon.Instance.RemoveMonsterBufferXiaoGuoType(this, buff);
    }

    /// <summary>Returns what is needed to load an effect for this sprite; null if there is nothing to show, or no place for it
    /// yet.</summary>
    internal FxResLoaderData? CreateEffectRequest(int effect, bool onRoot)
    {
        if (!The3DGameObject.Exists() || ConfigDecoration.GetDecorationVOByCode(effect) is not { ResName.Length: > 0 } row)
            return null;
        var request = CreateRequest(row);
        request.parent = row.HangPos switch
        {
            HangOnRoot or HangOverHead => CurrTrans,
            _ when onRoot => CurrTrans,
            HangOnBuffPoint => FindPart(BuffPoint),
            HangOnPart => FindPart(row.DecoPart.Length > 0 ? row.DecoPart : HitPoint),
            HangOnBody => BodyObject.OrNull()?.Transform,
            _ => null,
        };
        if (row.HangPos == HangOverHead) request.localPosition = Vector3.UnitY * Nameplates.GetHeight(this);
        if (request.parent != null)
            return request;
        if (BodyObject.Exists() && row.HangPos is HangOnBuffPoint or HangOnPart)
            OBDebug.LogError($"没有挂载点：{row.DecoPart} {The3DGameObject.Name}");
        return null;
    }
}
