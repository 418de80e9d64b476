namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What works on it for a while: each buff has a time, and some an effect or a colour. Their numbers are those of their
/// effects.</remarks>
public partial class GSprite
{
    // Buffs that colour the body, and those that belong to a shield.
    private const float Tint = 0.6f;
    private const int Stunned = 3, Grey = 7, Poisoned = 43, Veiled = 54000, Shield = 13, BrokenShield = 14;

    /// <summary>Stays until the server lowers the shield.</summary>
    private const long ForLong = 10_000_000;

    private const int TerritoryBuff = 34, OnBuffPoint = 2, OnHitPoint = 3;

    private readonly Dictionary<int, long> mBuffTicks = [];
    private readonly Dictionary<int, SceneObject> mBuffEffects = [];
    private readonly List<int> mTempBuffClearList = [];

    /// <summary>A boss that is nearly beaten shows it.</summary>
    public bool IsActiveBossLowLifeEffect { get; set; }

    /// <summary>Shows the effect of a buff until a moment of the server's clock, in milliseconds.</summary>
    public void AddBuff(int buffCode, long endTicks)
    {
        mBuffTicks[buffCode] = endTicks;
        if (Global.GetCorrectLocalTime() < endTicks) AddBuffEffect(buffCode);
    }

    public bool GetBuffIs(int buffCode) => mBuffTicks.ContainsKey(buffCode);

    public void AddBuffEffect(int buffCode)
    {
        if (!The3DGameObject.Exists() || ConfigDecoration.GetDecorationVOByCode(buffCode) is not { ResName.Length: > 0 } row)
            return;
        var point = row.HangPos switch { OnHitPoint => "mingzhong", OnBuffPoint => "buff", _ => "" };
        var parent = point.Length > 0 ? Part(point) : row.HangPos == Following ? CurrTrans : null;
        if (parent == null)
        {
            if (point.Length > 0 && BodyObject.Exists()) OBDebug.LogError($"没有{(point == "buff" ? "Buff" : point)}挂载点：{The3DGameObject.Name}");
            return;
        }
        Load(new FxResLoaderData { assetName = row.ResName, isLimited = row.Limit && !IsLeader, magicID = buffCode, parent = parent }, OnBuffEffectLoaded);
    }

    /// <summary>Takes a buff off before its time.</summary>
    public void RemoveBuffEffect(int buffCode)
    {
        if (ForgetBuffEffect(buffCode)) UIEventCenter.Instance.Execute(EventType.DelRoleStatusDataChanged, buffCode);
        if (IsMonster) ConfigJingYuanXiaoGuoIcon.Instance.RemoveMonsterBufferXiaoGuoType(this, buffCode);
    }

    /// <summary>The effects go with the old body.</summary>
    public void ClearAllBuffEffect()
    {
        foreach (var code in mBuffEffects.Keys.ToArray()) ForgetBuffEffect(code);
    }

    /// <summary>Shows all buffs on a new body.</summary>
    public void LoadAllBuffEffect()
    {
        UpdateBuffEffect();
        foreach (var code in mBuffTicks.Keys.ToArray()) AddBuffEffect(code);
        if (mBuffTicks.Count > 0) ShowColorByAllBuffs();
    }

    /// <summary>Looks whether the colour changes without some buffs.</summary>
    public void RemoveBufferColor(List<int> buffCodes)
    {
        if (buffCodes.Exists(static code => code is Stunned or Grey or Poisoned or Veiled)) ShowColorByAllBuffs();
    }

    /// <summary>The colour that its buffs give it.</summary>
    public Color GetColorByAllBuffs(out bool grey)
    {
        grey = GetBuffIs(Stunned) || GetBuffIs(Grey);
        var alpha = GetBuffIs(Veiled) ? 0.5f : 1;
        return GetBuffIs(Poisoned) ? new Color(0.2f, 0.8f, 0.16f, alpha) : new Color(1, 1, 1, alpha);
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
            AddBuff(Shield, Global.GetCorrectLocalTime() + ForLong);
            return;
        }
        RemoveBuffEffect(Shield);
        if (toZero) DoMagicDecoration(BrokenShield);
    }

    public static BufferData? GetDefenseBuffByBufferDataList(List<BufferData>? buffs) => buffs?.Find(static buff => buff.BufferID == Shield);

    /// <summary>Shows the shield that a role has already.</summary>
    public void LoadDefenseEffectBuffForLoadSprite()
    {
        if (GetDefenseBuffByBufferDataList(RoleRecord?.BufferDataList) is { } shield) AddDefenseEffectBuffForUpdateSprite(shield);
    }

    /// <summary>A role's shield begins, goes on or ends.</summary>
    public void AddDefenseEffectBuffForUpdateSprite(BufferData buff)
    {
        if (buff is not { BufferID: Shield, BufferVal: >= 1 })
            return;
        EngineObject.Destroy(DefenseBuffObject);
        DefenseBuffObject = null;
        var left = (buff.StartTime + buff.BufferSecs * 1000L - Global.GetCorrectLocalTime()) / 1000f;
        if (left > 0) ShowCast((int)buff.BufferVal, left);
    }

    /// <summary>It fights for a territory and is stronger there.</summary>
    public bool HasLingDiHuoDongBuff() => RoleRecord is { } role && ConfigLingDiZhan.IsInLingDiMapByMapCode(role.MapCode)
        && (IsLeader ? Global.IsBufferExist(TerritoryBuff) : Global.IsOtherBufferExist(TerritoryBuff, role));

    /// <summary>What the game knows of a player's role.</summary>
    private RoleData? RoleRecord => IsLeader ? Global.Data.roleData : SpriteType == GSpriteTypes.Other ? Global.FindRoleDataByID(RoleID) : null;

    /// <summary>Those whose time has come go. Once a frame.</summary>
    public void UpdateBuffEffect()
    {
        if (mBuffTicks.Count == 0)
            return;
        var now = Global.GetCorrectLocalTime();
        foreach (var (code, end) in mBuffTicks)
            if (now >= end) mTempBuffClearList.Add(code);
        if (mTempBuffClearList.Count == 0)
            return;
        foreach (var code in mTempBuffClearList)
        {
            mBuffTicks.Remove(code);
            RemoveBuffEffect(code);
        }
        RemoveBufferColor(mTempBuffClearList);
        mTempBuffClearList.Clear();
    }

    private void OnBuffEffectLoaded(FxResLoaderData data, SceneObject? effect)
    {
        if (effect == null)
            return;
        // The buff may have ended while its effect was loading.
        if (mDestroyed || !The3DGameObject.Exists() || mBuffTicks.GetValueOrDefault(data.magicID) <= Global.GetCorrectLocalTime())
        {
            ManagedObject.RemoveObject(effect);
            return;
        }
        ForgetBuffEffect(data.magicID);
        mBuffEffects[data.magicID] = effect;
        // One that has played to its end serves somebody else.
        if (effect.GetComponent<FxPlayController>() is { } player)
            player.onEnd += (_, _) =>
            {
                if (mBuffEffects.GetValueOrDefault(data.magicID) == effect) mBuffEffects.Remove(data.magicID);
            };
    }

    private bool ForgetBuffEffect(int buffCode)
    {
        if (!mBuffEffects.Remove(buffCode, out var effect))
            return false;
        ManagedObject.RemoveObject(effect);
        return true;
    }
}
