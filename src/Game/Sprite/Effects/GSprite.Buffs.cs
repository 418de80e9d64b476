using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Effects that last for a while, and how they are shown.</remarks>
public partial class GSprite
{
    // Buffs that colour the body, and those that belong to a shield.
    private const float Tint = 0.6f;
    private const int Stunned = 3, Grey = 7, Poisoned = 43, Veiled = 54000, Shield = 13, BrokenShield = 14;

    private const int OnBuffPoint = 2, OverHead = 4;
    private const string BuffPoint = "buff", HitPoint = "mingzhong";

    /// <summary>The effect of the shield that a role wears.</summary>
    private int _shield;

    /// <summary>Effects that are active on the sprite now.</summary>
    public StatusEffects StatusEffects => field ??= new StatusEffects(this);

    /// <summary>A boss that is nearly beaten shows it.</summary>
    public bool IsActiveBossLowLifeEffect { get; set; }

    /// <summary>Whether the sprite is stunned, for example after it has missed. Then it cannot act, and takes double damage.</summary>
    public bool IsExhausted => StatusEffects.Has(Stunned);

    /// <summary>The last special attack that the monster has announced.</summary>
    public AnnouncedAttack? AnnouncedAttack { get; internal set; }

    /// <summary>Whether a skill that hits the monster now interrupts its announced attack.</summary>
    public bool IsInterruptible => AnnouncedAttack is { IsInterruptible: true } && !IsExhausted;

    // Scripts know it by these names.
    public void AddBuff(int buffCode, long endTicks) => StatusEffects.Show(buffCode, endTicks);
    public bool GetBuffIs(int buffCode) => StatusEffects.Has(buffCode);
    /// <summary>The colour that its buffs give it.</summary>
    public Color GetColorByAllBuffs(out bool grey)
    {
        grey = StatusEffects.Has(Stunned) || StatusEffects.Has(Grey);
        var alpha = StatusEffects.Has(Veiled) ? 0.5f : 1;
        return StatusEffects.Has(Poisoned) ? new Color(0.2f, 0.8f, 0.16f, alpha) : StatusEffects.Has(GScene.Frost) ? new Color(0.25f, 0.65f, 1, alpha) : new Color(1, 1, 1, alpha);
    }

    /// <summary>Mixes it into the body's own colours, so that one still knows who it is.</summary>
    public void ShowColorByAllBuffs()
    {
        var color = GetColorByAllBuffs(out var grey);
        SetColor(Mixed(color.R), Mixed(color.G), Mixed(color.B), color.A, grey);

        static float Mixed(float part) => float.Lerp(1, part, Tint);
    }

    /// <summary>A monster's shield stands or breaks. <paramref name="toZero"/>: it breaks now.</summary>
    public void ManageMonsterHuDunEffect(bool toZero)
    {
        if (!IsMonster || !Global.Data.SystemMonsters.TryGetValue(RoleID, out var monster))
            return;
        if (monster.Hudun >= 1)
        {
            StatusEffects.Show(Shield, StatusEffects.Always);
            return;
        }
        StatusEffects.End(Shield);
        if (toZero) DoMagicDecoration(BrokenShield);
    }

    public static BufferData? GetDefenseBuffByBufferDataList(List<BufferData>? buffs) => buffs?.Find(static buff => buff.BufferID == Shield);

    /// <summary>Shows the shield that a role has already.</summary>
    public void LoadDefenseEffectBuffForLoadSprite()
    {
        if (GetDefenseBuffByBufferDataList(Record?.BufferDataList) is { } shield) AddDefenseEffectBuffForUpdateSprite(shield);
    }

    /// <summary>A role's shield begins, goes on or ends.</summary>
    public void AddDefenseEffectBuffForUpdateSprite(BufferData buff)
    {
        if (buff is not { BufferID: Shield, BufferVal: >= 1 })
            return;
        var effect = (int)buff.BufferVal;
        var isNew = !StatusEffects.Has((int)buff.BufferVal);
        if (effect != _shield) StatusEffects.End(_shield);
        _shield = effect;
        StatusEffects.Show(effect, buff.StartTime + buff.BufferSecs * 1000L);
        if (isNew) PlayAttackSoundEffect(ConfigDecoration.GetDecorationVOByCode(effect));
    }

    internal static bool IsColour(int buff) => buff is Stunned or Grey or Poisoned or Veiled or GScene.Frost;

    internal void OnBuffEnded(int buff)
    {
        UIEventCenter.Instance.Execute(EventType.DelRoleStatusDataChanged, buff);
        if (IsMonster) ConfigJingYuanXiaoGuoIcon.Instance.RemoveMonsterBufferXiaoGuoType(this, buff);
    }

    /// <summary>What it takes to show an effect on it, null when there is nothing to show or no place for it yet.</summary>
    internal FxResLoaderData? WishFor(int effect, bool onRoot)
    {
        if (!The3DGameObject.Exists() || ConfigDecoration.GetDecorationVOByCode(effect) is not { ResName.Length: > 0 } row)
            return null;
        var wish = Ask(row);
        wish.parent = row.HangPos switch
        {
            Following or OverHead => CurrTrans,
            _ when onRoot => CurrTrans,
            OnBuffPoint => Part(BuffPoint),
            OnAPart => Part(row.DecoPart.Length > 0 ? row.DecoPart : HitPoint),
            OnTheBody => BodyObject.OrNull()?.Transform,
            _ => null,
        };
        if (row.HangPos == OverHead) wish.localPosition = Vector3.UnitY * Nameplates.HeightOf(this);
        if (wish.parent != null)
            return wish;
        if (BodyObject.Exists() && row.HangPos is OnBuffPoint or OnAPart) OBDebug.LogError($"没有挂载点：{row.DecoPart} {The3DGameObject.Name}");
        return null;
    }
}
