using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Rules and switches that panels, scripts and the scene share.</summary>
public static partial class UIGlobal
{
    private const int EventBonusBuffId = 20001;
    private const int EventBonusBuffValue = 2000810;
    private const string InjuredEffectParameter = "SJDecoration";

    // Switches that scripts can also use.
    public static bool BackLogin, CloseGameMusic, CloseGameAudio;
    public static bool GongGaoOpen = true, CloseMonsterHP = true;
    public static RoleEquipData? ChatEquipData;

    public static bool FamilyBoss { get => Global.Data.FamilyBoss; set => Global.Data.FamilyBoss = value; }
    public static bool EmailTiShi { get => Global.Data.EmailTiShi; set => Global.Data.EmailTiShi = value; }
    public static List<GoodsData> ChengHaoData { get => Global.Data.ChengHaoData; set => Global.Data.ChengHaoData = value; }
    public static int shouCiChongState { get => Global.Data.shouCiChongState; set => Global.Data.shouCiChongState = value; }

    // Parameters that are read once.
    public static int mRideTime;
    public static int[]? mRideDecoration;
    private const int NotLoaded = -1;
    private const int NoGoldPigBoss = 0;

    public static int mGoldPigBossId = NotLoaded;

    private static Camera? _mainCamera;

    public static Camera? MainCamera => _mainCamera.Exists() ? _mainCamera : _mainCamera = Camera.Main;

    /// <summary>Attribute bonus of an event. While there is one, the leader has a buff, so that the player sees it.</summary>
    public static YiBoYunTianData? YiBoYunTianData
    {
        get => Global.Data.YiBoYunTianData;
        set
        {
            Global.Data.YiBoYunTianData = value;
            if (Global.Data.roleData is not { } role)
                return;
            if (value == null || IsEmpty(value))
                role.RemoveBufferDataByBufferId(EventBonusBuffId);
            else if (Global.GetBufferDataByID(EventBonusBuffId) == null)
                role.UpdateBufferData(new BufferData { BufferID = EventBonusBuffId, BufferVal = EventBonusBuffValue }, true);

            static bool IsEmpty(YiBoYunTianData bonus) =>
                bonus.AttackAdd + bonus.PreAttackAdd == 0 && bonus.DefenseAdd + bonus.PreDefenseAdd == 0
                && bonus.DodgeAdd + bonus.PreDodgeAdd == 0 && bonus.LifeAdd + bonus.PreLifeAdd == 0;
        }
    }

    /// <summary>Seconds of walking after which the character mounts automatically.</summary>
    public static int RideTime => mRideTime != 0 ? mRideTime : mRideTime = (int)ConfigSystemParam.GetSystemParamIntByName("RideTime");

    public static int[] RideDecoration => mRideDecoration ??=
        ConfigSystemParam.GetSystemParamIntArrayByName("RideDecoration") is { Length: >= 2 } codes ? codes : [0, 0];

    /// <summary>Effect on an injured character; -1 if none.</summary>
    public static int InjuredEffectID => InjuredEffectSettings is [var effect, ..] ? effect : -1;

    public static bool IsShowInjuredEffect => InjuredEffectSettings.ElementAtOrDefault(1) == 1;

    /// <summary>Monster id of the gold pig boss; 0 if there is none. Cached, because it is needed for each hit.</summary>
    public static int GoldPigBossID
    {
        get
        {
            if (mGoldPigBossId == NotLoaded)
            {
                var info = Global.GetGameResXml("Config/DaBaoHuoDong/GoldPigBoss.xml")?.ElementEx("Info");
                mGoldPigBossId = info?.GetAttributeInt("BOSSID", NoGoldPigBoss) ?? NoGoldPigBoss;
            }
            return mGoldPigBossId;
        }
    }

    private static int[] InjuredEffectSettings => ConfigSystemParam.GetSystemParamIntArrayByName(InjuredEffectParameter) ?? [];

    /// <summary>Returns the value of a buff that the leader has; 0 if he does not have it or it has run out.</summary>
    public static int IsBufferVal(int bufferID) =>
        Global.GetBufferDataByID(bufferID) is { } buffer && !Global.IsBufferDataOver(buffer) ? (int)buffer.BufferVal : 0;

    /// <summary>Whether the skill carries the character forward. <see cref="BackWeiYiSkill"/> is for skills that carry him back.</summary>
    public static bool WeiYiSkill(int skillID) => IsInSkillParameter("WeiYiSkill", skillID);

    public static bool BackWeiYiSkill(int skillID) => IsInSkillParameter("BackWeiYiSkill", skillID);

    /// <summary>Skills of the mount that the leader uses; null if he uses none.</summary>
    public static List<int>? GetHorseSkillID() => (Global.Data.roleData?.HorseDataList ?? [])
        .Where(static goods => goods.Using == 1 && Global.IsItemCategoriesForHorse(goods.GoodsID))
        .Select(static goods => ConfigHorse.GetData(goods.GoodsID)).FirstOrDefault(static mount => mount != null)?.GetMagicIDs();

    /// <summary>Adds or removes the effect of an equipment set, together with the first effect that is linked to it.</summary>
    public static void TaoZhuangLoadEffect(GSprite? sprite, int code, bool add, bool isDestroy = false,
        Action<SceneObject?>? callback = null)
    {
        if (ConfigDecoration.GetDecorationVOByCode(code) is not { } row)
        {
            OBDebug.LogError($"cannot show decoration {code}: it is not in the table");
            return;
        }
        if (sprite == null)
            return;
        if (row.AddDecos is [var linkedEffect, ..])
            Apply(linkedEffect);
        Apply(code);

        void Apply(int effect)
        {
            if (add)
                Global.Data.GameScene?.AddRoleDeco(sprite, effect, isDestroy, Vector3.Zero, callback);
            else
                sprite.RemoveChild(effect.ToString());
        }
    }

    private static bool IsInSkillParameter(string parameter, int skillID) =>
        ConfigSystemParam.GetSystemParamByName(parameter)?.Split(',').Contains(skillID.ToString()) == true;
}
